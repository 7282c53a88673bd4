import { HostState } from "@/extension/basecore/state";
import { type CanvasPlace, overlay } from "./overlay";

export interface WebPageOptions {
  address: string;
  place(): CanvasPlace;
  /** Receives the page's messages. */
  onMessage(message: unknown): void;
}

/** Shows a web page over the canvas. Returns a function that closes it. */
export type OpenWebPage = (options: WebPageOptions) => () => void;

const web: OpenWebPage = ({ address, place, onMessage }) => {
  const frame = document.createElement("iframe");
  // Without `allow-top-navigation` the page can't replace the game's own.
  frame.sandbox.add("allow-scripts", "allow-same-origin", "allow-forms", "allow-popups");
  frame.src = address;
  const { origin } = new URL(address);
  // Any page that knows this window can send it messages.
  const onWindowMessage = (event: MessageEvent): void => {
    if (event.source === frame.contentWindow && event.origin === origin) onMessage(event.data);
  };
  window.addEventListener("message", onWindowMessage);
  const remove = overlay(frame, place);
  return () => {
    window.removeEventListener("message", onWindowMessage);
    remove();
  };
};

const none: OpenWebPage = () => () => {};

const current = new HostState<OpenWebPage>(() => (typeof document === "undefined" ? none : web));

export const webPages = {
  open: (options: WebPageOptions): (() => void) => current.value(options),
  use: (port: OpenWebPage): void => void (current.value = port),
};
