import { beforeEach, expect, test, vi } from "vitest";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { fetchTexture } from "@/engine/assets";
import { onNextConnection } from "@/extension/socket/nextLink";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { GuideModule } from "@/module/guide/GuideModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import type { IdleLoop } from "@/module/hangup/IdleLoop";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PlayerModuleEventType } from "@/module/player/PlayerModuleEventType";
import { TournamentModule } from "@/module/Tournament/TournamentModule";
import { ModuleIds } from "@/proxy/ModuleIds";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { HangUpCompetitionProxy } from "@/proxy/proxy/HangUpCompetitionProxy";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { hangUp, type Progress } from "../../server/modes/hangUp";
import { raceOf } from "../../server/modes/race";
import { onScreen, until } from "../support/client";
import { logInAgain, outcome, reconnected, startGame } from "../support/game";
import { NOWHERE, tap } from "../support/scene";

/** Their chapters have pictures. */
const [BOSS, NEXT] = [20, 40];
/** Seconds of his fight. */
const FIGHT = 5;
const FRIDAY = 5;

const game = startGame("demo", () => HangUpModule.Ins.battleData.uuid && TournamentModule.Ins.battleData.uuid, undefined, FRIDAY);

interface Mode {
  loop: IdleLoop;
  progress: Progress;
  ask: () => Promise<unknown>;
}

const modes: Record<string, () => Mode> = {
  "idle stages": () => ({
    loop: HangUpModule.Ins, progress: hangUp(game.demo), ask: () => outcome(HangUpSystemProxy.Ins.GetHangUpSystemInfoRequest()),
  }),
  race: () => ({
    loop: TournamentModule.Ins,
    progress: raceOf(game.demo, game.server.world),
    ask: () => outcome(HangUpCompetitionProxy.Ins.GetHangUpCompetitionInfoRequest()),
  }),
};

/** `startGame` has victories reported as defeats; here they count. */
beforeEach(() => void vi.mocked(HangUpSystemProxy.prototype.DealBattleResultRequest).mockRestore());

/** The team fights in a section, with the player watching: gives the battle. */
async function fight({ loop, progress, ask }: Mode, sectionId: number): Promise<string> {
  if (loop === TournamentModule.Ins) {
    JumpMgr.Ins.jumpTo(Feature.HangUpCompetition);
    await onScreen("TournamentView");
  }
  Object.assign(progress, { sectionId, round: 1, record: sectionId - 1 });
  // The player has been there for a while.
  game.server.world.skipTime(60);
  await ask();
  UIMgr.Ins.closeByLayerType(UILayerType.View);
  const { uuid } = loop.battleData;
  loop.reBattle();
  await until(() => loop.battleData.uuid && loop.battleData.uuid !== uuid);
  return loop.battleData.uuid;
}

/** The team has just beaten the boss. */
async function beat(mode: Mode, sectionId = BOSS): Promise<void> {
  const boss = await fight(mode, sectionId);
  game.server.world.skipTime(FIGHT);
  win(boss);
}

function end(battle: string, result: Result): void {
  BattleModule.Ins.getBattleByUUID(battle)!.result = result;
  BattleMgr.Ins.showBattleResulet(battle);
}

const win = (battle: string): void => end(battle, Result.EBattleResultWin);

/** The player reaches a level that has a window. */
function rise(): void {
  const level = (PlayerModule.Ins.playerInfo!.level = 50);
  PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.LevelUpRewardPush, { level, clientReward: {} });
}

async function loseLink(): Promise<void> {
  const { sessions, world } = game.server;
  world.faults.cut = { after: 0, times: Infinity };
  for (const session of sessions) session.close();
  // What was under way has arrived.
  await until(() => !world.isOnline(game.demo));
}

/** The fight with the boss is over, and its end comes behind the wait for a lost link. */
async function fightUnseen(mode: Mode): Promise<string> {
  const boss = await fight(mode, BOSS);
  game.server.world.skipTime(FIGHT);
  await loseLink();
  await until(() => UIMgr.Ins.isOpenAndShowed("NetRecontentView"));
  return boss;
}

/** When the link comes back, and how many seconds that takes: in 400 the team passes the boss by itself. */
const times = [["within his celebration", 0], ["after it", 0], ["much later", 400]] as const;

test.each(
  Object.keys(modes).flatMap((name) => times.map(([when, away]) => [name, when, away] as const)),
)("the link is lost as a boss of the %s falls, and comes back %s: he counts once", async (name, when, away) => {
  const mode = modes[name]!();
  const { loop, progress } = mode;
  await beat(mode);
  await onScreen("HangupSectionPassView");
  await loseLink();
  if (when !== "within his celebration") {
    UIMgr.Ins.close("HangupSectionPassView");
    await until(() => UIMgr.Ins.isOpen("HangupSectionPassEffect"));
    await until(() => !UIMgr.Ins.isOpen("HangupSectionPassEffect"));
  }
  game.server.world.skipTime(away);
  game.server.world.faults.cut = undefined;
  await reconnected();
  UIMgr.Ins.close("HangupSectionPassView");
  await until(() => loop.battleData.uuid);
  expect(progress).toMatchObject({ record: BOSS, sectionId: BOSS + 1, round: 1 });
  expect(loop.sectionId).toBe(BOSS + 1);
});

