import { HostState } from "@/extension/basecore/state";

/** The app around a native client: both sides send JSON texts. */
export interface Shell {
  call(text: string): void;
  /** Returns a function that stops listening. */
  listen(handler: (text: string) => void): () => void;
}

const current = new HostState<Shell | undefined>(() => (globalThis as { shell?: Shell }).shell);

export const shell = {
  /** None on web pages. */
  get now(): Shell | undefined {
    return current.value;
  },
  use: (value: Shell): void => void (current.value = value),
};
