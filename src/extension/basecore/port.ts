/**
 * A function that base code calls and a feature provides. The feature fills it when its code loads; until then, and in tests without that
 * feature, `fallback` is used. `fill` returns a function that restores the previous one.
 */
export function port<F extends (...args: never[]) => unknown>(fallback: F): F & { fill(provided: F): () => void } {
  let current = fallback;
  const call = (...args: never[]): unknown => current(...args);
  const fill = (provided: F): (() => void) => {
    const previous = current;
    current = provided;
    return () => {
      current = previous;
    };
  };
  return Object.assign(call, { fill }) as never;
}
