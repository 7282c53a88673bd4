import { EntityDataParser } from "@/module/common/entites/EntityDataParser";
import { arenaReplies } from "@/module/season_arena/arenaReplies";
import { SeasonArenaModule } from "@/module/season_arena/SeasonArenaModule";
import * as SeasonArenaProto from "../proto/SeasonArenaProto";
import { proxy } from "../proxy";

export class SeasonArenaProxy extends proxy("SeasonArena", SeasonArenaProto, {
  ...arenaReplies(() => SeasonArenaModule.Ins),
  /** The daily tickets are added without a pop-up. */
  GetSeasonArenaInfoRResponse({ info, clientReward }) {
    EntityDataParser.Ins.applyReward(clientReward);
    SeasonArenaModule.Ins.updateInfo(info);
  },
}) {}
