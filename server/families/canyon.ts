import { VipLO } from "@/config/player";
import { CanyonLevelLO, CanyonLO } from "@/config/pve";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { CanyonHeroListP_CanyonHero_S2C } from "@/proxy/proto/CanyonHeroProto";
import * as CanyonProto from "@/proxy/proto/CanyonProto";
import {
  type CanyonInfo_Canyon_S2C, CanyonRewardType_Canyon_Enum as RewardType, CanyonStatusType_Canyon_Enum as Status,
} from "@/proxy/proto/CanyonProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { mergeAmounts, toRewards } from "@/rules/costs";
import { isWithinHours } from "@/rules/periods";
import { board } from "../boards";
import { pick } from "../chance";
import { defineFigure } from "../deeds";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { copiesOf, copyHeroes, copyRecords, dropCopies, hurtCopies } from "../modes/copies";
import { duel, type Party } from "../modes/fight";
import { periodOn } from "../modes/periods";
import { buyMore } from "../payment/prices";
import type { Player } from "../Player";
import { profile } from "../profile";
import { records, resetDaily } from "../records";
import type { Session } from "../Session";
import { settle } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";

const FREE_ENTRIES = 1;
/** Stages between choices of blessings; the first comes before stage 1. */
const STAGES_A_CHOICE = 2;
/** Blessings to choose from. */
const OFFERED = 3;

interface Run {
  /** Levels by type. */
  blessings: Record<number, number>;
  /** How many blessings can still be chosen. */
  choices: number;
  /** Types to choose from: none after a sweep until the player asks. */
  offer: number[];
  /** Rewards of passed stages that haven't been claimed. */
  chest: Triple[];
  /** A battle whose result doesn't count yet. */
  fought?: { isWon: boolean; lives: Party["lives"] };
}

const recordOf = records("Canyon", () => ({ day: 0, used: 0, bought: 0, stageId: 1, best: 0, run: undefined as Run | undefined }));

defineFigure(When.ExpeditionSection, (player) => recordOf(player).best);
// Residents' stage here follows from that of their idle battles.
board(RankType.RankingTypeCanyon, (player) => recordOf(player).best, { ofStage: (stage) => (stage - 24) / 2 });

function today(player: Player, { now }: World): ReturnType<typeof recordOf> {
  const state = recordOf(player);
  return resetDaily(state, now, { used: 0, bought: 0, stageId: state.run ? state.stageId : 1 });
}

const runOf = (player: Player): Run => recordOf(player).run ?? refuse(ErrorCode.BadRequest);

const levelOf = (run: Run, subType: number): number => run.blessings[subType] ?? 0;

const levels = (): readonly CanyonLevelLO[] => rows(CanyonLevelLO).all;

/** Draws the next offer. It may raise blessings that the run has. */
function drawOffer(run: Run): void {
  const nextLevels = levels().filter(({ subType, level }) => level === levelOf(run, subType) + 1);
  run.offer = [];
  while (run.choices && run.offer.length < OFFERED && nextLevels.length) {
    const drawn = pick(nextLevels, ({ weight }) => weight);
    nextLevels.splice(nextLevels.indexOf(drawn), 1);
    run.offer.push(drawn.subType);
  }
}

function choose(run: Run, subType: number): void {
  if (!run.offer.includes(subType)) refuse(ErrorCode.BadRequest);
  run.blessings[subType] = levelOf(run, subType) + 1;
  run.choices--;
  drawOffer(run);
}

/** The canyon for clients. The entry of a run isn't shown as used until the run is over. */
function infoOf(player: Player, world: World): { canyonInfo: Fill<CanyonInfo_Canyon_S2C> } {
  const { stageId, best, used, bought, run } = today(player, world);
  const stageInfo = {
    // A new run starts at stage 1.
    stageId: run || !rows(CanyonLO).has(stageId) ? stageId : 1,
    hStageId: best, purchaseNum: bought, cTimes: FREE_ENTRIES + bought - used + (run ? 1 : 0),
    isNewRound: run ? 0 : 1, status: run ? Status.Challenging : Status.Zero,
  };
  if (!run) return { canyonInfo: { stageInfo, challengeInfo: {} } };
  const buffs = Object.entries(run.blessings).map(([subType, level]) => ({ subType: Number(subType), level }));
  const pool = run.choices
    ? { num: run.choices, buffs: run.offer.map((subType) => ({ subType, level: levelOf(run, subType) + 1 })) }
    : undefined;
  const rewards = toRewards(run.chest);
  return { canyonInfo: { stageInfo, challengeInfo: { buffs, pool, rewards, isFought: !!run.fought } } };
}

function checkOpen({ now }: World): void {
  const period = periodOn(Feature.Canyon, now);
  if (!period || !isWithinHours(now, period)) refuse(ErrorCode.ModeClosed);
}

/** Returns how many choices a run earns between two stages. */
const choicesBetween = (from: number, to: number): number =>
  Math.ceil((to - 1) / STAGES_A_CHOICE) - Math.ceil((from - 1) / STAGES_A_CHOICE);

