/** Extracts `SessionToken` from a sign-on response (an object or its JSON). Returns false if there is none. */
export function sessionTokenOf(answer: unknown): string | false {
  try {
    const record = typeof answer === 'string' ? JSON.parse(answer) : answer;
    return Object(record).SessionToken || false;
  } catch {
    return false;
  }
}
