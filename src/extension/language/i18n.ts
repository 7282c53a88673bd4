import { State } from "../basecore/state";

/** Returns a source text in the player's language. */
export type GetCode = (text: string) => string;

const getCode = new State<GetCode>(() => (text) => text);

export function setGetCodeFun(fun: GetCode): void {
  getCode.value = fun;
}

/**
 * Translates a text: `i18n("第{0}天", day)`, or a template with the values in their places. The key is the whole text with {0}, {1} … for the
 * values. An empty value, as in `解除${""}`, makes another key, for a text that needs a second translation.
 */
export function i18n(text: string | TemplateStringsArray, ...values: unknown[]): string {
  const key = typeof text === "string" ? text : text.reduce((joined, piece, i) => `${joined}{${i - 1}}${piece}`);
  const translation = getCode.value(key);
  if (!values.length) return translation;
  return translation.replace(/\{(\d+)\}/g, (place, i: string) => (Number(i) < values.length ? String(values[Number(i)]) : place));
}

// For the host page.
Object.assign(globalThis, { i18n, __i18n: i18n, setGetCodeFun });
