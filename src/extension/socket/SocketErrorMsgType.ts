export enum SocketErrorMsgType {
  SocketSidError,
  SocketLinkError,
}
