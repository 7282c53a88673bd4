import { SocketEventType } from "./SocketEventType";
import { SocketMgr } from "./SocketMgr";

/** Does something once, as soon as there's a link again. Gives the way to call that off. */
export function withNextLink(act: () => void): () => void {
  const stop = (): void => SocketMgr.Ins.removeListener(SocketEventType.Connect, hear);
  const hear = (): void => {
    stop();
    act();
  };
  SocketMgr.Ins.addListener(SocketEventType.Connect, hear);
  return stop;
}
