import { expect, test } from "vitest";
import type { Triple } from "@/config/table";
import type { IServerData } from "@/core/agent/ServerData";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { EGuildPositionType_Guild_Enum as Post, GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { mergeAmounts } from "@/rules/costs";
import { laneResult, LANES, phaseAt, rivalOf, ROUND_SECONDS, ROUNDS, spanOf, unitsAfter, ZONE_SIZE } from "@/rules/guildWar";
import { DAY, HOUR } from "@/rules/serverZone";
import { attempt } from "../../server/attempt";
import { ranksFor } from "../../server/boards";
import { ErrorCode, Refusal } from "../../server/errors";
import family from "../../server/families/guildWar";
import { allGuilds, guildOf } from "../../server/guild/guilds";
import { matchesOf, matchOf, outcomeFor, war, warNow, zoneOf } from "../../server/guildWar/war";
import { mailbox } from "../../server/mails";
import type { Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { constant } from "../../server/tables";
import { backgroundSteps } from "../../server/workAhead";
import { World } from "../../server/World";

function open(): World {
  // A week has begun, in which members have signed in.
  const world = new World(undefined, { weekday: 3 });
  world.report = (_, error) => {
    throw error;
  };
  world.open([{ s_id: 1 }, { s_id: 2 }, { s_id: 3 }] as IServerData[]);
  return world;
}

/** Answers as a client gets it: the error's code, or the reply. */
function ask<T>(name: string, player: Player, world: World, message: object = {}): T {
  try {
    return attempt(() => family.handlers[name]!(message, { player, world, push() {} } as unknown as Session)) as T;
  } catch (error) {
    if (error instanceof Refusal) return error.code as T;
    throw error;
  }
}

const goTo = (world: World, status: Phase): void => {
  const { round } = warNow(world);
  const { startDt } = spanOf(round, status);
  world.skipTime((startDt < world.now ? spanOf(round + 1, status).startDt : startDt) - world.now);
};

interface War {
  self: { routes: { entities: { baseInfo: { playerId: number } }[] }[]; selfEnrolled: boolean };
  opponent?: War["self"];
}
const lanesIn = (side: War["self"] | undefined): number[] => side!.routes.map(({ entities }) => entities.length);

test("in the rounds of a season each place of a zone meets each other", () => {
  for (let place = 0; place < ZONE_SIZE; place++) {
    const met = Array.from({ length: ROUNDS }, (_, round) => rivalOf(place, round));
    expect([...met, place].sort()).toEqual(Array.from({ length: ZONE_SIZE }, (_, i) => i));
    expect(met.map((other, round) => rivalOf(other, round))).toEqual(met.map(() => place));
  }
});

test("who wins spends one of three units, who loses is out, and after three victories the next one comes", () => {
  const [Win, Lose, Draw] = [Result.EBattleResultWin, Result.EBattleResultLose, Result.EBattleResultDraw];
  const beats = (result: Result, times = 1) => Array.from({ length: times }, () => ({ challenger: 1, beChallenger: 9, result }));
  const cases: [own: number, other: number, duels: ReturnType<typeof beats>, left: [number, number], result: Result][] = [
    [1, 1, beats(Win), [2, 0], Win],
    [1, 3, beats(Win, 3), [0, 0], Win],
    [2, 4, [...beats(Win, 3), ...beats(Lose)], [0, 2], Lose],
    [1, 1, beats(Draw, 3), [0, 0], Draw],
    [2, 0, [], [6, 0], Win],
    [0, 0, [], [0, 0], Draw],
  ];
  for (const [own, other, duels, left, result] of cases) {
    const sides = [Array(own).fill(1), Array(other).fill(9)] as [number[], number[]];
    expect([unitsAfter(sides, duels).ofSides, laneResult(sides, duels)]).toEqual([left, result]);
  }
});

test("members enrol and stand on lanes until these are locked; a flare shows a lane of the others", () => {
  const world = open();
  const { demo } = world;
  goTo(world, Phase.Adjust);
  const before = ask<War>("GetGuildWarInfo", demo, world);
  expect([before.self.selfEnrolled, lanesIn(before.opponent)]).toEqual([false, [0, 0, 0]]);
  const guild = guildOf(demo, world)!;
  const { devotes, posts } = guild;
  guild.devotes = 0;
  expect(ask("Enroll", demo, world)).toBe(ErrorCode.NotReached);
  guild.devotes = devotes;
  const enrolled = ask<War>("Enroll", demo, world);
  const own = enrolled.self.routes.findIndex(({ entities }) => entities.some(({ baseInfo }) => baseInfo.playerId === demo.playerId));
  const next = (own + 1) % LANES.length;
  const moved = ask<War>("ChangeRoute", demo, world, { playerId: demo.playerId, index: next + 1 });
  expect(lanesIn(moved.self)[next]! - lanesIn(enrolled.self)[next]!).toBe(1);
  expect(ask("ChangeRoute", demo, world, { playerId: demo.playerId, index: 4 })).toBe(ErrorCode.BadRequest);
  const plain = Object.entries(posts).find(([, post]) => post === Post.EGuildPositionTypeOridinary)![0];
  const wrong = { playerId: demo.playerId, index: own + 1 };
  expect(ask("ChangeRoute", world.findPlayer(Number(plain)), world, wrong)).toBe(ErrorCode.NoRight);
  ask("ZhaoMing", demo, world, { index: 2 });
  expect(ask("ZhaoMing", demo, world, { index: 3 })).toBe(ErrorCode.Limit);
  const [first, lit, last] = lanesIn(ask<War>("GetGuildWarInfo", demo, world).opponent);
  expect([first, lit! > 0, last]).toEqual([0, true, 0]);
  goTo(world, Phase.LockTeam);
  expect(ask("ChangePosition", demo, world, { playerId: demo.playerId })).toBe(ErrorCode.NotReached);
});

test("nobody waits for a round's fights: they begin once the teams are locked", () => {
  const world = open();
  goTo(world, Phase.LockTeam);
  for (const _step of backgroundSteps(world));
  const { matches, round } = war(world);
  expect(matches[round]!.length).toBeGreaterThan(3);
});

test("a battle is over before its phase, pays who has enrolled, and counts on the boards until the season ends", () => {
  const world = open();
  const { demo } = world;
  const guild = guildOf(demo, world)!;
  goTo(world, Phase.Adjust);
  ask("Enroll", demo, world);
  goTo(world, Phase.Battle);
  const { endDt } = phaseAt(world.now);
  const match = matchOf(matchesOf(warNow(world), world), guild.id)!;
  // Who looks at the others' matches finds what has decided them.
  for (const { sides, duels } of matchesOf(warNow(world), world).flatMap(({ lanes }) => lanes)) {
    expect(duels.length > 0).toBe(sides.every((ids) => ids.length > 0));
  }
  const times = match.lanes.map(({ duels }) => duels.map(({ battleDt }) => battleDt));
  expect(times.flat().length).toBeGreaterThan(3);
  for (const lane of times) expect(lane).toEqual([...lane].sort((a, b) => a - b));
  expect(Math.max(...times.flat())).toBeLessThanOrEqual(endDt - 10);
  goTo(world, Phase.Account);
  const keys = {
    [Result.EBattleResultWin]: Letter.EMailTypeGuildWarWin, [Result.EBattleResultLose]: Letter.EMailTypeGuildWarLose,
    [Result.EBattleResultDraw]: Letter.EMailTypeGuildWarDraw,
  };
  // Both sides find themselves on the left.
  for (const id of match.guilds) {
    const { posts } = allGuilds(world).find((one) => one.id === id)!;
    const member = world.findPlayer(Number(Object.keys(posts)[0]));
    const { rounds } = ask<{ rounds: { battles: { leftGuildId: number }[] }[] }>("GetBattleList", member, world);
    expect(rounds.at(-1)!.battles.map(({ leftGuildId }) => leftGuildId)).toContain(id);
  }
  const { result } = outcomeFor(match, guild.id);
  const letters = mailbox(demo).mails.filter(({ key }) => key === keys[result]);
  expect(letters.map(({ attachs }) => (JSON.parse(attachs) as unknown[]).length > 1)).toEqual([true]);
  const ranks = [...ranksFor(demo, world, RankType.RankingTypeGuildWarScore).ranks!];
  expect(ranks.length).toBeGreaterThan(2);
  // A round that nobody has seen counts as well, and the next season begins anew.
  const { season } = warNow(world);
  world.skipTime(ROUND_SECONDS * ROUNDS);
  const state = warNow(world);
  expect(state.season).toBe(season + 1);
  expect(zoneOf(state, guild.id)).toBeGreaterThan(0);
});

test("the letter of a war has more for each lane that the guild has broken", () => {
  const world = open();
  const { demo } = world;
  const { id } = guildOf(demo, world)!;
  goTo(world, Phase.Adjust);
  ask("Enroll", demo, world);
  goTo(world, Phase.Battle);
  const { guilds, lanes } = matchOf(matchesOf(warNow(world), world), id)!;
  const [won, lost] = [Result.EBattleResultWin, Result.EBattleResultLose];
  lanes.forEach((lane, i) => (lane.result = (i < 2) === (guilds[0] === id) ? won : lost));
  const { [id]: before = 0 } = war(world).points;
  goTo(world, Phase.Account);
  const letter = mailbox(demo).mails.find(({ key }) => key === Number(Letter.EMailTypeGuildWarWin))!;
  expect(war(world).points[id]! - before).toBe(3 + 2);
  const [, twoLanes] = constant<Triple[][]>("GuildWarBreakRewards");
  expect(JSON.parse(letter.attachs)).toEqual(mergeAmounts([...constant<Triple[]>("GuildWarWinRewards"), ...twoLanes!]));
});

test("four wars a day pay", () => {
  const world = open();
  const { demo } = world;
  const letters = [Letter.EMailTypeGuildWarWin, Letter.EMailTypeGuildWarLose, Letter.EMailTypeGuildWarDraw];
  const paid = (): number => mailbox(demo).mails.filter(({ key }) => letters.includes(key)).length;
  const fight = (times: number): void => {
    for (let i = 0; i < times; i++) {
      goTo(world, Phase.Adjust);
      ask("Enroll", demo, world);
      goTo(world, Phase.Account);
    }
  };
  fight(6);
  expect(paid()).toBe(4);
  world.skipTime(DAY);
  fight(1);
  expect(paid()).toBe(5);
});

test("a guild that is gone leaves its place free", () => {
  const world = open();
  goTo(world, Phase.Adjust);
  const [gone] = allGuilds(world);
  warNow(world);
  delete (world.shared.Guild as { all: Record<number, unknown> }).all[gone!.id];
  world.skipTime(ROUND_SECONDS);
  goTo(world, Phase.Account);
  expect(zoneOf(war(world), gone!.id)).toBe(0);
});

test("who comes first in a season has a cloth and a sign for a day, and flies them no longer", () => {
  const world = open();
  const holders = (isSign: boolean) => allGuilds(world).filter(({ won = [] }) => won.some(({ isAvatar }) => isAvatar === isSign));
  const goToEnd = (): number => world.skipTime(spanOf((warNow(world).season + 1) * ROUNDS - 1, Phase.Battle).endDt - world.now + 1);
  goToEnd();
  expect(holders(false).length).toBeGreaterThan(1);
  expect(holders(true).length).toBeGreaterThan(0);
  for (const guild of allGuilds(world)) guild.icon = "guild/banner_white";
  world.skipTime(DAY + HOUR);
  const lost = () => allGuilds(world).filter(({ won, icon }) => won && !won.length && icon === "guild/banner_white");
  expect([holders(false), holders(true), lost()]).toEqual([[], [], []]);
  goToEnd();
  for (const guild of holders(false)) expect(guild.won!.every(({ expiredDt = 0 }) => expiredDt > world.now)).toBe(true);
  expect(lost()).toEqual([]);
});
