import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EEliminationArenaStage_Common_Enum as Stage } from "@/proxy/proto/CommonProto";
import type {
  BattleBetInfo_EliminationArena_S2C as BetInfo, GetBetInfoR_EliminationArena_S2C as BetInfoReply,
} from "@/proxy/proto/EliminationArenaProto";
import { EMailType_Mail_Enum as Kind, EMailValueType_Mail_Enum as Value } from "@/proxy/proto/MailProto";
import { HighPVPTimeFlow, phaseAfter } from "@/rules/eliminationArena";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { ErrorCode, refuse } from "../errors";
import { sendMail } from "../mails";
import type { Player } from "../Player";
import { baseInfo } from "../profile";
import { records } from "../records";
import { constant } from "../tables";
import type { World } from "../World";
import { allPlaces, arena, isOver, knockoutMatch, type Match, matchesOf, outcomeOf, rules, secondsOpen, stageOf, winnerOf } from "./season";
import { battleRecords, teamRecords } from "./wire";

interface Bet {
  stage: Stage;
  groupId: number;
  /** The player who was bet on. */
  on: number;
  chips: number;
  /** In hundredths. */
  rate: number;
  /** Chips won, once the match is over. */
  won?: number;
}

const DAILY_CHIPS = 100;
const MATCHES_A_DAY = 2;
/** Share of the stakes that is paid out. */
const PAYOUT = 0.95;
/** In hundredths. */
const RATES = { min: 105, max: 500 };
const MAIL_DAYS = 30;

const recordOf = records("EliminationArenaBets", () => ({ season: 0, day: 0, chips: 0, bets: [] as Bet[] }));

/** Returns a player's bets of the season, with the day's chips and all winnings added. */
function betsOf(player: Player, world: World): ReturnType<typeof recordOf> {
  const state = settleBets(player, world);
  const day = startOfServerDay(world.now);
  if (state.day < day && stageOf(world.now) >= Stage.Elimination64) Object.assign(state, { day, chips: state.chips + DAILY_CHIPS });
  return state;
}

/** Pays the bets on matches that are over. */
export function settleBets(player: Player, world: World): ReturnType<typeof recordOf> {
  const state = recordOf(player);
  const { season } = arena(world);
  if (state.season !== season) Object.assign(state, { season, day: 0, chips: 0, bets: [] });
  for (const bet of state.bets.filter(({ won }) => won === undefined)) {
    const match = knockoutMatch(world, bet.stage, bet.groupId);
    if (!isOver(match, world.now)) continue;
    bet.won = winnerOf(world, match) === bet.on ? Math.floor((bet.chips * bet.rate) / 100) : 0;
    state.chips += bet.won;
    const key = bet.won ? Kind.EMailTypeEliminationBetWin : Kind.EMailTypeEliminationBetLose;
    const values = [world.findPlayer(bet.on).name, bet.won].map((value) => [Value.EMailValueTypeText, value]);
    sendMail(world, player, { key, values, days: MAIL_DAYS });
  }
  return state;
}

/** Returns today's stage. Its matches and their results are shown until midnight. */
const stageOfDay = ({ now }: World): Stage | 0 => stageOf(startOfServerDay(now) + DAY / 2);

/** Returns the day's most balanced matches, of equally balanced ones those with the better players. */
function matchesForBets(world: World): Match[] {
  const stage = stageOfDay(world);
  if (stage < Stage.Elimination64) return [];
  const matches = matchesOf(world, stage as Stage);
  // The places before the matches, or the offer would change.
  const points = new Map(allPlaces(world, matches[0]!.at).map((place) => [place.id, place.points]));
  const imbalance = ({ sides }: Match): number => {
    const challengerPoints = points.get(sides[0])!;
    const rivalPoints = points.get(sides[1])!;
    return 100 * Math.abs(challengerPoints - rivalPoints) - challengerPoints - rivalPoints;
  };
  return matches.sort((a, b) => imbalance(a) - imbalance(b)).slice(0, MATCHES_A_DAY);
}

const uuidOf = ({ stage, groupId }: Pick<Match, "stage" | "groupId">): string => `${stage}-${groupId}`;

