import { DailyFortressChapterLO, DailyFortressStageLO } from "@/config/pve";
import type { Triple } from "@/config/table";
import { serverWeekday } from "@/rules/serverZone";
import type { Fill } from "@/extension/socket/fields";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as DailyFortressProto from "@/proxy/proto/DailyFortressProto";
import type { SDailyFortress_DailyFortress_S2C } from "@/proxy/proto/DailyFortressProto";
import { creepsOf } from "@/rules/battle/creeps";
import { FORTRESS, isOpenOn, stagesOf } from "@/rules/fortress";
import { cardsAdd } from "../activity/cards";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { fight } from "../modes/fight";
import { buyMore } from "../payment/prices";
import type { Player } from "../Player";
import { randomInt } from "../random";
import { records, resetDaily } from "../records";
import { settle } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";

const recordOf = records("DailyFortress", () => ({ day: 0, used: 0, bought: 0, passed: [] as number[] }));

const today = (player: Player, { now }: World): ReturnType<typeof recordOf> => resetDaily(recordOf(player), now, { used: 0, bought: 0 });

function remainingChallenges(player: Player, world: World): number {
  const { used, bought } = today(player, world);
  return FORTRESS.free + cardsAdd(player, world, "challenges") + bought - used;
}

function infoOf(player: Player, world: World): { info: Fill<SDailyFortress_DailyFortress_S2C> } {
  const state = today(player, world);
  return { info: { cTimes: remainingChallenges(player, world), hBuyTimes: state.bought, passL: state.passed } };
}

/** A stage of a chapter that is open today, once those before it are cleared. */
function stageOf(player: Player, world: World, code: number | undefined): DailyFortressStageLO {
  const stage = row(DailyFortressStageLO, code);
  const state = today(player, world);
  const chapter = rows(DailyFortressChapterLO).all.find((candidate) => stagesOf(candidate).includes(stage.code));
  if (!chapter || !isOpenOn(serverWeekday(world.now), chapter)) return refuse(ErrorCode.ModeClosed);
  const codes = stagesOf(chapter);
  const earlierCodes = codes.slice(0, codes.indexOf(stage.code));
  if (!earlierCodes.every((earlier) => state.passed.includes(earlier))) refuse(ErrorCode.NotReached);
  if (remainingChallenges(player, world) <= 0) refuse(ErrorCode.Limit);
  return stage;
}

/** The chance of what comes for sure, in ten-thousandths. */
const SURE = 10_000;

/** Draws the reward for a stage's first win. */
function drawReward({ firstReward }: DailyFortressStageLO): Triple[] {
  const reward: Triple[] = [];
  for (const [[type, code, num, chance = SURE]] of firstReward ?? []) if (randomInt(SURE) < chance) reward.push([type, code, num]);
  return reward;
}

export default family("DailyFortress", Feature.DailyFortress, DailyFortressProto, {
  GetDailyFortressInfo: (_message, { player, world }) => infoOf(player, world),

  /** Only a win uses up a challenge. */
  Challenge({ code }, session) {
    const { player, world } = session;
    const stage = stageOf(player, world, code);
    const state = today(player, world);
    if (state.passed.includes(stage.code)) refuse(ErrorCode.BadRequest);
    fight(session, BattleType.EBattleTypeDailyFortress, creepsOf(stage), {
      feature: Feature.DailyFortress,
      onWin() {
        const { clientReward } = settle(player, [], drawReward(stage));
        state.passed.push(stage.code);
        state.used++;
        return clientReward;
      },
    });
    return infoOf(player, world);
  },

  Sweep({ code }, { player, world }) {
    const stage = stageOf(player, world, code);
    const state = today(player, world);
    if (!state.passed.includes(stage.code)) refuse(ErrorCode.NotReached);
    const { clientReward } = settle(player, [], stage.commonReward.triples);
    state.used++;
    return { clientReward, ...infoOf(player, world) };
  },

  BuyTimes({ num = 0 }, { player, world }) {
    const clientCost = buyMore(player, today(player, world), Feature.DailyFortress, num, FORTRESS.toBuy);
    return { clientCost, ...infoOf(player, world) };
  },
});
