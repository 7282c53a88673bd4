import { HostState } from "@/extension/basecore/state";
import { leavePage } from "./wayBack";

/** The page that the client runs in, of a browser or of an app shell. */
export interface Page {
  reload(): void;
  /** Ends the client for good. */
  end(): void;
  /** Opens an external URL in a new tab; false when the browser refuses, as it does some seconds after a tap. */
  open(address: string): boolean;
  /** Puts a text on the clipboard; false when the browser refuses. */
  copy(text: string): boolean;
  /** Sets the page's language: zh-Hans, zh-Hant or en. */
  setLanguage(language: string): void;
}

const web: Page = {
  reload: () => location.reload(),
  end() {
    // Browsers only let a script close a window that a script has opened.
    window.close();
    if (!leavePage()) location.replace("about:blank");
  },
  open(address) {
    // With "noopener" it would always return null.
    const tab = window.open(address, "_blank");
    if (tab) tab.opener = null;
    return !!tab;
  },
  copy(text) {
    const field = document.createElement("textarea");
    field.readOnly = true;
    field.value = text;
    document.body.append(field);
    field.select();
    const isCopied = document.execCommand("copy");
    field.remove();
    return isCopied;
  },
  setLanguage: (language) => void (document.documentElement.lang = language),
};

const none: Page = { reload() {}, end() {}, open: () => false, copy: () => false, setLanguage() {} };

const current = new HostState<Page>(() => (typeof document === "undefined" ? none : web));

export const page = {
  get now(): Page {
    return current.value;
  },
  use: (value: Page): void => void (current.value = value),
};
