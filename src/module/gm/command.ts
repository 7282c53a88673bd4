import { PopMgr } from "@/core/popMessage/PopMgr";
import { lasting } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";

/** Parses a typed text, which is undefined if it has no input. Returns undefined if the text is invalid. */
type Reader<T> = (text: string | undefined) => T | undefined;
type Readers = Record<string, Reader<unknown>>;
type Values<P> = { [K in keyof P]: P[K] extends Reader<infer T> ? T : never };

export const text: Reader<string> = (typed = "") => typed;

export const number: Reader<number> = (typed) => {
  const value = Number(typed);
  return Number.isNaN(value) ? undefined : value;
};

/** Returns a reader that replaces a missing number. */
export const numberOr =
  (fallback: number): Reader<number> =>
  (typed) =>
    Number(typed) || fallback;

export function json<T>(typed = ""): T | undefined {
  try {
    return JSON.parse(typed) as T;
  } catch {
    return undefined;
  }
}

/** Runs a command of the console with the typed texts. */
export interface Operation {
  (texts: readonly string[]): void;
  readonly params: readonly string[];
}

/** All commands by name. */
export const GMCustomCommand = lasting<Record<string, Operation>>({});

/** Adds a command to the console, with an input for each parameter. */
export function command<const P extends Readers>(name: string, params: P, act: (values: Values<P>) => void): void {
  const names = Object.keys(params);
  const run = (texts: readonly string[]): void => {
    const values: Record<string, unknown> = {};
    for (const [i, param] of names.entries()) {
      const value = params[param]!(texts[i]);
      if (value === undefined) return PopMgr.Ins.show(i18n`${param}填写有误`);
      values[param] = value;
    }
    act(values as Values<P>);
  };
  GMCustomCommand[name] = Object.assign(run, { params: names });
}