/** The fight is won, but its end is still to be shown. */
function fell(boss: string): void {
  const battle = BattleModule.Ins.getBattleByUUID(boss)!;
  battle.result = Result.EBattleResultWin;
  battle.entityLifeResult.add(1, 1);
}

function leaveForMoment(): void {
  App.Ins.notify("hide");
  App.Ins.notify("show");
}

/** Moments at which players leave the game. */
const moments: Record<string, readonly [mode: string, come: (boss: string) => unknown]> = {
  "while the boss still falls": ["idle stages", fell],
  "while a story is due": ["idle stages", (boss) => {
    vi.spyOn(GuideModule.Ins, "isStoryDue", "get").mockReturnValue(true);
    win(boss);
  }],
  "during the celebration": ["idle stages", (boss) => (win(boss), onScreen("HangupBattleResultView"))],
  "while the race's boss still falls": ["race", fell],
  "during that of the race": ["race", (boss) => (win(boss), onScreen("HangupSectionPassView"))],
};

test.each(Object.keys(moments))("who leaves the game %s has won, and sees the rest if he comes back", async (moment) => {
  const [name, come] = moments[moment]!;
  const { loop, progress } = modes[name]!();
  const boss = await fight(modes[name]!(), BOSS);
  const report = vi.spyOn(loop["requests"], "DealBattleResultRequest");
  game.server.world.skipTime(FIGHT);
  await come(boss);
  expect(report).not.toHaveBeenCalled();
  leaveForMoment();
  expect(report).toHaveBeenCalledOnce();
  await until(() => ![boss, ""].includes(loop.battleData.uuid));
  expect(progress).toMatchObject({ record: BOSS, sectionId: BOSS + 1 });
  vi.spyOn(GuideModule.Ins, "isStoryDue", "get").mockReturnValue(false);
  await until(() => UIMgr.Ins.isOpen("HangupSectionPassEffect"));
  await until(() => !UIMgr.Ins.isOpen("HangupSectionPassEffect"));
  expect(report.mock.calls.filter(([{ battleUuid }]) => battleUuid === boss)).toHaveLength(1);
});

test.each(Object.keys(modes))("a fight of the %s that is won while the client logs in again counts", async (name) => {
  const mode = modes[name]!();
  const battle = await fight(mode, BOSS - 1);
  game.server.world.skipTime(FIGHT);
  // The login server refuses all other requests before it has looked the player up.
  const { parserS2C } = SocketMgr.Ins;
  vi.spyOn(SocketMgr.Ins, "parserS2C").mockImplementation((...frame) => {
    const handle = (): void => parserS2C.apply(SocketMgr.Ins, frame);
    if (frame[2] === ModuleIds.Login) TimeMgr.Ins.callLater(1, handle);
    else handle();
  });
  onNextConnection(() => win(battle));
  SocketMgr.Ins.testClose();
  await until(() => ![battle, ""].includes(mode.loop.battleData.uuid));
  expect(mode.progress.round).toBe(2);
  expect(game.notices).not.toContain("登录已失效，请重新登录");
});

test.each([
  ["", win],
  [", also if he left as the boss fell", (boss: string) => (fell(boss), leaveForMoment())],
  [", also if he left before the boss's story", async (boss: string) => {
    const { storyBackground } = HangUpModule.Ins;
    const story = vi.spyOn(GuideModule.Ins, "isStoryDue", "get").mockReturnValue(true);
    win(boss);
    leaveForMoment();
    await until(() => ![boss, ""].includes(HangUpModule.Ins.battleData.uuid));
    expect(HangUpModule.Ins.storyBackground).toBe(storyBackground);
    story.mockReturnValue(false);
  }],
] as const)("a new level is told once the player has seen its boss, his defeat and the end of the chapter%s", async (_when, finish) => {
  const boss = await fight(modes["idle stages"]!(), BOSS);
  rise();
  const [introduction, ...others] = ["BattleBossDescView", "HangupBattleResultView", "HangupSectionPassView", "PlayerLevelUpPanel"];
  await onScreen(introduction!);
  await until(() => !UIMgr.Ins.isOpen(introduction!));
  game.server.world.skipTime(FIGHT);
  await finish(boss);
  for (const name of others) {
    await until(() => others.some((view) => UIMgr.Ins.isOpenAndShowed(view)));
    expect(others.filter((view) => UIMgr.Ins.isOpen(view))).toEqual([name]);
    UIMgr.Ins.close(name, true);
  }
});

