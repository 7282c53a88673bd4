import { settleAnswer } from "@/module/common/entites/EntityDataParser";
import { arenaReplies } from "@/module/season_arena/arenaReplies";
import { ServerArenaModule } from "@/module/serverArena/ServerArenaModule";
import * as ServerArenaProto from "../proto/ServerArenaProto";
import { callBack, proxy } from "../proxy";

export class ServerArenaProxy extends proxy("ServerArena", ServerArenaProto, {
  ...arenaReplies(() => ServerArenaModule.Ins),
  GetServerArenaInfoRResponse: ({ info }) => ServerArenaModule.Ins.updateInfo(info),
  UseCountItemRResponse(reply, args) {
    settleAnswer(reply, () => {
      ServerArenaModule.Ins.updateInfo(reply.info);
      callBack(reply, args);
    });
  },
}) {}
