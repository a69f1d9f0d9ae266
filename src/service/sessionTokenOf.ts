/** The session in what a sign-on proxy hands over: a record, its JSON text, or the bare token; false when it holds none. */
export function sessionTokenOf(answer: unknown): string | false {
  if (typeof answer !== 'string') return (answer as { SessionToken?: string } | undefined)?.SessionToken || false;
  try {
    return sessionTokenOf(Object(JSON.parse(answer)));
  } catch {
    return answer || false;
  }
}
