import { SocketEventType } from "./SocketEventType";
import { SocketMgr } from "./SocketMgr";

/** Calls `act` once, when the next connection opens. Returns a function that cancels. */
export function onNextConnection(act: () => void): () => void {
  const stop = (): void => SocketMgr.Ins.removeListener(SocketEventType.Connect, onConnect);
  const onConnect = (): void => {
    stop();
    act();
  };
  SocketMgr.Ins.addListener(SocketEventType.Connect, onConnect);
  return stop;
}
