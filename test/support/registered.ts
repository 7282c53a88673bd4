import type { ProtoInfo } from "@/extension/socket/ProtoInfo";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ModuleIds } from "@/proxy/ModuleIds";

/** Iterates over all messages that the client knows. */
export function* allMessages(): Iterable<ProtoInfo> {
  for (const module of Object.values(ModuleIds)) {
    let info: ProtoInfo | undefined;
    for (let command = 1; (info = SocketMgr.Ins.getProtoInfo(module, command)); command++) yield info;
  }
}