const showHeroes = (session: Session): void => {
  const copies = copiesOf(session.player, Feature.Canyon);
  session.push(CanyonHeroListP_CanyonHero_S2C, { heroList: copies ? copyRecords(copies) : [] });
};

function payChest(player: Player, run: Run) {
  const { clientReward } = settle(player, [], run.chest);
  run.chest = [];
  return clientReward;
}

export default family("Canyon", Feature.Canyon, CanyonProto, {
  GetCanyonInfo: (_message, { player, world }) => infoOf(player, world),

  EnterInto({ formation }, session) {
    const { player, world } = session;
    checkOpen(world);
    const state = today(player, world);
    if (state.run) refuse(ErrorCode.BadRequest);
    if (state.used >= FREE_ENTRIES + state.bought) refuse(ErrorCode.Limit);
    copyHeroes(player, Feature.Canyon, new Map(formation));
    const run: Run = { blessings: {}, choices: 1, offer: [], chest: [] };
    drawOffer(run);
    Object.assign(state, { run, stageId: 1, used: state.used + 1 });
    showHeroes(session);
    return infoOf(player, world);
  },

  /** The result counts once the player has seen the battle. */
  Challenge(_message, session) {
    const { player, world } = session;
    checkOpen(world);
    const run = runOf(player);
    if (run.fought) refuse(ErrorCode.BadRequest);
    const stage = row(CanyonLO, recordOf(player).stageId);
    const skills = levels().filter(({ subType, level }) => levelOf(run, subType) === level).map(({ skill }) => skill);
    const { owner, lives } = copiesOf(player, Feature.Canyon)!;
    const team = { player: owner, lives, skills };
    const { result, lives: livesAfter } = duel(world, BattleType.EBattleTypeCanyon, team, stage.creep ?? [], { watchers: [player] });
    run.fought = { isWon: result === Result.EBattleResultWin, lives: livesAfter[0] };
    return infoOf(player, world);
  },

  /** Survivors recover; a defeat ends the run, and so does the last stage. */
  DealBattleResult(_message, session) {
    const { player, world } = session;
    const state = today(player, world);
    const { run } = state;
    if (!run?.fought) return infoOf(player, world);
    const { isWon, lives } = run.fought;
    const copies = copiesOf(player, Feature.Canyon)!;
    if (isWon) {
      const { id, rewards } = row(CanyonLO, state.stageId);
      run.chest = mergeAmounts([...run.chest, ...rewards.triples]);
      run.choices += choicesBetween(id, id + 1);
      if (!run.offer.length) drawOffer(run);
      state.best = Math.max(state.best, id);
      state.stageId++;
      hurtCopies(copies, lives);
      // Only the fallen stay hurt.
      copies.lives = Object.fromEntries(Object.entries(copies.lives).filter(([_uuid, life]) => !life));
    }
    run.fought = undefined;
    const isOver = !isWon || !rows(CanyonLO).has(state.stageId);
    const clientReward = isOver ? payChest(player, run) : undefined;
    if (isOver) {
      state.run = undefined;
      dropCopies(player, Feature.Canyon);
    }
    showHeroes(session);
    return { ...infoOf(player, world), clientReward, isOver };
  },

  /** Skips to the best stage so far, which has to be won again. */
  Sweep(_message, { player, world }) {
    checkOpen(world);
    const state = recordOf(player);
    const run = runOf(player);
    if (run.fought || state.stageId >= state.best) refuse(ErrorCode.BadRequest);
    const skippedStages = rows(CanyonLO).all.filter(({ id }) => id >= state.stageId && id < state.best);
    const { clientReward } = settle(player, [], mergeAmounts(skippedStages.flatMap(({ rewards }) => rewards.triples)));
    run.choices += choicesBetween(state.stageId, state.best);
    state.stageId = state.best;
    return { clientReward, ...infoOf(player, world) };
  },

  DealSweepBuff(_message, { player, world }) {
    const run = runOf(player);
    if (!run.offer.length) drawOffer(run);
    return infoOf(player, world);
  },

  ChooseBuff({ subType = 0 }, { player, world }) {
    choose(runOf(player), subType);
    return infoOf(player, world);
  },

  /** Makes all choices at random. */
  ChooseBuffByOneKey(_message, { player, world }) {
    const run = runOf(player);
    if (!run.choices) refuse(ErrorCode.BadRequest);
    if (!run.offer.length) drawOffer(run);
    const chosen = new Set<number>();
    while (run.offer.length) {
      const subType = run.offer[0]!;
      choose(run, subType);
      chosen.add(subType);
    }
    return { buffs: [...chosen].map((subType) => ({ subType, level: levelOf(run, subType) })), ...infoOf(player, world) };
  },

  ReceiveRewards({ type }, { player, world }) {
    const run = runOf(player);
    if (type !== RewardType.Stage || !run.chest.length) refuse(ErrorCode.BadRequest);
    return { clientReward: payChest(player, run), ...infoOf(player, world) };
  },

  BuyCount({ num = 0 }, { player, world }) {
    const { canyonBuyTimes } = row(VipLO, profile(player).vipLevel);
    const clientCost = buyMore(player, today(player, world), Feature.Canyon, num, canyonBuyTimes);
    return { clientCost, ...infoOf(player, world) };
  },
});