/** Others bet on the stronger one, but never all of them. */
function oddsOf(match: Match, world: World): { id: number; heat: number; rate: number }[] {
  const powers = match.sides.map((id) => baseInfo(world.findPlayer(id), world).fightCap! ** 2);
  const totalPower = powers.reduce((sum, power) => sum + power, 0) || 1;
  return match.sides.map((id, side) => {
    const share = (powers[side]! || 1) / totalPower;
    const rate = Math.round((100 * PAYOUT) / share);
    return { id, heat: Math.round(1000 * share), rate: Math.min(Math.max(rate, RATES.min), RATES.max) };
  });
}

function betRecord(match: Match, world: World): Fill<BetInfo> {
  const places = allPlaces(world);
  const players = oddsOf(match, world).map(({ id, heat, rate }) => {
    const rank = places.findIndex((place) => place.id === id) + 1;
    return [id, { playerId: id, heatDegree: heat, betRate: rate, rank }] as const;
  });
  const [challenger, beChallenger] = match.sides.map((id) => baseInfo(world.findPlayer(id), world));
  return {
    uuid: uuidOf(match), fightPlayers: Dictionary.of(players) as never,
    battleUuids: (isOver(match, world.now) && outcomeOf(world, match)?.battles.map(({ uuid }) => uuid)) || [],
    battleInfo: {
      challenger, beChallenger, battleDt: match.at, round: match.round, groupId: match.groupId,
      teamBattleRecords: battleRecords(match, world), heroList: teamRecords(match, world),
    },
  };
}

export function betInfo(player: Player, world: World): Fill<BetInfoReply> {
  const stage = stageOfDay(world);
  const { chips, bets } = betsOf(player, world);
  const matches = matchesForBets(world);
  const isOpen = phaseAfter(secondsOpen(world.now)) === HighPVPTimeFlow.EliminationLockAndGuess;
  const todaysBets = bets.filter((bet) => bet.stage === stage);
  // Without a bet there are zeros, but only while one can be made.
  const stakes = matches.flatMap(({ sides }) => sides).map((id) => [id, todaysBets.find(({ on }) => on === id)?.chips ?? 0] as const);
  const historyInfos = bets.filter(({ won }) => won !== undefined).reverse().map((bet) => ({
    betPlayerId: Dictionary.of([[bet.on, bet.chips]]), betInfo: betRecord(knockoutMatch(world, bet.stage, bet.groupId), world),
    stage: bet.stage, betResult: bet.won,
  }));
  const betPlayerId = isOpen || todaysBets.length ? Dictionary.of(stakes) : undefined;
  return { stage, playerInfo: { betChip: chips, betPlayerId, historyInfos }, betInfos: matches.map((match) => betRecord(match, world)) };
}

/** Sets the player's whole stake on a match, which replaces an earlier one. Returns the chips that remain. */
export function bet(player: Player, world: World, uuid: string, on: number, chips: number): number {
  const seconds = secondsOpen(world.now);
  // The last second still counts.
  const isOpen = [seconds, seconds - 1].some((time) => phaseAfter(time) === HighPVPTimeFlow.EliminationLockAndGuess);
  if (!isOpen) refuse(ErrorCode.ModeClosed);
  const match = matchesForBets(world).find((candidate) => uuidOf(candidate) === uuid) ?? refuse(ErrorCode.Missing);
  const { rate } = oddsOf(match, world).find(({ id }) => id === on) ?? refuse(ErrorCode.Missing);
  const state = betsOf(player, world);
  const lastBet = state.bets.find((bet) => uuidOf(bet) === uuid);
  const remainingChips = state.chips + (lastBet?.chips ?? 0) - chips;
  if (chips < 1 || chips > constant("EliminationArenaBetMaxNum")) refuse(ErrorCode.BadRequest);
  if (remainingChips < 0) refuse(ErrorCode.LackItem);
  state.chips = remainingChips;
  state.bets = [...state.bets.filter((bet) => bet !== lastBet), { stage: match.stage, groupId: match.groupId, on, chips, rate }];
  return remainingChips;
}

/** Exchanges the chips left after the final for souls. */
export function settleChips(player: Player, world: World): void {
  const { chips } = settleBets(player, world);
  recordOf(player).chips = 0;
  const [type, code, ratio] = rules().ExchangeRatio!;
  const souls = Math.floor(chips * ratio);
  if (!souls) return;
  const values = [[Value.EMailValueTypeText, chips]];
  sendMail(world, player, { key: Kind.EMailTypeEliminationBetSettlement, values, attachs: [[type, code, souls]], days: MAIL_DAYS });
}
