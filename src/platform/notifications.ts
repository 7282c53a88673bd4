import { HostState } from "@/extension/basecore/state";

/** System notifications, for while the page is in the background. */
export interface Notifications {
  /** Asks for permission, unless the player has answered before. */
  requestPermission(): Promise<boolean>;
  /** Does nothing while the page is in front. */
  show(title: string, text: string): void;
}

const none: Notifications = { requestPermission: async () => false, show() {} };

const browser: Notifications = {
  requestPermission: async () => (await Notification.requestPermission()) === "granted",
  show(title, text) {
    if (!document.hidden || Notification.permission !== "granted") return;
    const note = new Notification(title, { body: text });
    note.onclick = () => {
      window.focus();
      note.close();
    };
  },
};

const current = new HostState<Notifications>(() => (typeof Notification === "undefined" ? none : browser));

export const notifications = {
  get now(): Notifications {
    return current.value;
  },
  use: (value: Notifications): void => void (current.value = value),
};
