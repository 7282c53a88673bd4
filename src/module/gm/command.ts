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
  (other: number): Reader<number> =>
  (typed) =>
    Number(typed) || other;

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
    const values = names.map((key, i) => [key, params[key]!(texts[i])] as const);
    const unread = values.find(([, value]) => value === undefined);
    if (unread) PopMgr.Ins.show(i18n`${unread[0]}填写有误`);
    else act(Object.fromEntries(values) as Values<P>);
  };
  GMCustomCommand[name] = Object.assign(run, { params: names });
}
