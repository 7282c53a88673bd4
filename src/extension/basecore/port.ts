/**
 * Something that base code needs of a feature. The feature fills it when its code loads; until then, and for tests
 * without that feature, the answer given here holds. `fill` gives a way back to the answer before.
 */
export function port<F extends (...args: never[]) => unknown>(answer: F): F & { fill(by: F): () => void } {
  let current = answer;
  const call = (...args: never[]): unknown => current(...args);
  const fill = (by: F): (() => void) => {
    const before = current;
    current = by;
    return () => void (current = before);
  };
  return Object.assign(call, { fill }) as never;
}