test("a victory that gives way to a tap still comes before the end of the chapter", async () => {
  await beat(modes["idle stages"]!());
  await until(() => UIMgr.Ins.isOpen("HangupBattleResultView"));
  tap(NOWHERE);
  expect(UIMgr.Ins.willOpen("HangupBattleResultView")).toBe(true);
  await until(() => ["HangupBattleResultView", "HangupSectionPassView"].some((view) => UIMgr.Ins.isOpen(view)));
  expect(UIMgr.Ins.isOpen("HangupSectionPassView")).toBe(false);
  UIMgr.Ins.close("HangupBattleResultView", true);
  await onScreen("HangupSectionPassView");
});

test("a boss who has beaten the team no longer holds back a new level", async () => {
  const mode = modes["idle stages"]!();
  const boss = await fight(mode, BOSS);
  end(boss, Result.EBattleResultLose);
  await until(() => ![boss, ""].includes(mode.loop.battleData.uuid));
  rise();
  await onScreen("PlayerLevelUpPanel");
  expect(mode.progress.record).toBe(BOSS - 1);
});

test.each(Object.keys(modes))("a fight of the %s that the team has gone past by itself is no victory over the next boss", async (name) => {
  const mode = modes[name]!();
  const { loop, progress } = mode;
  const old = await fight(mode, BOSS - 1);
  await loseLink();
  game.server.world.skipTime(400);
  game.server.world.faults.cut = undefined;
  await reconnected();
  await until(() => loop.sectionId === BOSS && loop.battleData.uuid !== old);
  await until(() => loop.battleData.uuid);
  expect([BattleModule.Ins.getBattleByUUID(old), progress.record]).toEqual([undefined, BOSS - 1]);
  game.server.world.skipTime(FIGHT);
  await until(() => progress.record === BOSS);
});

test("a boss who falls while the link is away is celebrated once the player sees it", async () => {
  const mode = modes["idle stages"]!();
  const boss = await fightUnseen(mode);
  win(boss);
  let frames = 0;
  await until(() => ++frames > 60);
  expect(UIMgr.Ins.willOpen("HangupBattleResultView")).toBe(true);
  game.server.world.faults.cut = undefined;
  await reconnected();
  await onScreen("HangupBattleResultView");
  await onScreen("HangupSectionPassView");
  await until(() => mode.progress.record === BOSS);
});

test("who leaves the game while the link is away fights the boss again, and sees him fall", async () => {
  const mode = modes["idle stages"]!();
  const boss = await fightUnseen(mode);
  const report = vi.spyOn(HangUpSystemProxy.prototype, "DealBattleResultRequest");
  win(boss);
  await until(() => report.mock.calls.length);
  game.server.world.faults.cut = undefined;
  await logInAgain(() => HangUpModule.Ins.battleData.uuid);
  await beat({ ...mode, loop: HangUpModule.Ins });
  await onScreen("HangupBattleResultView");
});

test("a chapter's picture that the player has missed in the race doesn't come with the next one", async () => {
  const mode = modes.race!();
  const shown: unknown[] = [];
  const { open } = UIMgr.prototype;
  vi.spyOn(UIMgr.prototype, "open").mockImplementation(function (this: UIMgr, ...asked) {
    if (asked[0] === "HangupSectionPassView") shown.push((asked[2] as { sectionID: number }).sectionID);
    return open.apply(this, asked) as never;
  });
  await beat(mode);
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await until(() => mode.loop.battleData.uuid);
  UIMgr.Ins.close("MailMainPanel", true);
  await beat(mode, NEXT);
  await onScreen("HangupSectionPassView");
  expect(shown).toEqual([NEXT]);
});

test("a chapter's picture is shown in the race even if its files take a while", async () => {
  const mode = modes.race!();
  const boss = await fight(mode, BOSS);
  game.server.world.skipTime(FIGHT);
  fetchTexture.value = () => new Promise((done) => void TimeMgr.Ins.callLater(2.5, done));
  win(boss);
  await until(() => UIMgr.Ins.isOpenAndShowed("HangupSectionPassView") || mode.loop.battleData.uuid);
  expect(UIMgr.Ins.isOpenAndShowed("HangupSectionPassView")).toBe(true);
});

test("two quick Backs after a boss lead to the next fight at once", async () => {
  const mode = modes["idle stages"]!();
  await beat(mode);
  await onScreen("HangupBattleResultView");
  UIMgr.Ins.close("HangupBattleResultView", true);
  await until(() => UIMgr.Ins.isOpen("HangupSectionPassView"));
  UIMgr.Ins.close("HangupSectionPassView");
  await until(() => mode.loop.battleData.uuid);
  expect([mode.loop.battleData.timeout < 5, mode.progress.record]).toEqual([true, BOSS]);
});
