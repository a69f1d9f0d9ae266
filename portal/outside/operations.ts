import operations from './operations.json' with { type: 'json' };

/**
 * The query parameters of a provider's operation, with the values of those that take only certain ones. `operations.json`
 * lists them as the providers describe them, for Google by method and path, and for Graph by path. Undefined if the
 * operation is not listed.
 */
export function parametersOf(provider: keyof typeof operations, operation: string): Map<string, string[]> | undefined {
  const listed: Record<string, string> = operations[provider];
  const parameters = listed[operation.replace(/\{\w+\}/g, '{}')]?.split(' ').map((parameter): [string, string[]] => {
    const [name = '', values] = parameter.split('=');
    return [name, values?.split('|') ?? []];
  });
  return parameters && new Map(parameters);
}
