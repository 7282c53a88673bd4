import { expect, test, vi } from "vitest";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { List } from "@/extension/basecore/List";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { BTN_ID } from "@/module/main/MainBtnConfig";
import { GuildModule } from "@/module/guild/GuildModule";
import { GuildWarEventType, GuildWarModule } from "@/module/guild_war/GuildWarModule";
import type { GuildWarRouteInfoView } from "@/module/guild_war/GuildWarRouteInfoView";
import { HeroFormationChangePosItemComp } from "@/module/hero/HeroFormationChangePosItemComp";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { PlayerModule } from "@/module/player/PlayerModule";
import { openScreen } from "@/module/common/openScreen";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import { GuildWarProxy } from "@/proxy/proxy/GuildWarProxy";
import { GuildWarBattleStatus as Status, LANES, ROUND_SECONDS, roundAt, ROUNDS, spanOf } from "@/rules/guildWar";
import { guildOf } from "../../server/guild/guilds";
import { onScreen, until } from "../support/client";
import { outcome, startGame, trigger, waitAndTap } from "../support/game";
import { at, step, tap, tapAtTime } from "../support/scene";
import { openScreen as openDemo } from "../support/screens";

/** A round in which the guild of the demo account may enrol. */
const game = startGame("demo", () => GuildWarModule.Ins.self, ({ world }) => {
  world.skipTime(spanOf(roundAt(world.now) + 1, Phase.Adjust).startDt + 5 - world.now);
});
const war = (): GuildWarModule => GuildWarModule.Ins;

async function goTo(status: Phase, seconds = 0): Promise<void> {
  const { world } = game.server;
  const left = spanOf(roundAt(world.now), status).startDt + seconds - world.now;
  await game.passTime(left);
  await until(() => war().getCurPhaseInfo()?.status === status);
}

/** What the result says of rewards, and whether it shows any. */
async function rewards(): Promise<[string, boolean]> {
  await onScreen("GuildWarResultView");
  const view = UIMgr.Ins.getView("GuildWarResultView")!;
  return [view.getElm("rewards_lb")!.getComponent(GameLabel)!.string, view.getElm("rewards")!.children.length > 0];
}

const myLane = (): number | undefined => LANES.find((lane) => war().sidesOf(lane)[0].includes(PlayerModule.Ins.playerId));

