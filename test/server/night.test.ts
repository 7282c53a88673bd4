import { cpSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { CommonModule } from "@/module/common/CommonModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { activeDish } from "@/module/hangup/torch/dishes";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { redeemRewardP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { HOUR } from "@/rules/serverZone";
import { type GameServer, startServer } from "../../server";
import { hangUp } from "../../server/modes/hangUp";
import { changeHoldings, type Player } from "../../server/Player";
import { settle } from "../../server/settle";
import { Caller } from "../support/Caller";
import { startClient, until } from "../support/client";
import { outcome, reconnected } from "../support/game";
import { enterGame } from "../support/screens";

const STAGE = 20;
const FISH = 105;
const SAUSAGE = 30000201;

let folder: string;
let server: GameServer;
const player = (): Player => server.world.realPlayers.find((one) => one !== server.world.demo)!;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), "night-"));
  server = await startServer({ folder: join(folder, "evening") });
});
afterEach(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

/** The player has a good team, and plays for a minute. */
function grow(): void {
  server.world.skipTime(60);
  changeHoldings(player(), server.world.demo.holdings);
  Object.assign(hangUp(player()), { sectionId: STAGE, record: STAGE - 1, round: 1 });
}

const ask = () => outcome(FriendProxy.Ins.GetFriendListRequest());
const feed = () => outcome(HangUpSystemProxy.Ins.UseTurretRequest({ code: 1, num: 1 }));

async function play(): Promise<void> {
  startClient(server);
  await enterGame(until);
  await until(() => HangUpModule.Ins.battleData.uuid);
  grow();
  await ask();
  // The new team fights at once.
  await until(() => !SocketMgr.Ins.pendingRequests.length);
}

/** The next thing that anybody hears of is the morning. */
function sleep(): void {
  const { now } = Date;
  vi.spyOn(Date, "now").mockImplementation(() => now() + 9 * HOUR * 1000);
}

/** The levels that the night has brought may be told first. */
const readReport = (): Promise<void> =>
  until(() => (UIMgr.Ins.close("PlayerLevelUpPanel"), UIMgr.Ins.isOpenAndShowed("HangupBattleOfflineRewardView")));

/** The server is gone at once, without a goodbye to anybody. */
async function kill(): Promise<void> {
  server.world.saveNow();
  cpSync(join(folder, "evening"), join(folder, "morning"), { recursive: true });
  await server.close();
}

test("a night with the lid closed is an absence: the first tap is answered, and then the team reports", async () => {
  await play();
  const { loginCount } = SocketMgr.Ins;
  sleep();
  expect(await ask()).toBe(Outcome.Reply);
  await readReport();
  expect([hangUp(player()).record > STAGE, SocketMgr.Ins.loginCount]).toEqual([true, loginCount + 1]);
});

test("a night with the terminal closed is an absence, too", async () => {
  await play();
  await kill();
  sleep();
  server = await startServer({ folder: join(folder, "morning"), port: Number(new URL(server.url).port) });
  await reconnected();
  await readReport();
  expect(hangUp(player()).record).toBeGreaterThan(STAGE);
});

test.each([
  ["any tap", ask, 1],
  ["another such dish", feed, 2],
])("a dish that burned as the lid was closed has its minutes in the morning, which begins with %s", async (_what, begin, dishes) => {
  await play();
  changeHoldings(player(), { items: { [SAUSAGE]: 2 } });
  expect(await feed()).toBe(Outcome.Reply);
  const { loginCount } = SocketMgr.Ins;
  sleep();
  await begin();
  await until(() => SocketMgr.Ins.loginCount > loginCount);
  expect(activeDish(BattleType.EBattleTypeHangUpSystem).endDt - server.world.now).toBeGreaterThan((30 * dishes - 1) * 60);
});

test("a tab that has been silent overnight takes nothing from the one that opens in the morning", async () => {
  const enter = () => new Caller(server.url, "rex").logIn();
  const report = (tab: Caller) => tab.ask("HangUpSystem", "DealOfflineHangUp");
  const first = await enter();
  grow();
  expect(await report(first)).not.toHaveProperty("sectionId");
  sleep();
  const second = await enter();
  expect(server.world.isOnline(player())).toBe(true);
  expect((await report(second))!.sectionId).toBeGreaterThan(0);
});

test("a link that breaks once more before the team has reported takes nothing of the night", async () => {
  const evening = await new Caller(server.url, "rex").logIn();
  grow();
  await evening.ask("HangUpSystem", "DealOfflineHangUp");
  sleep();
  await new Caller(server.url, "rex").logIn();
  for (const session of server.sessions) session.leave();
  const morning = await new Caller(server.url, "rex").logIn();
  const report = () => morning.ask("HangUpSystem", "DealOfflineHangUp");
  expect((await report())!.sectionId).toBeGreaterThan(0);
  expect(await report()).not.toHaveProperty("sectionId");
});

test("what is won while the link is away is told once, though the server ends before the player is back", async () => {
  await play();
  const logins = vi.spyOn(CommonModule.prototype, "onLoginData");
  const told = (): boolean[][] =>
    logins.mock.calls.map(([{ missedReward }]) => Array.from(missedReward?.fishes ?? [], ({ attr }) => [...attr!].length > 0));
  const win = (): void => {
    const { clientReward } = settle(player(), [], [[Entity.EEntityTypeFish, FISH, 1]]);
    server.world.push(player(), redeemRewardP_PlayerInfo_S2C, { clientReward });
  };
  server.world.faults.cut = { after: 0, times: Infinity };
  for (const session of server.sessions) session.leave();
  win();
  await kill();
  server = await startServer({ folder: join(folder, "morning"), port: Number(new URL(server.url).port) });
  win();
  await reconnected();
  await until(() => told().length);
  await ask();
  for (const session of server.sessions) session.close();
  await until(() => told().length > 1);
  expect(told()).toEqual([[true, true], []]);
});
