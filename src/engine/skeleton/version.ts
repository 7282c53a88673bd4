/** The betas before 3.8.20 had another layout. */
const BETA = /^3\.8\.[01]\d(?!\d)/;

/** Reads a file of the given version. Errors name it. */
export function readAs<T>(version = "3.8", read: () => T): T {
  if (!/^3\.8(?!\d)/.test(version) || BETA.test(version)) throw new Error(`version ${version} can't be read, only 3.8`);
  try {
    return read();
  } catch (error) {
    throw new Error(`a file of version ${version} is broken: ${(error as Error).message}`, { cause: error });
  }
}
