/** The text that a request's signature covers, before the key: the values as they are, sorted by name. */
export const signingText = (params: Iterable<readonly [string | number, unknown]>): string =>
  [...params]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, value]) => `${name}=${value}`)
    .join("&");
