import { expect, test, vi } from "vitest";
import { GuideStepLO } from "@/config/guide";
import { HangUpLO } from "@/config/hangup";
import { agentPorts } from "@/core/agent/AgentMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Point } from "@/engine/geometry";
import { TouchDispatcher } from "@/engine/Touch";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { CommonModule } from "@/module/common/CommonModule";
import { openAtHome, PopUp } from "@/module/common/homecoming";
import { GashaponConfig } from "@/module/gasha/GashaConfig";
import { GashaponModule } from "@/module/gasha/GashaponModule";
import { GuideModule } from "@/module/guide/GuideModule";
import { GuideStepVo, GuideType } from "@/module/guide/GuideStepVo";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { EBattleResult_Battle_Enum } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { GashaponProxy } from "@/proxy/proxy/GashaponProxy";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { StoryOption } from "@/module/story/StoryDialogue";
import { StoryMgr } from "@/module/story/StoryMgr";
import type { StoryView } from "@/module/story/StoryView";
import type { Player } from "../../server/Player";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { enterGame, openScreen } from "../support/screens";
import { settled, startGame } from "../support/game";
import { NOWHERE } from "../support/scene";

const game = startGame();

function tap({ x, y }: Point): void {
  TouchDispatcher.Ins.input("start", x, y);
  TouchDispatcher.Ins.input("end", x, y);
}

/** The finger has rested for a while. */
const letGo = (): void => void (TouchDispatcher.Ins.touchedAt = Date.now() - 5000);

/** Home, and where the guide leads; whatever else opens is closed. */
const WAY = ["HangUpView", "BagNonselectableItemUsePanel", "GashaponMainView"];

/** Taps for which the guide's finger may take to reach what has opened, before the player closes that. */
const PATIENCE = 6;

/** In the first 80 of every 240 frames he doesn't tap, since stories wait for a pause. */
const [TURN, REST] = [240, 80];

/** Taps where the finger points; a keen new player goes on tapping there once it has gone. */
async function obey(holds: () => unknown, seconds: number, isKeen = true): Promise<void> {
  let frame = 0;
  let at: Point | undefined;
  let idle = 0;
  await until(() => {
    if (holds()) return true;
    if (++frame % 8) return false;
    const story = UIMgr.Ins.getView("StoryView")?.root;
    if (story) {
      tap(story.getComponentInChildren(StoryOption)?.node.toWorld() ?? { x: 0, y: 0 });
      return false;
    }
    const finger = UIMgr.Ins.getView("GuideView")?.getElm("node_showzhi_template");
    const panel = UIMgr.Ins.getTopView(UILayerType.View);
    const top = panel ?? UIMgr.Ins.getTopView(UILayerType.FullScreen);
    idle = finger?.activeInHierarchy || !top || WAY.includes(top.name) ? 0 : idle + 1;
    if (!isKeen) at = undefined;
    if (finger?.activeInHierarchy) at = finger.toWorld();
    else if (top && idle > PATIENCE && UIMgr.Ins.isOpenAndShowed(top.name)) top.close();
    else if (panel) return false;
    if (!at || frame % TURN < REST) letGo();
    else tap(at);
    return false;
  }, seconds);
}

const newPlayer = (): Player => game.server.world.players.find((player) => player !== game.demo)!;
const hasFinished = (...flows: number[]): boolean => {
  const { guideInfo } = newPlayer().records.LoginGame as { guideInfo: string };
  return flows.every((flow) => guideInfo.split(",").includes(String(flow)));
};