test("a member enrols, moves to another lane, and sees the lanes fight until the war is decided", async () => {
  expect(war().canEnrol).toBe(true);
  const hub = UIMgr.Ins.getView("HangUpView")!.root;
  await until(() => hub.find(`entry${BTN_ID.Guild}`)!.find("bubble")!.active);
  openScreen("GuildWarMain2View");
  await onScreen("GuildWarMain2View");
  await waitAndTap("报名");
  await until(() => war().self?.selfEnrolled);
  expect(war().canEnrol).toBe(false);
  const before = myLane()!;
  await waitAndTap(`lane_${before}`);
  await onScreen("GuildWarRouteInfoView");
  // The last one there is the player.
  const rows = UIMgr.Ins.getView("GuildWarRouteInfoView")!.getElm("team_list")!.children;
  await until(() => rows.at(-1)?.find("playerName")?.getComponent(GameLabel)!.string === PlayerModule.Ins.playerInfo?.name);
  tap(rows.at(-1)!.find("hero_list")!.children[0]!);
  await onScreen("GuildWarFormationShowView");
  const shown = UIMgr.Ins.getView("GuildWarFormationShowView")!;
  const board = shown.root.getComponentInChildren(HeroFormationChangePosItemComp)!;
  await until(() => board.getCurFormationState().formation.length === 5);
  shown.close();
  await until(() => !UIMgr.Ins.isOpen("GuildWarFormationShowView"));
  trigger(rows.at(-1)!.find("change_route_btn"));
  await waitAndTap("choice");
  await until(() => myLane() !== before);
  UIMgr.Ins.close("GuildWarRouteInfoView", true);
  await waitAndTap("use_lighting_btn", "rocket_2");
  await onScreen("GuildWarMemberView");
  const others = UIMgr.Ins.getView("GuildWarMemberView")!.root;
  await until(() => others.find("lane_lb")?.getComponent(GameLabel)!.string === "中路");
  UIMgr.Ins.close("GuildWarMemberView", true);

  await goTo(Phase.Battle, 8);
  await until(() => LANES.some((lane) => war().getRouteStatueByRouteIndex(lane) === Status.Fighting));
  await until(() => UIMgr.Ins.getView("GuildWarMain2View")!.getElm("fighting_panel")!.children.some(({ active }) => active));
  await waitAndTap("战况", "回放");
  await onScreen("BattleReplayView");
  const end = vi.fn();
  war().addListener(GuildWarEventType.GuildWarOver, end);
  await goTo(Phase.Battle, 86);
  await until(() => end.mock.calls.length);
  step(3);
  expect(UIMgr.Ins.isOpen("GuildWarResultView")).toBe(false);
  UIMgr.Ins.close("BattleReplayView", true);
  UIMgr.Ins.close("GuildWarFightDetailView", true);
  expect(await rewards()).toEqual(["奖励已通过邮件发放", true]);
  const results = LANES.map((lane) => war().getRouteStatueByRouteIndex(lane));
  expect(results).toEqual(LANES.map(() => Status.FightEnd));
  const words = UIMgr.Ins.getView("GuildWarResultView")!.getElm("lb_title")!.getComponent(GameLabel)!.string;
  expect(["胜利", "失败", "平局"]).toContain(words);
  // The best fighters are known by then.
  await until(() => UIMgr.Ins.getView("GuildWarResultView")!.getElm("mask")!.scaleY === 1);
  await waitAndTap("mvp_btn_r");
  await onScreen("GuildWarMvpView");
  await until(() => war().getMvpInfoByRound(war().curRoundPhaseTiemInfo!.roundNum!, war().opponent!.guild!.id!));
});

test("a deleted player on a lane isn't listed among those who have signed up", async () => {
  const routes = [...war().self!.routes!];
  const [{ entities }] = routes as [(typeof routes)[0]];
  const fighters = routes.flatMap((lane) => [...(lane.entities ?? [])]);
  delete entities!.get(0)!.baseInfo;
  openScreen("GuildWarMain2View");
  await waitAndTap("preview_btn");
  await onScreen("GuildWarPeviewInfoView");
  const { dataProvider } = UIMgr.Ins.getView("GuildWarPeviewInfoView")!.root.getComponentInChildren(ScrollerListComponent)!;
  expect(dataProvider.filter(({ isJoin }) => isJoin)).toHaveLength(fighters.length - 1);
  expect(dataProvider.every(({ baseInfo }) => baseInfo)).toBe(true);
});

test("the guild's button has the dot of the war, but not of one that is kept out of sight", async () => {
  const { GuildMain, GuildWar, GuildManager, GuildSkill, GuildBoss, GuildRedEnvelope, GuildTransformEntrance, GuildFortress } = NoticeType;
  const others = [GuildManager, GuildSkill, GuildBoss, GuildRedEnvelope, GuildTransformEntrance, GuildFortress];
  for (const key of others) NoticeMgr.Ins.removeCB(key);
  await until(() => NoticeMgr.Ins.isNoticeShow(GuildMain));
  const block = vi.spyOn(SDKMgr.Ins, "isModuleBlock").mockReturnValue(true);
  NoticeMgr.Ins.updateNotice(GuildWar);
  block.mockRestore();
  expect(NoticeMgr.Ins.isNoticeShow(GuildMain)).toBe(false);
});

