/** Events of `SocketMgr`. */
export enum SocketEventType {
  /** The connection is open. */
  Connect,
  Close,
  ConnectFail,
  /** Kind (`SocketErrorMsgType`), short text, detail text. */
  ErrorMsg,
  /** Module id, command id and args of the request that got no reply. */
  MsgTimeout,
  /** A reply that came after its request's timeout has been handled. */
  LateReply,
  /** Carries a reply or push that has been handled. */
  Handled,
}
