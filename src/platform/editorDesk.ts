import { HostState } from "@/extension/basecore/state";

/** Keyboard and file access for the map editor. */
export interface EditorDesk {
  /** Reports keys such as "Ctrl+Z" outside text fields; true prevents the browser's default. Returns a function that stops it. */
  watchKeys(onKey: (key: string, isDown: boolean) => boolean | void): () => void;
  /** Offers a file as a download. */
  download(name: string, data: Uint8Array | string): void;
}

const web: EditorDesk = {
  watchKeys(onKey) {
    const report = (event: KeyboardEvent): void => {
      if (event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement) return;
      const { ctrlKey, shiftKey, altKey, code, type } = event;
      const parts = [ctrlKey && "Ctrl", shiftKey && "Shift", altKey && "Alt", code.replace("Key", "")];
      if (onKey(parts.filter(Boolean).join("+"), type === "keydown")) event.preventDefault();
    };
    for (const type of ["keydown", "keyup"] as const) addEventListener(type, report);
    return () => {
      for (const type of ["keydown", "keyup"] as const) removeEventListener(type, report);
    };
  },
  download(name, data) {
    const link = document.createElement("a");
    link.href = URL.createObjectURL(new Blob([data as BlobPart], { type: "application/octet-stream" }));
    link.download = name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  },
};

const none: EditorDesk = { watchKeys: () => () => {}, download() {} };

const current = new HostState<EditorDesk>(() => (typeof document === "undefined" ? none : web));

export const editorDesk = {
  get now(): EditorDesk {
    return current.value;
  },
  use: (value: EditorDesk): void => void (current.value = value),
};
