import { afterEach, beforeEach, expect, test } from "vitest";
import type { Fill } from "@/extension/socket/fields";
import { EEliminationArenaStage_Common_Enum as Stage, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  BattleRecord_EliminationArena_S2C as Match, GetBattleListR_EliminationArena_S2C as Battles,
  GetBattleScheduleListR_EliminationArena_S2C as Schedule, GetBetInfoR_EliminationArena_S2C as BetInfo,
  GetEliminationArenaInfoR_EliminationArena_S2C as Info, GetHistoryTopDataR_EliminationArena_S2C as Hall,
  GetRanksR_EliminationArena_S2C as Ranks, GetRedPacketDataR_EliminationArena_S2C as Packets,
} from "@/proxy/proto/EliminationArenaProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { checkResult2, openTime } from "@/rules/eliminationArena";
import { DAY, HOUR } from "@/rules/serverZone";
import { type GameServer, startServer } from "../../server";
import { ErrorCode } from "../../server/errors";
import family from "../../server/families/eliminationArena";
import moduleTeam from "../../server/families/moduleTeam";
import { mailbox } from "../../server/mails";
import { changeHoldings } from "../../server/Player";
import type { Session } from "../../server/Session";
import { arena, calendar } from "../../server/tournament/season";
import { backgroundSteps } from "../../server/workAhead";

/** Asks for the places of all players, in place of a group's. */
const KNOCKOUT = 9;

let server: GameServer;
let opening: number;
beforeEach(async () => {
  server = await startServer();
  opening = openTime(server.world.now, calendar());
  if (opening < server.world.now) opening += 28 * DAY;
});
afterEach(() => server.close());

/** On a day of the season, from 1, at an hour. */
const go = (day: number, hour: number): void => void server.world.skipTime(opening + (day - 1) * DAY + hour * HOUR - server.world.now);
const ask = <T>(name: string, message: object = {}): Fill<T> =>
  family.handlers[name]!(message, { player: server.world.demo, world: server.world } as Session) as Fill<T>;
const info = () => ask<Info>("GetEliminationArenaInfo");
const winnerOf = ({ challenger, beChallenger, teamBattleRecords }: Fill<Match>) =>
  checkResult2(teamBattleRecords as never) === 1 ? challenger : beChallenger;
const schedule = () => [...(ask<Schedule>("GetBattleScheduleList").battleScheduleInfos ?? [])].flatMap((one) => [...one.roundBattleInfos!]);

test("sixty-four players fight in groups, then each stage's winners go on until one is left, who is paid and remembered", () => {
  go(1, 1);
  const letters = (of = Letter.EMailTypeEliminationRank) => mailbox(server.world.demo).mails.filter(({ key }) => key === of);
  const before = letters().length;
  const { season, groupId } = info();
  expect([info().stage, info().selfStage]).toEqual([Stage.GroupStage, Stage.GroupStage]);
  const group = () => [...ask<Ranks>("GetRanks", { groupId }).ranks!].map(({ key }) => key!);
  expect(group()).toEqual(Array(8).fill(0));
  go(1, 20);
  // Each of a group's 28 matches brings the winner three points, and the loser one.
  expect(group().reduce((sum, one) => sum + one)).toBe(28 * (3 + 1));
  expect(group()).toEqual(group().sort((a, b) => b - a));
  const [{ key, playerBaseInfo } = {}] = [...ask<Ranks>("GetRanks", { groupId }).ranks!];
  const { playerId: first } = playerBaseInfo!;
  const [{ records } = {}] = [...ask<Battles>("GetBattleList", { playerId: first, stage: Stage.GroupStage }).roundBattleInfos!];
  expect(key).toBe([...records!].reduce((sum, match) => sum + (winnerOf(match) === first ? 3 : 1), 0));
  for (let stage = Stage.Elimination64; stage <= Stage.FinalStage; stage++) {
    // The stages are numbered by the days on which they are fought.
    go(stage, 12);
    const rounds = schedule();
    expect(rounds.map((one) => [...one.records!].length)).toEqual([32, 16, 8, 4, 2, 1].slice(0, stage - 1));
    const [last, now] = rounds.slice(-2).map((one) => [...one.records!]);
    if (rounds.length > 1) {
      const winners = last!.map(winnerOf);
      expect(now!.flatMap(({ challenger, beChallenger }) => [challenger, beChallenger])).toEqual(winners);
    }
  }
  expect(ask<BetInfo>("GetBetInfo").playerInfo!.betChip).toBe(100);
  go(7, 20.1);
  expect(schedule().at(-1)!.records).toEqual([expect.not.objectContaining({ teamBattleRecords: expect.anything() })]);
  go(7, 20.2);
  const [final] = [...schedule().at(-1)!.records!];
  const champion = winnerOf(final!);
  go(7, 21);
  expect(info().stage).toBe(Stage.FinalStage);
  const top = [...ask<Hall>("GetHistoryTopData").historyTopData!].find((one) => one.season === season);
  expect([...top!.topDataInfo!].map(({ playerId }) => playerId)[0]).toBe(champion);
  const { rank } = ask<Ranks>("GetRanks", { groupId: KNOCKOUT }).selfRank!;
  expect(letters().slice(before).map(({ propertys }) => JSON.parse(propertys!))).toEqual([[[expect.any(Number), rank]]]);
  // Chips that are left are worth something.
  expect(letters(Letter.EMailTypeEliminationBetSettlement)).toHaveLength(1);
  go(8, 1);
  expect(info().stage).toBe(0);
});

