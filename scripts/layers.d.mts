export function checkImports(file: string, code: string): string[];
