export interface ClientVersion {
  Major: number;
  Minor: number;
  Build: number;
}

/** Splits a version such as "7.20.2020731" into its numbers. False for an empty text. */
export function parseVersion(version: string): ClientVersion | false {
  if (!version) return false;
  const [Major = 0, Minor = 0, Build = 0] = version.split('.').map(Number);
  return { Major, Minor, Build };
}
