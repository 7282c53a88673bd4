import { afterEach, beforeEach, expect, test } from "vitest";
import { HangUpLO } from "@/config/hangup";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { Outcome } from "@/extension/socket/SentRequest";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { IDLE_OFFER } from "@/rules/idleAds";
import { type GameServer, startServer } from "../../server";
import type { Refusal } from "../../server/errors";
import family from "../../server/families/hangUpSystem";
import { powerOf } from "../../server/hero/heroes";
import { hangUp as hangUpOf } from "../../server/modes/hangUp";
import { idleLoop } from "../../server/modes/idleLoop";
import { payments } from "../../server/payment/payments";
import { changeHoldings, type Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { startClient, until } from "../support/client";
import { closeReward, expectSameHoldings, logInAgain } from "../support/game";
import { enterGame } from "../support/screens";

let server: GameServer;
let player: Player;
const hangUp = (): HangUpModule => HangUpModule.Ins;

beforeEach(async () => {
  server = await startServer();
  startClient(server);
  await enterGame(until);
  player = server.world.players.find((one) => one !== server.world.demo)!;
  await until(() => hangUp().battleData.uuid);
});
afterEach(() => server.close());

const SAUSAGE = 30000201;
/** Seconds that a round lasts at least. */
const ROUND = 2;
const report = (result: Result, battleUuid?: string) => HangUpSystemProxy.Ins.DealBattleResultRequest({ result, battleUuid });

test("round follows round, a section pays when it's passed, and only the battle under way can be won, once", async () => {
  const { uuid } = hangUp().battleData;
  const notices: unknown[] = [];
  PopMgr.Ins.show = (text) => void notices.push(text);
  const refused: unknown[] = [];
  const reportOld = (battleUuid: string) =>
    report(Result.EBattleResultWin, battleUuid).whenEnded((outcome) => outcome === Outcome.Refused && refused.push(battleUuid));
  reportOld("mine");
  server.world.skipTime(ROUND);
  report(Result.EBattleResultWin, uuid);
  await until(() => hangUp().challengeInfo?.round === 2 && hangUp().battleData.uuid !== uuid);
  reportOld(uuid);
  const drawn = hangUp().battleData.uuid;
  report(Result.EBattleResultDraw);
  await until(() => refused.length === 2);
  // After a restart of the server the page still reports what it fought before: no fault of the player's.
  expect(notices).toEqual([]);
  expect(hangUp().challengeInfo).toMatchObject({ sectionId: 1, round: 2 });
  expect(player.holdings.money[2]).toBe(400);
  await until(() => !["", drawn].includes(hangUp().battleData.uuid));
  server.world.skipTime(ROUND);
  report(Result.EBattleResultWin, hangUp().battleData.uuid);
  await until(() => hangUp().sectionId === 2);
  // It brings the first hero, who is shown.
  await closeReward();
  expect(hangUp().challengeInfo).toMatchObject({ round: 1, record: 1 });
  const [, gold] = HangUpLO.get(1)!.passRewards.triples[0]!;
  expect(player.holdings.money[gold]).toBe(800);
  await expectSameHoldings(player);
});

test("a dish that burned as the game was left goes on when it's entered again, with the time that was left", async () => {
  const state = hangUpOf(player);
  state.turret = { code: 1, endDt: server.world.now + 600 };
  HangUpSystemProxy.Ins.RequestStopTurretRequest();
  await until(() => state.turret?.left);
  server.world.skipTime(3600);
  await logInAgain(() => hangUp().challengeInfo);
  const { endDt = 0 } = hangUp().challengeInfo!.turretList!;
  expect(Math.abs(endDt - server.world.now - 600)).toBeLessThan(10);
});

test("time earns what the last section passed pays an hour, up to the limit, which friends and an offer raise", async () => {
  Object.assign(player.records.HangUpSystem!, { record: 10, sectionId: 11 });
  Object.assign(player.records.HangUpSystem!, { collectedDt: server.world.now - 20 * 3600 });
  HangUpSystemProxy.Ins.GetHangUpRewardsRequest();
  await until(() => player.holdings.money[2]);
  const hourly = HangUpLO.get(10)!.hangUpReward!.get(0)!.get(2)!;
  expect(player.holdings.money[2]).toBe(8 * hourly);

  const { world } = server;
  const hours = (): number => {
    Object.assign(hangUpOf(player), { record: 10, collectedDt: world.now - 20 * 3600 });
    const before = player.holdings.money[2]!;
    family.handlers.GetHangUpRewards!({}, { player, world } as Session);
    return (player.holdings.money[2]! - before) / hourly;
  };
  hangUpOf(player).friends = world.residentsOf(1).slice(0, 2).map(({ playerId }) => playerId);
  payments(player, world.now).bought[IDLE_OFFER.goods] = 1;
  expect(hours()).toBe(8 + 1 + 2);
  // Friends help for a day.
  world.skipTime();
  expect(hours()).toBe(8 + 2);
});

test("a dish strengthens the team as long as it lasts, an activated face for good", () => {
  const { world } = server;
  const { demo } = world;
  const state = hangUpOf(demo);
  const endDt = world.now + 60;
  Object.assign(state, { turret: { code: 1, endDt }, activatedEmoji: [] });
  const { battleOf } = idleLoop(BattleType.EBattleTypeHangUpSystem, { progressOf: hangUpOf });
  const life = (): number => [...[...battleOf(demo, world).teams!][0]!.entities!][0]!.lifeMax!;
  const fed = life();
  changeHoldings(demo, { items: { [SAUSAGE]: 2 } });
  const feed = () => family.handlers.UseTurret!({ code: 1 }, { player: demo, world } as Session);
  expect([feed(), feed()]).toMatchObject([1800, 3600].map((more) => ({ turret: { endDt: endDt + more } })));
  world.skipTime(3660);
  expect(fed / life()).toBeCloseTo(1.1, 3);
  const before = powerOf(demo);
  state.activatedEmoji = [2, 1];
  expect(powerOf(demo) - before).toBeCloseTo(5 * (10 + 0.21 * 80), -1);
});

test("a link helps by four friends, each once, however many open it", () => {
  const { world } = server;
  const { playerId } = player;
  const open = (friend: Player): unknown => family.handlers.ClickWeChatHangUpLink!({ playerId }, { player: friend, world } as Session);
  const friends = world.residentsOf(1).slice(0, 5);
  const codes = [...friends.slice(0, 1), ...friends].map((friend) => {
    try {
      return open(friend);
    } catch (error) {
      return (error as Refusal).code;
    }
  });
  expect(codes).toEqual([undefined, 1083001, undefined, undefined, undefined, 1083002]);
  expect(hangUpOf(player).friends).toEqual(friends.slice(0, 4).map((friend) => friend.playerId));
});
