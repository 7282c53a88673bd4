import { ChampionLO } from "@/config/arena";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import * as ChampionProto from "@/proxy/proto/ChampionProto";
import {
  ChampionBattleRecord_Champion_S2C, type ChampionInfo_Champion_S2C, type PassInfo_Champion_S2C, PushChampionInfoP_Champion_S2C,
} from "@/proxy/proto/ChampionProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { creepsOf } from "@/rules/battle/creeps";
import { energyAt } from "@/rules/energy";
import { CHALLENGES, TO_BUY, unopenedBox } from "@/rules/gloryTower";
import { board } from "../boards";
import { defineFigure } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { lineUp, powerOfTeam } from "../hero/lineUps";
import { fromText, toText } from "../messageText";
import { duel } from "../modes/fight";
import { hangUp } from "../modes/hangUp";
import { buyMore } from "../payment/prices";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { records, resetDaily } from "../records";
import { settle } from "../settle";
import { shared } from "../shared";
import { row, rows } from "../tables";
import type { World } from "../World";

/** A team that has passed a floor. */
interface Pass {
  playerId: number;
  power: number;
  /** The battle, as `toText` writes it. */
  record: string;
}

/** Passes that are kept and shown for each floor. */
const SHOWN = 3;

/** `id` is the next floor, `power` the challenges left. */
const recordOf = records("Champion", () => ({ id: 1, opened: [] as number[], power: CHALLENGES.limit, recoverDt: 0, day: 0, bought: 0 }));
/** The weakest teams that have passed each floor. */
const passes = shared("Champion", () => ({ of: {} as Record<number, Pass[]> }));

/** The floor that residents have passed at a stage of their idle battles. */
const floorOf = (stage: number): number => Math.min((stage - 15) / 1.5, rows(ChampionLO).all.length);
const floorsPassed = (player: Player): number => recordOf(player).id - 1;
board(RankType.RankingTypeChampion, floorsPassed, { ofStage: floorOf });
defineFigure(When.ChampionLayer, floorsPassed);

function today(player: Player, world: World): ReturnType<typeof recordOf> {
  const state = resetDaily(recordOf(player), world.now, { bought: 0 });
  return Object.assign(state, energyAt(state, CHALLENGES, world.now));
}

function infoOf(player: Player, world: World): { info: Fill<ChampionInfo_Champion_S2C> } {
  const { id, opened, power, recoverDt, bought } = today(player, world);
  const challengeInfo = { count: power, recoverDt, buyCount: bought };
  return { info: { id, achievementList: opened.map((top) => ({ id: top })), challengeInfo } };
}

/** Lets a team fight for a floor, and saves the battle if it wins. */
function climb(player: Player, world: World, floor: ChampionLO, options: Parameters<typeof duel>[4] = {}): boolean {
  const feature = Feature.Champion;
  const { battle, result } = duel(world, BattleType.EBattleTypeChampion, { player, feature }, creepsOf(floor), options);
  if (result !== Result.EBattleResultWin) return false;
  const record = toText(ChampionBattleRecord_Champion_S2C, { battle: { ...battle, info: { ...battle.info, rounds: [] } } });
  const pass = { playerId: player.playerId, power: powerOfTeam(lineUp(player, feature)), record };
  const { of } = passes(world);
  of[floor.id] = [...(of[floor.id] ?? []), pass].sort((a, b) => a.power - b.power).slice(0, SHOWN);
  return true;
}

/** Teams that passed a floor. Residents who have come that far fill up the list. */
function passesOf(floor: ChampionLO, world: World): Fill<PassInfo_Champion_S2C>[] {
  const { of } = passes(world);
  const listedIds = (of[floor.id] ?? []).map(({ playerId }) => playerId);
  if (listedIds.length < SHOWN) {
    const residents = world.players.filter(
      (player) => !listedIds.includes(player.playerId) && world.isResident(player) && floorOf(hangUp(player).record) >= floor.id,
    );
    for (const resident of residents.slice(0, SHOWN - listedIds.length)) climb(resident, world, floor);
  }
  return (of[floor.id] ?? []).flatMap(({ playerId, power, record: text }) => {
    const player = world.playerOf(playerId);
    const record = fromText(ChampionBattleRecord_Champion_S2C, text);
    return player && record ? { baseInfo: baseInfo(player, world), fightCap: power, record } : [];
  });
}

export default family("Champion", Feature.Champion, ChampionProto, {
  Champion: (_message, { player, world }) => infoOf(player, world),

  ChampionAchievement({ id = 0 }, { player, world }) {
    const state = recordOf(player);
    if (state.opened.includes(id)) refuse(ErrorCode.Claimed);
    if (unopenedBox(state, rows) !== id) refuse(ErrorCode.NotReached);
    const { clientReward } = settle(player, [], row(ChampionLO, id).achievementReward);
    state.opened.push(id);
    return { clientReward, ...infoOf(player, world) };
  },

  ChampionBattle(_message, session) {
    const { player, world } = session;
    const state = today(player, world);
    const floor = row(ChampionLO, state.id);
    if (unopenedBox(state, rows)) refuse(ErrorCode.NotReached);
    if (!state.power) refuse(ErrorCode.Limit);
    state.power--;
    climb(player, world, floor, {
      watchers: [player],
      onWin() {
        state.id++;
        return settle(player, [], floor.passReward).clientReward;
      },
    });
    session.push(PushChampionInfoP_Champion_S2C, infoOf(player, world));
  },

  BuyChallengeCount({ num = 0 }, { player, world }) {
    const state = today(player, world);
    const clientCost = buyMore(player, state, Feature.Champion, num, TO_BUY);
    state.power += num;
    return { clientCost, ...infoOf(player, world) };
  },

  GetPassStageInfo: ({ id }, { world }) => ({ passList: passesOf(row(ChampionLO, id), world) }),
});
