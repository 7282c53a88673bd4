import { isDeepStrictEqual } from "node:util";
import { afterEach, beforeEach, expect, vi } from "vitest";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import type { Triple } from "@/config/table";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import type { SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ActivityModule, type Operation } from "@/module/activity/ActivityModule";
import { CommonRewardView } from "@/module/common/CommonRewardView";
import { GMCustomCommand } from "@/module/gm/command";
import type { NetRecontentView } from "@/module/net/NetRecontentView";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { HOUR } from "@/rules/serverZone";
import { type GameServer, startServer } from "../../server";
import type { Player } from "../../server/Player";
import { settle } from "../../server/settle";
import type { World } from "../../server/World";
import { onScreen, startClient, until } from "./client";
import { bothHoldings } from "./holdings";
import { enterGame } from "./screens";
import { drag } from "./scene";
import { isLoading, tryTap } from "./walk";

interface Game {
  readonly server: GameServer;
  /** The server's record of the demo account. */
  readonly demo: Player;
  /** Messages shown to the player since the test began. */
  readonly notices: readonly unknown[];
  /** Advances the time of client and server, after all pending replies. */
  passTime(seconds: number): Promise<void>;
}

/** Things that the demo account has spent today: tickets, tokens, and wood for a frame. */
const SPENT: Triple[] = [[3, 30000102, 12], [3, 33000001, 25], [3, 30000180, 1]];

/** Resets what the demo account has done today. */
function resetDay({ demo, now }: World): void {
  demo.offlineDt = now;
  settle(demo, [], SPENT);
  for (const family of ["Activity", "FishingOrders", "TouchGoldHand"]) delete demo.records[family];
}

/** Makes the idle battles be lost, so that only the test itself changes what the player holds. */
function loseIdleBattles(): void {
  const { prototype } = HangUpSystemProxy;
  const { DealBattleResultRequest: report } = prototype;
  vi.spyOn(prototype, "DealBattleResultRequest").mockImplementation(function (this: HangUpSystemProxy, message, args) {
    return report.call(this, { ...message, result: Result.EBattleResultLose }, args);
  });
}

/** Keeps reward pop-ups open until the test has seen them. */
function keepRewards(): void {
  vi.spyOn(CommonRewardView.prototype as unknown as { closesByItself: boolean }, "closesByItself", "get").mockReturnValue(false);
}

/**
 * Starts a server and a logged-in client for each test, with an account or as a new player. `prepare` runs before the login. The server's
 * date is the next `weekday`, from 1 for Monday; today by default.
 */
export function startGame(
  account?: string, ready: () => unknown = () => true, prepare?: (server: GameServer) => void, weekday?: number,
): Game {
  const notices: unknown[] = [];
  let server: GameServer;
  beforeEach(async () => {
    server = await startServer({ weekday });
    resetDay(server.world);
    prepare?.(server);
    loseIdleBattles();
    keepRewards();
    startClient(server, account);
    const { show } = PopMgr.Ins;
    PopMgr.Ins.show = (text) => void (notices.push(text), show.call(PopMgr.Ins, text));
    await enterGame(until);
    await until(ready);
    notices.length = 0;
  });
  afterEach(() => server.close());
  return {
    notices,
    async passTime(seconds) {
      await answered();
      // The server may still be working on requests from a connection that the client has closed.
      await until(() => SocketMgr.Ins.isConnecting || !server.sessions.size);
      server.world.skipTime(seconds);
      TimerManager.Ins.shift(seconds);
    },
    get server() {
      return server;
    },
    get demo() {
      return server.world.demo;
    },
  };
}

/** Waits until no request is pending. */
export const answered = (): Promise<void> => until(() => !SocketMgr.Ins.pendingRequests.length);

/** Holds back the server's messages. Returns a function that delivers them. */
export function holdAnswers(): () => void {
  const { Ins } = SocketMgr;
  const held: Parameters<SocketMgr["parserS2C"]>[] = [];
  const holding = vi.spyOn(Ins, "parserS2C").mockImplementation((...frame) => void held.push(frame));
  return () => {
    holding.mockRestore();
    for (const frame of held) Ins.parserS2C(...frame);
  };
}

/** Advances the time by the developers' command, after which the client reloads its data. Waits for pending replies first. */
export async function skipTime(seconds: number): Promise<void> {
  await answered();
  const time = TimerManager.Ins.getServerTime() + seconds;
  GMCustomCommand.serverCrossDay!([String(seconds / HOUR)]);
  await until(() => TimerManager.Ins.getServerTime() >= time);
}

/** Returns how a request ends. */
export const outcome = (asked: SentRequest): Promise<Outcome> => new Promise((done) => void asked.whenEnded(done));

export const diamonds = (): number => WalletModule.Ins.getCurrency(1);

/** Stops the client from logging in again by itself. */
export const blockLogin = (): unknown => vi.spyOn(AgentMgr.Ins, "connectLoginServer").mockReturnValue();

