/**
 * Something that base code needs of a feature. The feature fills it when its code loads; until then, and for tests
 * without that feature, the answer given here holds.
 */
export function port<F extends (...args: never[]) => unknown>(answer: F): F & { fill(by: F): void } {
  let current = answer;
  const call = (...args: never[]): unknown => current(...args);
  return Object.assign(call, { fill: (by: F) => void (current = by) }) as never;
}
