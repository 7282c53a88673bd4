import { HostState } from "@/extension/basecore/state";

/** Texts by key that outlive the page. */
export interface Storage {
  get(key: string): string | undefined;
  /** False when the device refuses to keep it. */
  set(key: string, value: string): boolean;
  remove(key: string): void;
}

/** Lasts as long as the browser's tab, also over reloads: the texts stand in its history. */
function tab(): Storage {
  const { history } = globalThis;
  const texts = new Map((history?.state as { texts?: [string, string][] } | null)?.texts);
  const save = (): void => {
    try {
      history?.replaceState({ ...history.state, texts: [...texts] }, "");
    } catch {
      // Some browsers refuse many changes in a row. The next one saves all.
    }
  };
  // The entry that the player has gone back to has the texts of its time.
  globalThis.addEventListener?.("popstate", () => {
    if (texts.size || (history.state as { texts?: unknown } | null)?.texts) save();
  });
  return {
    get: (key) => texts.get(key),
    set(key, value) {
      texts.set(key, value);
      save();
      return true;
    },
    remove: (key) => void (texts.delete(key) && save()),
  };
}

/** What the browser's storage refuses lasts as long as the tab. */
function device(local: globalThis.Storage): Storage {
  const refused = tab();
  return {
    get: (key) => refused.get(key) ?? local.getItem(key) ?? undefined,
    set(key, value) {
      try {
        local.setItem(key, value);
        refused.remove(key);
        return true;
      } catch {
        refused.set(key, value);
        return false; // Full, or closed in private windows.
      }
    },
    remove(key) {
      local.removeItem(key);
      refused.remove(key);
    },
  };
}

/** The browser's storage; the tab where there is none, the page may not use it, or its file is damaged: then reading fails. */
function host(): Storage {
  try {
    globalThis.localStorage?.getItem("");
    return globalThis.localStorage ? device(globalThis.localStorage) : tab();
  } catch {
    return tab();
  }
}

const current = new HostState<Storage>(host);

export const storage: Storage & { use(port: Storage): void } = {
  get: (key) => current.value.get(key),
  set: (key, value) => current.value.set(key, value),
  remove: (key) => current.value.remove(key),
  use: (port) => void (current.value = port),
};
