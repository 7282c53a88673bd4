/** Returns the text that a request's signature covers: the plain values, sorted by name. The key follows it. */
export const signingText = (params: Iterable<readonly [string | number, unknown]>): string =>
  [...params]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, value]) => `${name}=${value}`)
    .join("&");