test("a battle that began while the link was down is still seen", async () => {
  const { faults } = game.server.world;
  openScreen("GuildWarMain2View");
  await onScreen("GuildWarMain2View");
  faults.cut = { after: 0, times: Infinity };
  await goTo(Phase.Battle, 25);
  const later = TimerManager.Ins.getServerTime() + 3;
  await until(() => TimerManager.Ins.getServerTime() > later);
  expect(LANES.map((lane) => war().getRouteStatueByRouteIndex(lane))).toEqual(LANES.map(() => Status.Fighting));
  faults.cut = undefined;
  await until(() => war().getMyGuildBattleInfo());
  expect(UIMgr.Ins.isOpen("GuildWarResultView")).toBe(false);
  await goTo(Phase.Battle, 86);
  expect(await rewards()).toEqual(["你没有报名，本场没有奖励", false]);
});

test("in every match the player's own guild has its fighters on the left", async () => {
  const me = PlayerModule.Ins.playerId;
  const [one, other] = [901, 902];
  war().addPlayers([me, one, other].map((playerId) => ({ playerId, name: String(playerId) })));
  const cases = [[me, one, me, "win"], [one, me, me, "lose"], [one, other, one, "win"]] as const;
  for (const [challenger, beChallenger, left, badge] of cases) {
    const duel = { challenger, beChallenger, result: Result.EBattleResultWin, battleDt: 1 };
    const records = [{ index: 1, records: List.of([duel]) }];
    openScreen("GuildWarFightDetailView", { records, leftGuildId: 1, isNeedCal: false, isShowLeftNum: false });
    await onScreen("GuildWarFightDetailView");
    const { root } = UIMgr.Ins.getView("GuildWarFightDetailView")!;
    await until(() => root.find("name_l"));
    expect(root.find("name_l")!.getComponent(GameLabel)!.string).toBe(String(left));
    expect(root.find("result_l")!.getComponent(GameSprite)!.source).toContain(badge);
    UIMgr.Ins.close("GuildWarFightDetailView", true);
  }
});

test("another lane is read from its latest duel, wherever the last one was scrolled to", async () => {
  const duels = Array.from({ length: 12 }, () => ({ challenger: 901, beChallenger: 902, battleDt: 1 }));
  const records = LANES.map((index) => ({ index, records: List.of(duels) }));
  openScreen("GuildWarFightDetailView", { records, leftGuildId: 1, isNeedCal: false, isShowLeftNum: false });
  await onScreen("GuildWarFightDetailView");
  const { scrollerView } = UIMgr.Ins.getView("GuildWarFightDetailView")!.root.getComponentInChildren(ScrollerListComponent)!;
  await until(() => {
    scrollerView.scrollToBottom();
    return scrollerView.offsetY;
  });
  await waitAndTap("上路战况");
  expect(scrollerView.offsetY).toBeGreaterThan(0);
  await waitAndTap("中路战况");
  expect(scrollerView.offsetY).toBe(0);
  UIMgr.Ins.close("GuildWarFightDetailView", true);
});

test("duels of fighters who aren't known to stand on the lane aren't counted", async () => {
  const show = vi.spyOn(PopMgr.Ins, "show");
  const duel = { challenger: 901, beChallenger: 902, result: Result.EBattleResultWin, battleDt: 1 };
  const records = [{ index: 1, records: List.of([duel]) }];
  openScreen("GuildWarFightDetailView", { records, leftGuildId: 1, isNeedCal: true, isShowLeftNum: true });
  await until(() => show.mock.calls.some(([text]) => text === "数据缺失，请重新打开界面"));
  await until(() => !UIMgr.Ins.isOpen("GuildWarFightDetailView"));
});

test("a draw fells no crystal, neither for who sees the end nor for who comes later", async () => {
  const info = war().getMyGuildBattleInfo.bind(war());
  vi.spyOn(war(), "getMyGuildBattleInfo").mockImplementation(() => ({ ...info()!, result: Result.EBattleResultDraw }));
  const crystals = (): (string | undefined)[] =>
    ["crystal_l", "crystal_r"].map((name) => UIMgr.Ins.getView("GuildWarMain2View")!.root.find(name)?.getComponent(GameSpine)!.action);
  openScreen("GuildWarMain2View");
  await onScreen("GuildWarMain2View");
  const standing = crystals();
  await goTo(Phase.Battle, 86);
  await onScreen("GuildWarResultView");
  // A burst takes a moment.
  await game.passTime(3);
  expect(crystals()).toEqual(standing);
  UIMgr.Ins.close("GuildWarMain2View", true);
  openScreen("GuildWarMain2View");
  await onScreen("GuildWarMain2View");
  expect(crystals()).toEqual(standing);
});

