import { arenaReplies } from "@/module/season_arena/arenaReplies";
import { ServerArenaModule } from "@/module/serverArena/ServerArenaModule";
import * as ServerArenaProto from "../proto/ServerArenaProto";
import { proxy } from "../proxy";

export class ServerArenaProxy extends proxy("ServerArena", ServerArenaProto, {
  ...arenaReplies(() => ServerArenaModule.Ins),
  GetServerArenaInfoRResponse: ({ info }) => ServerArenaModule.Ins.updateInfo(info),
  UseCountItemRResponse: ({ info }) => ServerArenaModule.Ins.updateInfo(info),
}) {}