test("a new player who follows the finger passes the first stages, raises the first hero, recruits a team and is rewarded", async () => {
  // His team wins. Its rounds take less time here than the server counts for them.
  vi.restoreAllMocks();
  const { prototype } = HangUpSystemProxy;
  const { DealBattleResultRequest: report } = prototype;
  vi.spyOn(prototype, "DealBattleResultRequest").mockImplementation(function (this: HangUpSystemProxy, ...asked) {
    game.server.world.skipTime(2);
    return report.apply(this, asked);
  });
  const { playStory: play } = StoryMgr.prototype;
  const rests: number[] = [];
  const disturbed: unknown[] = [];
  const playStory = vi.spyOn(StoryMgr.prototype, "playStory").mockImplementation(function (this: StoryMgr, ...story) {
    rests.push(Date.now() - TouchDispatcher.Ins.touchedAt);
    if (GuideModule.Ins.curStep || BattleMgr.Ins.getRuntime(HangUpModule.Ins.battleType).isInBattle) disturbed.push(story);
    return play.apply(this, story);
  });
  await obey(() => hasFinished(1, 2), 100);
  expect(HangUpModule.Ins.sectionId).toBeGreaterThan(2);
  expect(HeroModule.Ins.heroList.some(({ level = 1 }) => level > 5)).toBe(true);

  // What the first boss brings, some minutes later.
  settle(newPlayer(), [], [[3, 30000302, 1]]);
  Object.assign(newPlayer().records.HangUpSystem!, { sectionId: 6, round: 1, record: 5 });
  agentPorts.restart();
  await enterGame(until);
  await obey(() => hasFinished(3), 60);
  expect(newPlayer().holdings.heroes.length).toBeGreaterThan(4);
  // Its story came before its gift.
  expect(playStory).toHaveBeenCalledWith(3);

  UIMgr.Ins.close("GashaponMainView");
  await obey(() => hasFinished(4, 5), 60);
  await obey(() => playStory.mock.calls.some(([id]) => id === 3), 60, false);
  // Each once, though he came back meanwhile.
  const told = playStory.mock.calls.flat();
  expect(told).toEqual([...new Set(told)]);
  // No tap that was meant for the battle skips a word.
  expect(Math.min(...rests)).toBeGreaterThanOrEqual(1000);
  // Nor does one hide a fight, or what a finger points at.
  expect(disturbed).toEqual([]);
}, 200_000);

test("the finger rests on the first hero's button until he has grown, and goes without a look at the next one's", async () => {
  settle(newPlayer(), [], [[4, 41000001, 1], [4, 41000101, 1], [1, 2, 4000], [3, 30000001, 90]]);
  Object.assign(newPlayer().records.HangUpSystem!, { sectionId: 3, round: 2, record: 2 });
  Object.assign(newPlayer().records.LoginGame!, { guideInfo: "30,1" });
  agentPorts.restart();
  await enterGame(until);
  await obey(() => GuideModule.Ins.curStep?.id === 202, 60);
  const finger = UIMgr.Ins.getView("GuideView")!.getElm("node_showzhi_template")!;
  await until(() => finger.activeInHierarchy);
  const places = new Set<number>();
  tap(finger.toWorld());
  await until(() => {
    if (finger.activeInHierarchy) places.add(finger.toWorld().y);
    return hasFinished(2);
  }, 20);
  expect(places.size).toBe(1);
});

/** A player who has been told all stories so far comes to a stage where a finger always stands. */
async function comeToFinger(sectionId = 11, guideInfo = "30,31,32"): Promise<GuideStepVo> {
  Object.assign(newPlayer().records.HangUpSystem!, { sectionId, round: 2, record: sectionId - 1 });
  Object.assign(newPlayer().records.LoginGame!, { guideInfo });
  agentPorts.restart();
  await enterGame(until);
  await until(() => GuideModule.Ins.curStep);
  return GuideModule.Ins.curStep!;
}