/** Expects client and server to agree on what the player holds, after a wait for late messages. */
export async function expectSameHoldings(player: Player): Promise<void> {
  await until(() => isDeepStrictEqual(...bothHoldings(player))).catch(() => {});
  const [client, server] = bothHoldings(player);
  expect(client).toEqual(server);
}

/** Simulates servers whose replies to activity requests have no `info`. The new data follows the reply, or with `isLast` precedes it. */
export function omitInfo(isLast = false): void {
  const { Ins } = ActivityModule;
  const { onOperated, setData } = Ins;
  vi.spyOn(Ins, "onOperated").mockImplementation((reply, args) => {
    if (isLast) setData.call(Ins, (args[0] as Operation).code, JSON.parse(reply.info!));
    onOperated.call(Ins, Object.assign(reply, { info: "" }), args);
  });
  if (!isLast) return;
  vi.spyOn(Ins, "setData").mockImplementation((code, data) => {
    if (!isDeepStrictEqual(data, Ins.getData(code))) setData.call(Ins, code, data);
  });
}

/** Whether a red dot shows, once all have been checked. */
export function isDotLit(key: number): boolean {
  NoticeMgr.Ins.checkSoon();
  NoticeMgr.Ins.onUpdate(1);
  return NoticeMgr.Ins.isNoticeShow(key);
}
/** Whether an activity has a red dot. */
export const hasRedDot = (code: number): boolean => isDotLit(NoticeType.makeActivityType(code));

/** Waits for the reward pop-up and closes it. */
export async function closeReward(): Promise<void> {
  await onScreen("CommonRewardView");
  UIMgr.Ins.close("CommonRewardView", true);
}

/** Triggers a button without a finger, even if something covers it. */
export const trigger = (button: Node | Component | null | undefined): void =>
  button!.getComponent(GameButton)!.dispatchEvent(BtnEventType.OnTouchTap);

/** Triggers a button of an open screen, by its name. */
export const triggerOn = (screen: string, button: string): void => trigger(UIMgr.Ins.getView(screen)!.getElm(button));

/** Triggers a button by its name, as soon as its screen is visible. */
export async function waitAndTrigger(screen: string, button: string): Promise<void> {
  await onScreen(screen);
  triggerOn(screen, button);
}

/** Frames after which a state counts as lasting. */
const REST = 15;

/** Screens that can open at any time: on a new level, without any taps, and after an absence. */
const MEANWHILE = ["PlayerLevelUpPanel", "PowerSaveDescView", "HangupBattleOfflineRewardView"];
const closeMeanwhile = (): void => MEANWHILE.forEach((view) => UIMgr.Ins.close(view));

/** Taps nodes in order, by name or text. Waits for each until a finger reaches it. */
export async function waitAndTap(...names: string[]): Promise<void> {
  for (const name of names) {
    await until(() => tryTap(name) || closeMeanwhile()).catch(() => {
      throw new Error(`no finger reaches ${name} over ${UIMgr.Ins.shownNames.join(" ")}`);
    });
    await settled();
  }
}

/** Waits until a condition has held for some frames. */
async function untilLasting(holds: () => boolean): Promise<void> {
  let frames = 0;
  await until(() => (frames = holds() ? frames + 1 : 0) === REST);
}

/** Waits until the screen has settled. */
export const settled = (): Promise<void> => untilLasting(() => !isLoading() && !SocketMgr.Ins.pendingRequests.length);

/** Frames between two drags, and drags in one direction. */
const [SETTLES, PULLS] = [75, 4];

/** Taps the card of a game mode. Its place in the list depends on the day, so the list is dragged until it's visible. */
export async function scrollAndTapCard(name: string): Promise<void> {
  let frame = 0;
  await until(() => {
    const pull = frame++ / SETTLES;
    // A tap on a moving list only stops it.
    if (!Number.isInteger(pull)) return false;
    if (tryTap(name)) return true;
    closeMeanwhile();
    drag({ x: 0, y: 0 }, 0, Math.floor(pull / PULLS) % 2 ? -250 : 250);
    return false;
  });
  await settled();
}

/** Waits until the client is connected again, and confirms its dialog if it has given up. It may not have noticed the break yet. */
export const reconnected = (): Promise<void> =>
  untilLasting(() => {
    const view = UIMgr.Ins.getView<NetRecontentView>("NetRecontentView");
    if (view?.isInit && view.ui.dialogNode.active) trigger(view.ui.btn_confirm);
    return !view && SocketMgr.Ins.isConnecting;
  });

/** Restarts the client and logs in as the same player. `meanwhile` runs in between. */
export async function logInAgain(ready: () => unknown, meanwhile?: () => Promise<void>): Promise<void> {
  agentPorts.restart();
  await until(() => UIMgr.Ins.isOpen("LoginView"));
  await meanwhile?.();
  await enterGame(until);
  await until(ready);
}
