import { RefClass } from "@/extension/basecore/ClassUtils";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { PointsArena } from "../season_arena/PointsArena";
import { SeasonArenaBattleRecordView } from "../season_arena/SeasonArenaBattleRecordView";
import { ServerArenaModule } from "./ServerArenaModule";

/** The player's battles in the arena across servers. */
@RefClass
export class ServerArenaRecordPanel extends SeasonArenaBattleRecordView {
  protected override get arena(): PointsArena {
    return ServerArenaModule.Ins;
  }

  /** Replays look like battles with friends. */
  protected override get replayType(): BattleType {
    return BattleType.EBattleTypeFriend;
  }

  protected override get showsResults(): boolean {
    return false;
  }
}
