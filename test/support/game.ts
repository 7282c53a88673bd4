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
import type { Asked, Outcome } from "@/extension/socket/Asked";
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
import { hit, isLoading } from "./walk";

interface Game {
  readonly server: GameServer;
  /** What the server holds of the demo account. */
  readonly demo: Player;
  /** What the player has been told since the test began. */
  readonly notices: readonly unknown[];
  /** Time goes by on both sides, once no answer can tell of the time before. */
  pass(seconds: number): Promise<void>;
}

/** What the demo account has spent today: tickets, tokens, and wood for a frame. */
const SPENT: Triple[] = [[3, 30000102, 12], [3, 33000001, 25], [3, 30000180, 1]];

/** Tests find it as it was before. */
function undoDay({ demo, now }: World): void {
  demo.offlineDt = now;
  settle(demo, [], SPENT);
  for (const family of ["Activity", "FishingOrders", "TouchGoldHand"]) delete demo.records[family];
}

/** The team fights on at home, but wins nothing there: what the player holds changes by what a test does alone. */
function winNothing(): void {
  const { prototype } = HangUpSystemProxy;
  const { DealBattleResultRequest: report } = prototype;
  vi.spyOn(prototype, "DealBattleResultRequest").mockImplementation(function (this: HangUpSystemProxy, message, args) {
    return report.call(this, { ...message, result: Result.EBattleResultLose }, args);
  });
}

/** What a test has brought is there until it has been seen. */
function keepRewards(): void {
  vi.spyOn(CommonRewardView.prototype as unknown as { isSoonSeen: boolean }, "isSoonSeen", "get").mockReturnValue(false);
}

/**
 * For each test a server of its own, and a player in the game: of an account, or a new one. `prepare` has the server first.
 * It's the next such weekday there, Monday 1, or today.
 */
export function startGame(
  account?: string, ready: () => unknown = () => true, prepare?: (server: GameServer) => void, weekday?: number,
): Game {
  const notices: unknown[] = [];
  let server: GameServer;
  beforeEach(async () => {
    server = await startServer({ weekday });
    undoDay(server.world);
    prepare?.(server);
    winNothing();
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
    async pass(seconds) {
      await answered();
      // So has what was said over a link that the client has left.
      await until(() => SocketMgr.Ins.isConnecting || !server.sessions.size);
      server.world.skip(seconds);
      TimerManager.Ins.shift(seconds);
    },
    get server() {
      return server;
    },
    get demo() {
      return server.world.accounts.demo!.players[1]!;
    },
  };
}

/** Nothing that was asked is under way. */
export const answered = (): Promise<void> => until(() => !SocketMgr.Ins.underWay.length);

/** What the server says stays on its way until it's let through. */
export function holdAnswers(): () => void {
  const { Ins } = SocketMgr;
  const held: Parameters<SocketMgr["parserS2C"]>[] = [];
  const holding = vi.spyOn(Ins, "parserS2C").mockImplementation((...frame) => void held.push(frame));
  return () => {
    holding.mockRestore();
    for (const frame of held) Ins.parserS2C(...frame);
  };
}

/** Time goes by as a developer has it, after which the client asks anew; no answer tells of the time before. */
export async function forward(seconds: number): Promise<void> {
  await answered();
  const time = TimerManager.Ins.getServerTime() + seconds;
  GMCustomCommand.serverCrossDay!([String(seconds / HOUR)]);
  await until(() => TimerManager.Ins.getServerTime() >= time);
}

/** How a request ends. */
export const outcome = (asked: Asked): Promise<Outcome> => new Promise((done) => void asked.ended(done));

export const diamonds = (): number => WalletModule.Ins.getCurrency(1);

/** The client doesn't log in again by itself, however long an answer takes. */
export const stayAway = (): unknown => vi.spyOn(AgentMgr.Ins, "connectLoginServer").mockReturnValue();

/** Client and server agree on what the player holds, once the client has heard what follows an answer. */
export async function expectSame(player: Player): Promise<void> {
  await until(() => isDeepStrictEqual(...bothHoldings(player))).catch(() => {});
  const [client, server] = bothHoldings(player);
  expect(client).toEqual(server);
}

/** As some servers answer what players do in activities: only the data that follow tell of it, or that have come ahead. */
export function answerBriefly(isLast = false): void {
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

/** Whether an activity has a red dot. */
export const isNoticed = (code: number): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.makeActivityType(code));

/** Closes what shows a reward, as soon as it's there. */
export async function closeReward(): Promise<void> {
  await onScreen("CommonRewardView");
  UIMgr.Ins.close("CommonRewardView", true);
}

/** Has a button act, whatever lies over it. */
export const click = (button: Node | Component | null | undefined): void =>
  button!.getComponent(GameButton)!.dispatchEvent(BtnEventType.OnTouchTap);

/** The same for a button of an open screen. */
export const press = (screen: string, button: string): void => click(UIMgr.Ins.getView(screen)!.getElm(button));

/** As soon as the screen is there. */
export async function pressOn(screen: string, button: string): Promise<void> {
  await onScreen(screen);
  press(screen, button);
}

/** Frames without a load or an answer under way, after which a screen has come to rest. */
const REST = 15;

/** They may come at any time: a new level, as the team fights on, a rest if nobody taps, and what an absence has brought. */
const MEANWHILE = ["PlayerLevelUpPanel", "PowerSaveDescView", "HangupBattleOfflineRewardView"];
const closeMeanwhile = (): void => MEANWHILE.forEach((view) => UIMgr.Ins.close(view));

/** Taps as a player does, one after the other, what has a name or shows a text: each once a finger reaches it. */
export async function touch(...names: string[]): Promise<void> {
  for (const name of names) {
    await until(() => hit(name) || closeMeanwhile()).catch(() => {
      throw new Error(`no finger reaches ${name} over ${UIMgr.Ins.shownNames.join(" ")}`);
    });
    await rest();
  }
}

/** Waits until what was opened or tapped shows all it has to. */
export async function rest(): Promise<void> {
  let quiet = 0;
  await until(() => (quiet = isLoading() || SocketMgr.Ins.underWay.length ? 0 : quiet + 1) === REST);
}

/** Frames between two pulls, and pulls in one direction. */
const [SETTLES, PULLS] = [75, 4];

/** The same for the card of a game mode, whose place among the others depends on the day: pulls them up and down until it's in view. */
export async function touchCard(name: string): Promise<void> {
  let frame = 0;
  await until(() => {
    const pull = frame++ / SETTLES;
    // A tap on what still moves only stops it.
    if (!Number.isInteger(pull)) return false;
    if (hit(name)) return true;
    closeMeanwhile();
    drag({ x: 0, y: 0 }, 0, Math.floor(pull / PULLS) % 2 ? -250 : 250);
    return false;
  });
  await rest();
}

/** The server is there again: the player goes on, by a tap if the client has given up meanwhile. */
export const reconnected = (): Promise<void> =>
  until(() => {
    const view = UIMgr.Ins.getView<NetRecontentView>("NetRecontentView");
    if (view?.isInit && view.ui.dialogNode.active) click(view.ui.btn_confirm);
    return !view && SocketMgr.Ins.isConnecting;
  });

/** Leaves the game and comes back as the same player, after something has happened `meanwhile`. */
export async function comeBack(ready: () => unknown, meanwhile?: () => Promise<void>): Promise<void> {
  agentPorts.restart();
  await until(() => UIMgr.Ins.isOpen("LoginView"));
  await meanwhile?.();
  await enterGame(until);
  await until(ready);
}
