/** JSON that returns null for missing texts and values; malformed text throws. */
export const Json = {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  parse: (text: string | null | undefined): any => (text ? JSON.parse(text) : null),
  stringify: (value: unknown): string | null => (value == null ? null : JSON.stringify(value)),
};