test("a result lists what broken lanes bring behind its own rewards", async () => {
  openScreen("GuildWarResultView", { score: [2, 1], result: Result.EBattleResultDraw, breakRouteNum: 2 });
  await onScreen("GuildWarResultView");
  const { dataProvider } = UIMgr.Ins.getView("GuildWarResultView")!.getElm("rewards")!.getComponent(ListView)!;
  const broken = ConfigMgr.getConstJson<Triple[][]>("GuildWarBreakRewards")![1]!;
  const expected = [...ConfigMgr.getConstJson<Triple[]>("GuildWarDrawRewards")!, ...broken];
  expect(dataProvider.map(({ type, code, num }) => [type, code, num])).toEqual(expected);
});

test("lanes without a duel end without a record, so a guild without an opponent sees its result, too", async () => {
  openScreen("GuildWarMain2View");
  await onScreen("GuildWarMain2View");
  await goTo(Phase.Battle, 20);
  await until(() => war().getMyGuildBattleInfo());
  war().setWar({ self: war().self });
  // More duels may follow.
  war().setBattle({ records: List.of([{ index: 1, records: List.of([{ battleDt: 1 }]) }]) });
  expect(war().getRouteStatueByRouteIndex(1)).toBe(Status.Fighting);
  war().setBattle({ info: { result: Result.EBattleResultWin } });
  await onScreen("GuildWarResultView");
  const name = UIMgr.Ins.getView("GuildWarResultView")!.root.find("guila_nam_r")!.getComponent(GameLabel)!.string;
  expect(name).toBe("轮空");
});

test("whoever leaves as the war ends gets its result at the next visit, and once", async () => {
  const visit = async (): Promise<void> => {
    openScreen("GuildWarMain2View");
    await onScreen("GuildWarMain2View");
  };
  await visit();
  const end = vi.fn();
  war().addListener(GuildWarEventType.GuildWarOver, end);
  await goTo(Phase.Battle, 86);
  await until(() => end.mock.calls.length);
  UIMgr.Ins.close("GuildWarMain2View", true);
  await visit();
  await onScreen("GuildWarResultView");
  for (const name of ["GuildWarResultView", "GuildWarMain2View"]) UIMgr.Ins.close(name, true);
  await visit();
  const { length } = end.mock.calls;
  step(3);
  expect([length, end.mock.calls.length, UIMgr.Ins.isOpen("GuildWarResultView")]).toEqual([1, 1, false]);
});

test("a quick tap that meets the menu of another fighter moves nobody, nor does it close the menu", async () => {
  await outcome(GuildWarProxy.Ins.EnrollRequest());
  openScreen("GuildWarRouteInfoView", { lane: myLane()! });
  await onScreen("GuildWarRouteInfoView");
  const { ui } = UIMgr.Ins.getView<GuildWarRouteInfoView>("GuildWarRouteInfoView")!;
  await until(() => ui.team_list.node.children.at(-1)?.find("change_route_btn")?.activeInHierarchy);
  step(1);
  const moved = vi.spyOn(GuildWarProxy.Ins, "ChangeRouteRequest");
  const now = performance.now() + 1000;
  vi.spyOn(performance, "now").mockReturnValue(now);
  const button = ui.team_list.node.children.at(-1)!.find("change_route_btn")!;
  // Its edge stays beside the menu.
  for (const time of [now, now + 150]) tapAtTime(at(button, button.width / 2 - 4), time);
  tapAtTime(ui.operateGp.node.children[0]!, now + 200);
  expect([ui.operateGp.node.active, moved.mock.calls.length]).toEqual([true, 0]);
  tapAtTime(ui.operateGp.node.children[0]!, now + 600);
  expect(moved).toHaveBeenCalledTimes(1);
});