test.each([["pays", true], ["is lost", false]])("from six to eight chips can be staked; the last stake counts, and %s", (_end, isWon) => {
  const bets = () => ask<BetInfo>("GetBetInfo");
  go(3, 17.9);
  const [first] = [...bets().betInfos!];
  const [[id = 0, { betRate = 0 } = {}] = [], [other = 0] = []] = [...first!.fightPlayers!];
  const chips = bets().playerInfo!.betChip!;
  const bet = (chip: number, betPlayerId = id) => {
    try {
      return ask<{ betChip: number }>("EliminationArenaBet", { uuid: first!.uuid, betPlayerId, chip }).betChip;
    } catch (refusal) {
      return (refusal as Error).message;
    }
  };
  go(3, 18);
  expect(bet(10)).toMatch("refused");
  go(3, 18.1);
  expect([bet(60), bet(chips), bet(30)]).toEqual([chips - 60, 0, chips - 30]);
  for (const [chip, on] of [[chips + 1, id], [0, id], [-5, id], [5, 1]] as const) expect(bet(chip, on)).toMatch("refused");
  expect([...bets().playerInfo!.betPlayerId!].find(([on]) => on === id)).toEqual([id, 30]);
  // A second may pass before the stake.
  go(3, 20 - 2 / 3600);
  expect(bet(40)).toBe(chips - 40);
  changeHoldings(server.world.findPlayer(isWon ? other : id), { heroes: [] });
  // As the matches begin, whoever can know how they end stakes too late.
  go(3, 20);
  const isKnown = [...[...bets().betInfos!][0]!.battleInfo!.teamBattleRecords!].length > 0;
  expect(isKnown && bet(40)).not.toBe(chips - 40);
  go(3, 20 + 1 / 3600);
  expect(bet(30)).toMatch("refused");
  expect([...bets().betInfos!][0]!.uuid).toBe(first!.uuid);
  go(3, 21);
  const [past] = [...bets().playerInfo!.historyInfos!];
  const won = isWon ? Math.floor((40 * betRate) / 100) : 0;
  expect([past!.betResult, bets().playerInfo!.betChip]).toEqual([won, chips - 40 + won]);
  expect(mailbox(server.world.demo).mails.at(-1)!.key).toBe(isWon ? Letter.EMailTypeEliminationBetWin : Letter.EMailTypeEliminationBetLose);
  // The day's matches can be seen again until midnight.
  const shown = () => [...bets().betInfos!].map(({ uuid, battleUuids }) => [uuid === first!.uuid, [...(battleUuids ?? [])].length > 0])[0];
  expect(shown()).toEqual([true, true]);
  go(4, 0.1);
  expect(shown()).toEqual([false, false]);
});

test("a winner can be liked and gives a packet, once each", () => {
  go(5, 12);
  const { historyTopData } = ask<Hall>("GetHistoryTopData");
  const { season, topDataInfo } = [...historyTopData!].sort((a, b) => b.season! - a.season!)[0]!;
  const like = (playerId?: number) => ask("EliminationArenaThumbsUp", { playerId, times: 1, season });
  const { playerId } = [...topDataInfo!][0]!;
  like(playerId);
  expect(() => like(playerId)).toThrow("refused");
  expect([...info().thumbsUpRecords!][0]!.thumbsUpRecord!.getValue(playerId!)).toBe(1);
  const packets = () => [...ask<Packets>("GetRedPacketData").playerIds!];
  expect(packets()).toEqual([]);
  schedule();
  const [giver, ...others] = packets();
  expect(others).toHaveLength(7);
  ask("ReceiveRedPacket", { playerId: giver });
  expect(packets()).toEqual(others);
  expect(() => ask("ReceiveRedPacket", { playerId: giver })).toThrow("refused");
  go(5, 19);
  expect(packets()).toEqual([]);
});

test("teams are locked from six until the day's matches are over, and never in the weeks of selection", () => {
  const team = (): unknown => {
    const heroes = server.world.demo.holdings.heroes.slice(0, 1).map(({ uuid }, i) => [i + 1, uuid]);
    const message = { moduleId: Feature.EliminationArena1, formation: new Map(heroes as [number, string][]) };
    return moduleTeam.handlers.ChangeModuleHeroList!(message, { player: server.world.demo, world: server.world } as Session);
  };
  for (const [day, hour, isLocked] of [[2, 18.1, true], [2, 21, false], [9, 19, false]] as const) {
    go(day, hour);
    if (isLocked) expect(team).toThrow(`${ErrorCode.NotReached}`);
    else expect(team()).toMatchObject({ moduleTeam: { heroList: [{ pos: 1 }] } });
  }
});

test("nobody waits for the season's battles: they are fought before anybody asks", () => {
  go(4, 12);
  const fought = (): number => Object.keys(arena(server.world).fought).length;
  for (const _step of backgroundSteps(server.world));
  const before = fought();
  schedule();
  expect([before > 200, fought()]).toEqual([true, before]);
});
