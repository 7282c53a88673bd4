import { StaircaseTowerLO } from "@/config/pve";
import type { Fill } from "@/extension/socket/fields";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as EndlessTowerProto from "@/proxy/proto/EndlessTowerProto";
import { type EndlessTowerInfo_EndlessTower_S2C, PushEndlessTowerInfoP_EndlessTower_S2C } from "@/proxy/proto/EndlessTowerProto";
import { EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { enemiesIn } from "@/rules/battle/creeps";
import { countDeed } from "../deeds";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { board } from "../boards";
import { developerOrders } from "../developerOrders";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { fight } from "../modes/fight";
import type { Player } from "../Player";
import { records, resetDaily } from "../records";
import { announce, Broadcast } from "../resident/talk";
import { settle } from "../settle";
import { row } from "../tables";
import type { World } from "../World";

/** Every tenth floor is announced to all. */
const ANNOUNCED = 10;

const recordOf = records("EndlessTower", () => ({
  /** The last floor passed. */
  level: 0,
  /** Floors whose achievement has been claimed. */
  achieved: [] as number[],
  day: 0,
  /** The last floor passed before the day. */
  dayLevel: 0,
  isDayPaid: false,
}));

// Residents' floor follows from the stage of their idle battles.
board(RankType.RankingTypeEndlessTower, (player) => recordOf(player).level, {
  isCrossServer: true, ofStage: (stage) => (stage - 15) / 1.5,
});

function today(player: Player, world: World): ReturnType<typeof recordOf> {
  const state = recordOf(player);
  return resetDaily(state, world.now, { dayLevel: state.level, isDayPaid: false });
}

function infoOf(player: Player, world: World): { info: Fill<EndlessTowerInfo_EndlessTower_S2C> } {
  const { level, achieved, dayLevel, isDayPaid } = today(player, world);
  return { info: { level, achieveReward: achieved, dailyReward: { level: dayLevel, reward: isDayPaid } } };
}

developerOrders({
  SetTowerLayer({ layer = 0 }, { player }) {
    recordOf(player).level = layer && row(StaircaseTowerLO, layer).id;
  },
});

export default family("EndlessTower", Feature.EndlessTower, EndlessTowerProto, {
  EndlessTower: (_message, { player, world }) => infoOf(player, world),

  EndlessTowerAchievement({ id = 0 }, { player, world }) {
    const { level, achieved } = recordOf(player);
    const { achieveReward } = row(StaircaseTowerLO, id);
    if (id > level) refuse(ErrorCode.NotReached);
    if (!achieveReward.length || achieved.includes(id)) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], achieveReward);
    achieved.push(id);
    return { clientReward, ...infoOf(player, world) };
  },

  EndlessTowerDailyReward(_message, { player, world }) {
    const state = today(player, world);
    if (!state.dayLevel || state.isDayPaid) refuse(ErrorCode.BadRequest);
    const { clientReward } = settle(player, [], row(StaircaseTowerLO, state.dayLevel).everyReward);
    state.isDayPaid = true;
    return { clientReward, ...infoOf(player, world) };
  },

  EndlessTowerBattle(_message, session) {
    const { player, world } = session;
    const state = today(player, world);
    const floor = row(StaircaseTowerLO, state.level + 1);
    fight(session, BattleType.EBattleTypeEndlessTower, enemiesIn(floor.creep), {
      feature: Feature.EndlessTower,
      onWin() {
        state.level = floor.id;
        if (floor.id % ANNOUNCED === 0) announce(world, player, Broadcast.Tower, [Value.EMailValueTypeText, floor.id]);
        return settle(player, [], floor.passReward).clientReward;
      },
    });
    // Despite its name, this counts battles in the endless tower.
    countDeed(session, When.ChampionTimes);
    session.push(PushEndlessTowerInfoP_EndlessTower_S2C, infoOf(player, world));
  },
});
