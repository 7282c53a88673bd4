import { HostState } from "@/extension/basecore/state";
import { reloadIfOutdated } from "./loadWithRetry";

export interface SocketHandlers {
  open(): void;
  message(bytes: Uint8Array): void;
  close(code: number, reason: string): void;
  error(type: string): void;
}

/** A connection that is open or opening. */
export interface Socket {
  send(bytes: Uint8Array): void;
  close(): void;
}

export type OpenSocket = (address: string, handlers: SocketHandlers) => Socket;

const web: OpenSocket = (address, handlers) => {
  const socket = new WebSocket(address);
  socket.binaryType = "arraybuffer";
  // Reloads the page if the server has another version, which would misread its messages.
  socket.onopen = () => void reloadIfOutdated().then(handlers.open);
  socket.onmessage = (event) => handlers.message(new Uint8Array(event.data as ArrayBuffer));
  socket.onclose = (event) => handlers.close(event.code, event.reason);
  socket.onerror = (event) => handlers.error(event.type);
  return {
    // While a link closes, all that is sent is lost, and browsers report it as an error.
    send(bytes) {
      if (socket.readyState === WebSocket.OPEN) socket.send(bytes as Uint8Array<ArrayBuffer>);
    },
    close: () => socket.close(),
  };
};

const current = new HostState<OpenSocket>(() => web);

export const sockets = {
  open: (address: string, handlers: SocketHandlers): Socket => current.value(address, handlers),
  use: (port: OpenSocket): void => void (current.value = port),
};