test("a story is told between two fights, though a finger hints at something, but not where the player has to tap", async () => {
  const step = await comeToFinger();
  const playStory = vi.spyOn(StoryMgr.prototype, "playStory");
  const { Ins } = HangUpModule;
  const fightAnew = async (meanwhile = (): void => {}): Promise<void> => {
    const { uuid } = Ins.battleData;
    Ins.reBattle();
    await until(() => (meanwhile(), ![uuid, ""].includes(Ins.battleData.uuid) && !Ins.isBetweenFights));
  };
  await fightAnew();
  GuideModule.Ins["finishedFlows"].delete("32");
  step.guideType = GuideType.Forced;
  await fightAnew();
  expect([playStory.mock.calls, GuideModule.Ins.curStep]).toEqual([[], step]);
  step.guideType = GuideType.Hint;
  // Who taps on fights on, and is told it after the next fight.
  await fightAnew(() => tap(NOWHERE));
  expect(playStory).not.toHaveBeenCalled();
  // So does who doesn't see the stage.
  UIMgr.Ins.open("FriendZonePanel", UILayerType.Post);
  await fightAnew(letGo);
  UIMgr.Ins.close("FriendZonePanel", true);
  expect(playStory).not.toHaveBeenCalled();
  Ins.reBattle();
  await until(() => (letGo(), playStory.mock.calls.length), 30);
  expect(playStory).toHaveBeenCalledWith(2);
  expect(BattleMgr.Ins.getRuntime(Ins.battleType).isInBattle, "the fight that was broken off goes on").toBe(false);
  // It waits for who puts the device down, and the fights go on.
  await onScreen("StoryView");
  await fightAnew(() => void (TouchDispatcher.Ins.touchedAt = 0));
  expect(StoryMgr.Ins.isStroyPlaying()).toBe(true);
});

test("who was elsewhere as the first boss fell is told his story on coming back, before the victory and the way to recruits", async () => {
  vi.mocked(HangUpSystemProxy.prototype.DealBattleResultRequest).mockRestore();
  settle(newPlayer(), [], [[3, 30000102, 10]]);
  Object.assign(newPlayer().records.HangUpSystem!, { sectionId: 5, round: HangUpLO.get(5)!.round!.length, record: 4 });
  Object.assign(newPlayer().records.LoginGame!, { guideInfo: "1,2,30" });
  agentPorts.restart();
  await enterGame(until);
  await until(() => HangUpModule.Ins.battleData.uuid);
  CommonModule.Ins.switchMainState(Feature.Hero);
  await onScreen("HeroMainView");
  game.server.world.skipTime(10);
  const { uuid } = HangUpModule.Ins.battleData;
  BattleModule.Ins.getBattleByUUID(uuid)!.result = EBattleResult_Battle_Enum.EBattleResultWin;
  BattleMgr.Ins.showBattleResulet(uuid);
  await until(() => HangUpModule.Ins.sectionId === 6 && HangUpModule.Ins.battleData.uuid);
  await until(() => GuideModule.Ins.curStep);
  expect(GuideModule.Ins.curStep!.guideType).toBe(GuideType.Hint);
  // A new feature that is to be announced would hold back the finger, too.
  for (const { id } of CommonModule.Ins.getNextModuleIds("HangUpView")) CommonModule.Ins.addHasShowModule(id);
  const shown: string[] = [];
  UIMgr.Ins.addListener(UIEventType.Open, (_event, [name]) => shown.push(name));
  tap(UIMgr.Ins.getView("MainView")!.root.find("adventure")!.toWorld());
  const told = ["StoryView", "HangupBattleResultView", "HangupSectionPassView"];
  await onScreen("StoryView");
  const { source } = UIMgr.Ins.getView<StoryView>("StoryView")!.ui.bgLayer;
  expect([source.endsWith("chapter_1"), HangUpModule.Ins.background.endsWith("chapter_2")]).toEqual([true, true]);
  await until(() => {
    const name = told.find((view) => UIMgr.Ins.isOpenAndShowed(view));
    if (name) {
      // Whatever follows waits for a pause.
      tap(NOWHERE);
      UIMgr.Ins.close(name, true);
      expect(GuideModule.Ins.isStoryDue).toBe(false);
    }
    return GuideModule.Ins.curStep?.id === 306;
  });
  expect(shown.filter((name) => told.includes(name))).toEqual(told);
});

test("the first boss's gift is pointed at also on a device that hasn't told his story", async () => {
  settle(newPlayer(), [], [[3, 30000302, 1]]);
  expect((await comeToFinger(6, "1,2,30,31")).id).toBe(301);
});

test("who finds the first boss's gift in the bag before his story is shown the way home", async () => {
  settle(newPlayer(), [], [[3, 30000102, 10]]);
  await comeToFinger(6, "1,2,30");
  CommonModule.Ins.switchMainState(Feature.Bag);
  await until(() => GuideModule.Ins.curStep?.id === 305);
});

