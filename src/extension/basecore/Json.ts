/** JSON that returns null for missing texts and values; malformed text throws. */
export const Json = {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  parse: (text: string | null | undefined): any => (text ? JSON.parse(text) : null),
  stringify: (value: unknown): string | null => (value == null ? null : JSON.stringify(value)),
};

/** Parses a text from outside, such as a web service's answer. Returns undefined if it isn't JSON. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export function readJson(text: string | null | undefined): any {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}
