import { HostState } from "@/extension/basecore/state";

/** Keyboard and file access for the map editor. */
export interface Desk {
  /** Reports keys such as "Ctrl+Z" outside text fields; true prevents the browser's default. Returns a function that stops it. */
  keys(heard: (key: string, isDown: boolean) => boolean | void): () => void;
  /** Offers a file as a download. */
  save(name: string, data: Uint8Array | string): void;
}

const web: Desk = {
  keys(heard) {
    const tell = (event: KeyboardEvent): void => {
      if (event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement) return;
      const { ctrlKey, shiftKey, altKey, code, type } = event;
      const parts = [ctrlKey && "Ctrl", shiftKey && "Shift", altKey && "Alt", code.replace("Key", "")];
      if (heard(parts.filter(Boolean).join("+"), type === "keydown")) event.preventDefault();
    };
    for (const type of ["keydown", "keyup"] as const) addEventListener(type, tell);
    return () => {
      for (const type of ["keydown", "keyup"] as const) removeEventListener(type, tell);
    };
  },
  save(name, data) {
    const link = document.createElement("a");
    link.href = URL.createObjectURL(new Blob([data as BlobPart], { type: "application/octet-stream" }));
    link.download = name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  },
};

const none: Desk = { keys: () => () => {}, save() {} };

const current = new HostState<Desk>(() => (typeof document === "undefined" ? none : web));

export const desk = {
  get now(): Desk {
    return current.value;
  },
  use: (value: Desk): void => void (current.value = value),
};
