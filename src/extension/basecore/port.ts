/**
 * A function that base code calls and a feature provides. The feature fills it when its code loads; until then, and in tests without that
 * feature, `answer` is used. `fill` returns a function that restores the previous one.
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