test("nobody is offered another lane once the teams are locked, nor a lane to light once they fight", async () => {
  for (const name of ["GuildWarRouteInfoView", "GuildWarSelectRocketView"]) await openDemo(name, until);
  const lane = UIMgr.Ins.getView<GuildWarRouteInfoView>("GuildWarRouteInfoView")!;
  lane.switchOperationGp(true);
  await goTo(Phase.LockTeam);
  await until(() => !lane.ui.operateGp.node.active);
  expect(UIMgr.Ins.isOpenAndShowed("GuildWarSelectRocketView")).toBe(true);
  await goTo(Phase.Battle);
  await until(() => !UIMgr.Ins.isOpen("GuildWarSelectRocketView"));
});

test("whoever comes only after the battle finds its cups", async () => {
  openScreen("GuildWarMain2View");
  await onScreen("GuildWarMain2View");
  const cups = LANES.map((lane) => UIMgr.Ins.getView("GuildWarMain2View")!.getElm(`score_icon_l_0${lane}`)!.getComponent(GameSprite)!);
  const isNeutral = ({ source }: GameSprite): boolean => source.endsWith("xjb3");
  expect(cups.every(isNeutral)).toBe(true);
  await goTo(Phase.Relax);
  await until(() => war().getMyGuildBattleInfo());
  expect(cups.every(isNeutral)).toBe(false);
});

test("a server needn't tell the guild's sign-ins again, nor that a war pays", () => {
  const { self } = war();
  const { weekDevotes } = GuildModule.Ins.playerGuildDetail!;
  war().setWar({ self });
  expect(weekDevotes).toBeGreaterThan(0);
  expect([war().conditions[2]!.value, war().noRewardText]).toEqual([weekDevotes, ""]);
});

test("while the other guild is sought its window says so, and names it once it's found", async () => {
  const { world } = game.server;
  await game.passTime(spanOf(roundAt(world.now) + 1, Phase.GuildMatch).startDt + 2 - world.now);
  await until(() => !war().opponent);
  openScreen("GuildWarMemberView", { isOpponent: true });
  await onScreen("GuildWarMemberView");
  const title = (): string => UIMgr.Ins.getView("GuildWarMemberView")!.getElm("lb_title")!.getComponent(GameLabel)!.string;
  expect(title()).toBe("匹配中");
  await goTo(Phase.Adjust);
  await until(() => title() === war().opponent?.guild?.name);
});

test("who leaves the guild leaves the war", async () => {
  openScreen("GuildWarMain2View");
  await onScreen("GuildWarMain2View");
  const { world } = game.server;
  delete guildOf(game.demo, world)!.posts[game.demo.playerId];
  GuildModule.Ins.getGuildBaseInfo();
  await until(() => !UIMgr.Ins.isOpen("GuildWarMain2View"));
  expect([war().isGameStart, war().canEnrol]).toEqual([false, false]);
});

test("a device that has slept past the season learns the next timetable", async () => {
  await game.passTime(2 * ROUNDS * ROUND_SECONDS);
  await until(() => war().getCurPhaseInfo());
});

test("a phase that begins some seconds after the one before is noticed", async () => {
  const now = TimerManager.Ins.getServerTime();
  const phases = [
    { status: Phase.Adjust, startDt: now - 60, endDt: now - 5 }, { status: Phase.LockTeam, startDt: now + 5, endDt: now + 60 },
  ];
  war().setRounds([{ roundNum: 1, statusList: List.of(phases) }, { roundNum: 2 }]);
  const begun: unknown[] = [];
  war().addListener(GuildWarEventType.GuildWarStatusUpdate, () => void begun.push(war().getCurPhaseInfo()?.status));
  await game.passTime(6);
  await until(() => begun.length);
  expect(begun).toEqual([Phase.LockTeam]);
});
