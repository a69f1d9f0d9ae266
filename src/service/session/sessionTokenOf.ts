/** The session in a record that a sign-on left, or in its JSON text; false when it holds none. */
export function sessionTokenOf(answer: unknown): string | false {
  try {
    const record = typeof answer === 'string' ? JSON.parse(answer) : answer;
    return Object(record).SessionToken || false;
  } catch {
    return false;
  }
}
