import { ins } from "@/extension/basecore/state";
import { watchBackButton } from "./wayBack";

/** The app went to the background, came back, found the network again, or the device's back key was pressed. */
export type AppEvent = "hide" | "show" | "online" | "back";

/** Events of the app. Browsers report all four; a native shell calls `notify` for its back key. */
export class App {
  static get Ins(): App {
    return ins(App);
  }

  private readonly handlers = new Map<AppEvent, Set<() => void>>();
  private readonly stopWatching = watchBackButton(() => this.notify("back"));
  private readonly onVisibility = (): void => this.notify(document.hidden ? "hide" : "show");
  private readonly onOnline = (): void => this.notify("online");

  constructor() {
    globalThis.document?.addEventListener("visibilitychange", this.onVisibility);
    globalThis.addEventListener?.("online", this.onOnline);
  }

  /** It's in the background. */
  get isHidden(): boolean {
    return !!globalThis.document?.hidden;
  }

  /** Returns a function that stops listening. */
  on(event: AppEvent, handler: () => void): () => void {
    const handlers = this.handlers.get(event) ?? new Set();
    this.handlers.set(event, handlers);
    handlers.add(handler);
    return () => handlers.delete(handler);
  }

  notify(event: AppEvent): void {
    for (const handler of this.handlers.get(event) ?? []) handler();
  }

  /** Vibrates briefly, if the device can. */
  vibrate(): void {
    globalThis.navigator?.vibrate?.(15);
  }

  dispose(): void {
    this.stopWatching();
    globalThis.document?.removeEventListener("visibilitychange", this.onVisibility);
    globalThis.removeEventListener?.("online", this.onOnline);
  }
}
