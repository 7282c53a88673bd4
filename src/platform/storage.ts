import { HostState } from "@/extension/basecore/state";

/** Texts by key that outlive the page. */
export interface Storage {
  get(key: string): string | undefined;
  /** False when the device refuses to keep it. */
  set(key: string, value: string): boolean;
  remove(key: string): void;
}

const memory = (): Storage => {
  const texts = new Map<string, string>();
  return {
    get: (key) => texts.get(key),
    set(key, value) {
      texts.set(key, value);
      return true;
    },
    remove: (key) => void texts.delete(key),
  };
};

const device = (local: globalThis.Storage): Storage => ({
  get: (key) => local.getItem(key) ?? undefined,
  set(key, value) {
    try {
      local.setItem(key, value);
      return true;
    } catch {
      return false; // Full, or closed in private windows.
    }
  },
  remove: (key) => local.removeItem(key),
});

/** The browser's storage; memory where there is none, the page may not use it, or its file is damaged: then reading fails. */
function host(): Storage {
  try {
    globalThis.localStorage?.getItem("");
    return globalThis.localStorage ? device(globalThis.localStorage) : memory();
  } catch {
    return memory();
  }
}

const current = new HostState<Storage>(host);

export const storage: Storage & { use(port: Storage): void } = {
  get: (key) => current.value.get(key),
  set: (key, value) => current.value.set(key, value),
  remove: (key) => current.value.remove(key),
  use: (port) => void (current.value = port),
};