test("no finger points at the bowl that the player has emptied before it came", async () => {
  game.server.world.skipTime(60);
  expect((await comeToFinger(5, "1,2,3,30,31")).id).toBe(401);
  UIMgr.Ins.open("HangupOfflineRewardView", UILayerType.View);
  HangUpSystemProxy.Ins.GetHangUpRewardsRequest();
  await until(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  UIMgr.Ins.close("CommonRewardView", true);
  let frames = 0;
  await until(() => ++frames > 60);
  expect([UIMgr.Ins.isOpenAndShowed("HangupOfflineRewardView"), GuideModule.Ins.curStep]).toEqual([true, undefined]);
});

test("no finger leads to shops that the player has visited before it came", async () => {
  await openScreen("ShopRefreshView", until);
  UIMgr.Ins.close("ShopRefreshView", true);
  await until(() => hasFinished(13));
});

test.each([[6, "has looked at none before"], [11, "has gone on without them"]])(
  "at stage %i, the finger leads to the first crystals whoever %s", async (section) => {
    if (section === 6) {
      await openScreen("CrystalTurntableMainView", until);
      UIMgr.Ins.close("CrystalTurntableMainView", true);
    }
    settle(newPlayer(), [], [[3, 34200001, 3]]);
    expect((await comeToFinger(section, "1,2,3,4,5,29,30,31,32")).id).toBe(601);
  },
);

test("the finger leaves the recruiting machine alone while that plays", async () => {
  settle(newPlayer(), [], [[3, 30000102, 2]]);
  expect((await comeToFinger(6, "1,2,30,31")).id).toBe(306);
  UIMgr.Ins.open("GashaponMainView", UILayerType.View);
  await until(() => GuideModule.Ins.curStep?.id === 307);
  GashaponProxy.Ins.MakeGashaponRequest({ code: GashaponConfig.High.Once });
  await until(() => GashaponModule.Ins.temData && !GuideModule.Ins.curStep);
});

test.each([
  ["has neither tickets nor a full team", "1,2,30,31", []],
  ["comes back with a full team", "1,2,29,30,31", [41000001, 41000101, 41000201, 41000301, 41000401]],
] as const)("who %s is shown the way out of the recruiting machine, without praise", async (_, guideInfo, heroes) => {
  settle(newPlayer(), [], heroes.map((code) => [4, code, 1]));
  await comeToFinger(6, guideInfo);
  UIMgr.Ins.open("GashaponMainView", UILayerType.View);
  await until(() => GuideModule.Ins.curStep?.id === 2304);
  expect(GuideModule.Ins.curStep!.tips).toBe("");
});

test("no news come while a finger that has to be followed makes way for a moment", async () => {
  const { id } = await comeToFinger();
  vi.spyOn(GuideStepLO.get(id)!, "guideType", "get").mockReturnValue(GuideType.Forced);
  const news = vi.fn();
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await until(() => UIMgr.Ins.isOpenAndShowed("MailMainPanel") && !GuideModule.Ins.curStep);
  openAtHome("CommonRewardPreviewView", news, PopUp.News);
  await settled();
  UIMgr.Ins.close("MailMainPanel", true);
  await until(() => GuideModule.Ins.curStep);
  expect(news).not.toHaveBeenCalled();
});

test("a hint that the player has passed by for a while is over", async () => {
  const step = new GuideStepVo().update(12, GuideStepLO.get(1201)!);
  const clock = vi.spyOn(TimerManager.Ins, "getServerTime");
  for (let i = 1; i <= 12; i++) {
    expect(hasFinished(12)).toBe(false);
    // Hurried taps count as one.
    for (const time of [0, 1, 2]) {
      clock.mockReturnValue(10 * i + time);
      GuideModule.Ins.countTapElsewhere(step);
    }
  }
  clock.mockRestore();
  await until(() => hasFinished(12));
});

test("what is skipped while the link is away stays over", async () => {
  const { sessions, world: { faults } } = game.server;
  faults.cut = { after: 0, times: Infinity };
  for (const session of sessions) session.close();
  await until(() => !SocketMgr.Ins.isConnecting);
  GuideModule.Ins.skip(new GuideStepVo().update(12, GuideStepLO.get(1201)!));
  faults.cut = undefined;
  await until(() => hasFinished(12));
});
