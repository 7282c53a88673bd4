import { expect, test, vi } from "vitest";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { ErrorCodeLO } from "@/config/preload";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { registerGame } from "@/core/view/running";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BattleModule } from "@/module/battle/BattleModule";
import { PopUp, whenHome } from "@/module/common/homecoming";
import { openScreen } from "@/module/common/openScreen";
import { GuildFortressBattleEvent as Event } from "@/module/guildFortress/battle/GuildFortressBattleEnum";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { GuildFortressRankViewRankItem } from "@/module/guildFortress/FortressRanks";
import { GuildFortressModule, GuildFortressModuleEventType } from "@/module/guildFortress/GuildFortressModule";
import type { GuildFortressEntryView } from "@/module/guildFortress/views/GuildFortressEntryView";
import { GuildFortressBattleMgr } from "@/module/guildFortress/battle/GuildFortressBattleMgr";
import { GuildFortressCountDownComp } from "@/module/guildFortress/components/GuildFortressCountDownComp";
import { GuildModule } from "@/module/guild/GuildModule";
import { operate } from "@/module/guild/operate";
import { HeroFormationChangePosItemComp } from "@/module/hero/HeroFormationChangePosItemComp";
import { contentText } from "@/module/mail/mailText";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EGuildOperationType_Guild_Enum as Deed, EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import {
  EMapGridType_GuildFortress_Enum as Kind, EPlayerState_GuildFortress_Enum as Doing,
  GetGuildFortressHeroInfoR_GuildFortress_S2C as HeroInfoR, MemberStateBroadcastP_GuildFortress_S2C,
  RecoverNLockTeamR_GuildFortress_S2C, WarfieldActivityEndP_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { RankingType_Ranking_Enum as Board } from "@/proxy/proto/RankingProto";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { GuildFortressState as Phase } from "@/rules/guildFortress/phases";
import { startOfServerDay } from "@/rules/serverZone";
import type { Member, WarField } from "../../../server/fortress/field";
import { fieldsNow } from "../../../server/fortress/life";
import { war as warRecord } from "../../../server/fortress/war";
import { guildOf } from "../../../server/guild/guilds";
import { lineUp } from "../../../server/hero/lineUps";
import { mailbox } from "../../../server/mails";
import type { World } from "../../../server/World";
import { onScreen, until } from "../../support/client";
import {
  answered, diamonds, logInAgain, outcome, reconnected, settled, startGame, triggerOn, waitAndTap, waitAndTrigger,
} from "../../support/game";

const WEDNESDAY = 3;
const war = (): GuildFortressBattleMgr => GuildFortressBattleMgr.Ins;
const isReady = (): unknown => war().myPlayerInfo && war().getCubePos(0)[0] === 0;

let field: WarField;
let me: Member;
/** Next door to the player's home. */
let base: number;

/** It's noon. All others are away, and a camp next door is free. */
function prepare(world: World): void {
  world.skipTime(startOfServerDay(world.now) + 12 * 3600 - world.now);
  // Nothing is reported of a time away.
  world.demo.offlineDt = world.now;
  field = fieldsNow(world).find(({ record }) => record.members[world.demo.playerId])!;
  me = field.record.members[world.demo.playerId]!;
  for (const member of field.members) if (member !== me) Object.assign(member, { doing: Doing.Dead, end: world.now + 1e6 });
  const camps = [...field.land.map.builds].flatMap(([id, { buildType }]) => ([Kind.SmlBase, Kind.MidBase].includes(buildType) ? id : []));
  for (const [id, grid] of Object.entries(field.record.grids)) if (camps.includes(Number(id))) Object.assign(grid, { owner: 0, hp: 10 });
  const far = (id: number): number => field.findPath(me.gridId, id, me.guildId).length;
  base = camps.sort((a, b) => far(a) - far(b))[0]!;
}

const game = startGame("demo", isReady, ({ world }) => prepare(world), WEDNESDAY);

const doing = (state: State): Promise<void> => until(() => war().myPlayerInfo!.curState === state);

async function choose(build: number): Promise<void> {
  war().dispatchEvent(Event.ClickBuild, build);
  await until(() => UIMgr.Ins.getView("GuildFortressMainView")!.getElm("buildInfoBg")!.y === 0);
}

test("from the guild's yard into battle: who lines up and marches next door takes the camp there", async () => {
  const { world } = game.server;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  // Where to go next shows by itself.
  await until(() => UIMgr.Ins.getView("GuildFortressMainView")!.getElm("buildInfoGp")!.active);
  // So does its panel for who has tapped beside it.
  war().dispatchEvent(Event.ClickMapEmpty);
  await choose(base);
  await waitAndTap("开始行军");
  await doing(State.Move);
  const list = UIMgr.Ins.getView("GuildFortressMainView")!.getElm("moveInfoListParent")!;
  await waitAndTap("moveInfoSwitchArrow");
  await until(() => !list.active);
  await waitAndTap("moveInfoSwitchArrow");
  const time = (): string => list.getComponentInChildren(GuildFortressCountDownComp)!.getComponent(GameLabel)!.string;
  const seen = time();
  await until(() => time() !== seen);
  const before = diamonds();
  const { end } = me;
  await waitAndTap("加速行军", "立即加速");
  await until(() => diamonds() === before - 10);
  expect(me.end).toBeLessThan(end);
  world.skipTime(war().getSurplusMoveTime(me.playerId));
  await doing(State.StandBy);
  await waitAndTap("开始进攻");
  await doing(State.Fight);
  world.skipTime(30);
  await until(() => war().getBuildInfo(base)!.guildId === me.guildId);
  expect(war().getTileColor(base)).toBe(war().getGuildColor(me.guildId));
  expect(war().myPlayerInfo!.curPower).toBe(95);
});

test("the battle's screen also opens where marches and returns cost nothing", async () => {
  const { Ins } = GuildFortressModule;
  vi.spyOn(Ins, "speedUpCost", "get").mockReturnValue([]);
  vi.spyOn(Ins, "rebornCost", "get").mockReturnValue([]);
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
});

test("who falls against a stronger team comes back at once for diamonds, also from his last life", async () => {
  const { world } = game.server;
  // Residents stand still.
  warRecord(world).lived = world.now + 1e6;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  Object.assign(me, { power: 10, lifes: GuildFortressModule.Ins.fightMaxLife - 1 });
  await choose(base);
  await waitAndTap("开始行军");
  await doing(State.Move);
  world.skipTime(war().getSurplusMoveTime(me.playerId));
  await doing(State.StandBy);
  const [rival] = field.members.filter(({ guildId }) => guildId !== me.guildId).sort((a, b) => b.fightCap - a.fightCap) as [Member];
  Object.assign(rival, { doing: Doing.Normal, end: 0, gridId: base });
  field.pushToAll(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(rival) });
  await waitAndTap("敌方 1", "operateBtn");
  await doing(State.Fight);
  world.skipTime(15);
  await doing(State.Dead);
  const list = UIMgr.Ins.getView("GuildFortressMainView")!.getElm("moveInfoList")!;
  // No time counts down to a return.
  await until(() => list.getComponentsInChildren(GameLabel).some(({ string }) => string === "已倒下"));
  expect(list.getComponentsInChildren(GameLabel).filter(({ string }) => string.includes(":"))).toEqual([]);
  const before = diamonds();
  await waitAndTap("rebornRightNowBtn");
  await until(() => diamonds() === before - 20);
  await waitAndTap("confirmBtn");
  await doing(State.StandBy);
});

test("who beats a visitor can watch it again; who rests is back after two minutes, as fresh as at first", async () => {
  const { world } = game.server;
  warRecord(world).lived = world.now + 1e6;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  const rival = field.members.find(({ guildId }) => guildId !== me.guildId)!;
  const heroes = lineUp(field.playerOf(rival)!, Feature.GuildFortressWarfield);
  const lives = Object.fromEntries(heroes.map(({ uuid }, i) => [uuid!, i ? 0 : 1]));
  Object.assign(rival, { doing: Doing.Normal, end: 0, gridId: me.gridId, lives });
  field.pushToAll(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(rival) });
  await choose(me.gridId);
  await waitAndTap("敌方 1", "operateBtn");
  await doing(State.Fight);
  world.skipTime(15);
  await until(() => war().getPlayerInfo(rival.playerId)!.curState === State.Dead);
  await doing(State.StandBy);
  await waitAndTap("warLogBtn", "btn_check", "watchBtn");
  await onScreen("BattleReplayView");
  for (const name of ["BattleReplayView", "GuildFortressWarDetailView", "GuildForTressGuildWarReportView"]) UIMgr.Ins.close(name, true);

  await waitAndTap("rebornBtn", "btn_confirm");
  await doing(State.Dead);
  expect(war().myPlayerInfo!.curPower).toBe(90);
  await waitAndTap("warLogBtn");
  await onScreen("GuildForTressGuildWarReportView");
  world.skipTime(120);
  // Nobody is interrupted while reading.
  await doing(State.Init);
  await answered();
  expect(UIMgr.Ins.isOpen("CommonMainTeamFormationView")).toBe(false);
  UIMgr.Ins.close("GuildForTressGuildWarReportView", true);
  await waitAndTap("confirmBtn");
  await doing(State.StandBy);
  expect(war().myPlayerInfo).toMatchObject({ curPower: 100, life: 4 });
  openScreen("GuildFortressPlayerInfoView", { playerId: me.playerId });
  const bars = (): number[] =>
    UIMgr.Ins.getView("GuildFortressPlayerInfoView")!.root!.getComponentsInChildren(ProgressBar).map(({ progress }) => progress);
  await onScreen("GuildFortressPlayerInfoView");
  await until(() => bars().length === 5);
  expect(Math.min(...bars())).toBeCloseTo(1);
  // Each hero shows with what lives in his tank.
  const tell = vi.fn<(reply: HeroInfoR) => void>();
  GuildFortressProxy.Ins.GetGuildFortressHeroInfoRequest({ playerId: me.playerId }, [tell]);
  await until(() => tell.mock.calls.length);
  expect([...tell.mock.calls[0]![0].heroList!].some(({ fishList }) => fishList?.length)).toBe(true);
});

test("in the selected building, fighters stand by arrival; their list has the strongest first", async () => {
  const { world } = game.server;
  warRecord(world).lived = world.now + 1e6;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  const rivals = field.members.filter(({ guildId }) => guildId !== me.guildId).sort((a, b) => a.fightCap - b.fightCap).slice(0, 3);
  for (const rival of rivals) {
    Object.assign(rival, { doing: Doing.Normal, end: 0, gridId: me.gridId });
    field.pushToAll(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(rival) });
  }
  const idsOf = (rows: readonly unknown[]): number[] => (rows as { playerId: number }[]).map(({ playerId }) => playerId);
  const inside = () => idsOf(UIMgr.Ins.getView("GuildFortressMainView")!.getElm("buildEnemyList")!.getComponent(ListView)!.dataProvider);
  const arrived = rivals.map(({ playerId }) => playerId);
  await choose(me.gridId);
  await until(() => inside().length === 3);
  expect(inside()).toEqual(arrived);
  await waitAndTap("敌方 3");
  await onScreen("GuildFortressBuildPlayerListView");
  const list = UIMgr.Ins.getView("GuildFortressBuildPlayerListView")!.getElm("playerList")!.getComponent(ScrollerListComponent)!;
  expect(idsOf(list.dataProvider)).toEqual(arrived.reverse());
});

test("a lined-up team shows though the answer about it was lost; who is out of the guild by then hears no more of it", async () => {
  const { faults } = game.server.world;
  Object.assign(me, { doing: Doing.Normal, end: 0 });
  field.pushToAll(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(me) });
  await until(() => war().myPlayerInfo!.curState !== State.Init);
  faults.cut = { after: 0, times: 1, of: HeroInfoR };
  war().openFormationView();
  await onScreen("CommonSimpleFormationView");
  const view = UIMgr.Ins.getView("CommonSimpleFormationView")!;
  const board = view.root.getComponentInChildren(HeroFormationChangePosItemComp)!;
  await until(() => board.getCurFormationState().formation.length === 5);

  war()["forgetFormation"]();
  faults.cut = { after: 0, times: 1, of: HeroInfoR };
  war().openFormationView();
  await until(() => !faults.cut!.times);
  const { posts } = guildOf(game.demo, game.server.world)!;
  delete posts[game.demo.playerId];
  posts[Number(Object.keys(posts)[0])] = Post.EGuildPositionTypePresident;
  await reconnected();
  await settled();
  expect(game.notices).toEqual(["你被踢出了联盟"]);
});

const receive = (uuid: string, battleType = BattleType.EBattleTypeGuldFortress): void =>
  BattleModule.Ins.receiveBattle({ info: { uuid }, battleType, isValid: true });

test("of fights that the server sends only the result shows, once nothing else runs, and none stays behind", async () => {
  const uuids = ["sent", "next"];
  const end = registerGame();
  for (const uuid of uuids) receive(uuid);
  expect(UIMgr.Ins.isOpen("BattleResultView")).toBe(false);
  end();
  await onScreen("BattleResultView");
  expect(UIMgr.Ins.isOpen("BattleShellView")).toBe(false);
  UIMgr.Ins.close("BattleResultView", true);
  await until(() => !uuids.some((uuid) => BattleModule.Ins.getBattleByUUID(uuid)));
});

test.each([BattleType.EBattleTypeBattleBack, BattleType.EBattleTypePvP])("no result covers a fight that still loads: %s", (type) => {
  receive("seen", type);
  receive("sent");
  expect([UIMgr.Ins.isOpen("BattleResultView"), BattleModule.Ins.getBattleByUUID("sent")]).toEqual([false, undefined]);
});

test("whoever is asked again whether to rest isn't any more once the rest has come; who can't rest is told so after his yes", async () => {
  const { world } = game.server;
  warRecord(world).lived = world.now + 1e6;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  triggerOn("GuildFortressMainView", "rebornBtn");
  await onScreen("CommonTipsDialog");
  world.faults.delay = 100;
  triggerOn("CommonTipsDialog", "btn_confirm");
  const askAgain = (): void => {
    triggerOn("GuildFortressMainView", "rebornBtn");
    expect(UIMgr.Ins.isOpen("CommonTipsDialog")).toBe(true);
  };
  askAgain();
  await doing(State.Dead);
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
  askAgain();
  expect(game.notices).toEqual([]);
  // What the client refuses by itself needs no error code of a server's tables.
  ErrorCodeLO.store.clear();
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  expect(game.notices).toEqual(["当前无法修整"]);
});

test("a line-up whose answer is lost stands, and shows where to go", async () => {
  game.server.world.faults.cut = { after: 0, times: 1, of: RecoverNLockTeamR_GuildFortress_S2C };
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await until(() => UIMgr.Ins.getView("GuildFortressMainView")!.getElm("buildInfoGp")!.active);
  await doing(State.StandBy);
});

test("a march arrives while the link is cut", async () => {
  const { world, sessions } = game.server;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  await choose(base);
  await waitAndTap("开始行军");
  await doing(State.Move);
  world.faults.cut = { after: 0, times: Infinity };
  for (const session of sessions) session.close();
  await onScreen("NetRecontentView");
  const ask = vi.spyOn(GuildFortressProxy.Ins, "GetWarfieldMembersRequest");
  await game.passTime(war().getSurplusMoveTime(me.playerId) + 3);
  await until(() => ask.mock.lastCall);
  const send = vi.spyOn(SocketMgr.Ins, "send");
  world.faults.cut = undefined;
  await until(() => !UIMgr.Ins.isOpen("NetRecontentView"));
  // The whole field comes anyway.
  expect(send.mock.calls.filter(([, , message]) => message === ask.mock.lastCall![0])).toEqual([]);
  await doing(State.StandBy);
  expect(war().myPlayerInfo!.gridId).toBe(base);
  await waitAndTap("开始进攻");
  await doing(State.Fight);
});

test.each<[string, () => void]>([
  ["a fight ends", () => {
    game.server.world.faults.cut = { after: 0, times: 1, of: MemberStateBroadcastP_GuildFortress_S2C };
  }],
  ["he orders one", () => {
    const loseOrder = (): void => game.server.sessions.forEach((session) => session.close());
    vi.spyOn(GuildFortressProxy.Ins, "FightRequest").mockImplementationOnce(loseOrder as never);
  }],
])("who attacks by himself goes on, though the link breaks as %s", async (_, breakLink) => {
  const { world } = game.server;
  const { loginCount } = SocketMgr.Ins;
  field.record.grids[base]!.hp = 20;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  await choose(base);
  await waitAndTap("开始行军", "autoFightBuildGp");
  await game.passTime(me.end - world.now);
  await doing(State.Fight);
  breakLink();
  await game.passTime(me.end - world.now);
  await until(() => SocketMgr.Ins.loginCount > loginCount);
  await until(() => me.power === 90);
});

test("whoever should long have arrived is asked for, if the news of it is lost", async () => {
  const { world } = game.server;
  warRecord(world).lived = world.now + 1e6;
  const rival = field.members.find(({ guildId }) => guildId !== me.guildId)!;
  Object.assign(rival, { doing: Doing.Move, from: rival.gridId, gridId: base, steps: 1, start: world.now, end: world.now + 10 });
  field.pushToAll(MemberStateBroadcastP_GuildFortress_S2C, { member: field.infoOf(rival) });
  const seen = () => war().getPlayerInfo(rival.playerId)!.curState;
  await until(() => seen() === State.Move);
  Object.assign(rival, { doing: Doing.Normal, end: 0 });
  await game.passTime(15);
  await until(() => seen() === State.StandBy);
});

test("reports go on after a new snapshot has taken one away, and a head in a tip opens its fighter's panel", async () => {
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  const tips = UIMgr.Ins.getView("GuildFortressBattleInfoTipsView")!;
  const rival = field.record.guilds.find(({ id }) => id !== me.guildId)!.id;
  const take = (ownerGuildId: number): void => war().updateGridInfo({ id: base, ownerGuildId, hp: 10 });
  take(me.guildId);
  war().broadcastInfoList.clear();
  await until(() => tips.getElm("broadcastMsgBg")!.scaleX === 1);
  take(rival);
  await until(() => tips.getElm("broadcastMsg")!.getComponent(GameRichText)!.string);
  war().onContinueKillBroadcastPPush({ playerId: me.playerId, continueKillCount: 3 });
  await waitAndTap("head");
  await onScreen("GuildFortressPlayerInfoView");
});

/** A moment of the day, for the player's clock, too. */
function goTo(hour: number): Promise<void> {
  const { now } = game.server.world;
  return game.passTime(startOfServerDay(now) + hour * 3600 - now);
}

test("at ten in the evening come result, boards and letters; the next morning a leader enrols the guild, no member can", async () => {
  const { demo, server: { world } } = game;
  await waitAndTap("联盟", "guildFortressEntry", "进入战场", "confirmBtn");
  await doing(State.StandBy);
  me.kills = 3;
  me.score = 1000;
  await choose(me.gridId);
  await waitAndTap("我方 1");
  await onScreen("GuildFortressBuildPlayerListView");
  openScreen("GuildForTressGuildWarReportView");
  // The player watches a replay from there.
  const endReplay = registerGame();
  await goTo(22);
  await until(() => GuildFortressModule.Ins.warResult);
  expect(UIMgr.Ins.isOpen("GuildFortressResultView")).toBe(false);
  endReplay();
  await onScreen("GuildFortressResultView");
  expect(GuildFortressModule.Ins.warResult).toMatchObject({ totalKillCount: 3 });
  await onScreen("CommonRankAndRewardPanel");
  // Nothing of the battle stays behind them.
  await until(() => !["GuildFortressBuildPlayerListView", "GuildForTressGuildWarReportView"].some((name) => UIMgr.Ins.isOpen(name)));
  const letters = mailbox(demo).mails.map(({ key }) => key);
  expect(letters).toEqual(expect.arrayContaining([
    Letter.EMailTypeGuildFortressMatched, Letter.EMailTypeGuildFortressRankReward, Letter.EMailTypeGuildFortressRankRewardPersonal,
  ]));
  expect(contentText(Letter.EMailTypeGuildFortressMatched, "[[1,1]]", "")).toContain("王者赛区");
  await waitAndTap("个人排行");
  const places = () => UIMgr.Ins.getView("CommonRankAndRewardPanel")!.root.getComponentsInChildren(GuildFortressRankViewRankItem);
  const servers = (): string[] => places().map(({ ui }) => ui.server_num.string);
  // The player is the first one, and in the own row below the list.
  await until(() => servers().length > 1);
  expect([servers()[0], servers().at(-1)]).toEqual(Array(2).fill(`[S${demo.serverId}]`));
  UIMgr.Ins.close("CommonRankAndRewardPanel", true);
  await waitAndTap("guildFortressEntry", "联盟排行");
  const next = (): string => UIMgr.Ins.getView<GuildFortressEntryView>("GuildFortressEntryView")!.ui.nextTxt.string;
  const dayIn = (days: number): string => TimerManager.Ins.format(world.now + days * 24 * 3600, "M.d");
  expect(next()).toBe(`下一场战斗：${dayIn(1)} 10:00`);
  // Another server may let a week pass between two rounds.
  const round = GuildFortressModule.Ins.warRoundInfo!;
  const { gameId: current = 0, roundInfos } = round;
  [...roundInfos!].find(({ gameId }) => gameId === current + 1)!.startZeroTime! += 6 * 24 * 3600;
  GuildFortressModule.Ins.dispatchEvent(GuildFortressModuleEventType.WarFieldIdUpdate);
  expect(next()).toBe(`下一场战斗：${dayIn(7)} 10:00`);
  // On a season's last day the next one's rounds aren't known yet.
  round.roundInfos = roundInfos!.filter(({ gameId = 0 }) => gameId <= current);
  GuildFortressModule.Ins.dispatchEvent(GuildFortressModuleEventType.WarFieldIdUpdate);
  expect(next()).toBe(`下一场战斗：${dayIn(1)} 10:00`);
  // Strength decides between those with as many points, also for the first places.
  const board = UIMgr.Ins.getView("GuildFortressEntryView")!.getElm("rankList")!;
  await until(() => board.getComponentsInChildren(GuildFortressRankViewRankItem)[0]?.ui.richText.string.startsWith("战力："));
  // Another board begins with its first place, however far down the player has read.
  const list = board.getComponentsInChildren(ScrollerListComponent)[0]!;
  list.scrollToIndex(5);
  await waitAndTap("个人排行");
  expect(list.scrollerView.getScrollOffset().y).toBe(0);
  await waitAndTap("联盟排行");
  // News of the round leave the board where it is.
  await outcome(GuildFortressProxy.Ins.GetRoundTimeRequest());
  // So does the late answer for another tab.
  GuildFortressModule.Ins.updateRankData(current, Board.RankingTypeGuildFortressPersonal, {});
  expect(board.active).toBe(true);
  // What members did is read as of a war that is over.
  const asked = vi.spyOn(GuildFortressProxy.Ins, "GetPersonalFightRecordRequest");
  await waitAndTap("checkBtn", "btn_check");
  await onScreen("GuildFortressWarDetailView");
  expect(asked.mock.calls[0]![0]).toMatchObject({ gameId: GuildFortressModule.Ins.curGameId });
  for (const name of ["GuildFortressWarDetailView", "GuildForTressGuildWarReportView"]) UIMgr.Ins.close(name, true);
  // Nobody fought on Monday.
  const module = GuildFortressModule.Ins;
  await waitAndTap(TimerManager.Ins.format(module.warRoundInfo!.roundInfos!.get(0)!.startZeroTime!, "M.d"));
  await until(() => UIMgr.Ins.getView("GuildFortressEntryView")!.getElm("rankFailTipsGp")!.active);
  expect(UIMgr.Ins.getView<GuildFortressEntryView>("GuildFortressEntryView")!.ui.rankTabBar.currentIndex).toBe(1);
  UIMgr.Ins.close("GuildFortressEntryView", true);

  await goTo(24 + 2);
  await until(() => module.gameStateInfo.state === Phase.Register);
  const guild = guildOf(demo, world)!;
  const { posts, devotes } = guild;
  const post = posts[demo.playerId]!;
  posts[demo.playerId] = Post.EGuildPositionTypeOridinary;
  expect(await outcome(GuildFortressProxy.Ins.CheckInRequest())).toBe(Outcome.Refused);
  posts[demo.playerId] = post;
  // Nor can a guild that nobody has signed in for.
  guild.devotes = 0;
  expect(await outcome(GuildFortressProxy.Ins.CheckInRequest())).toBe(Outcome.Refused);
  guild.devotes = devotes;
  await waitAndTap("guildFortressEntry");
  expect(module.isGuildRegister).toBe(false);
  await waitAndTap("报名");
  await until(() => module.isGuildRegister);

  // The device sleeps from the matching until the battle has long begun.
  await goTo(9.7);
  await until(() => module.gameStateInfo.state === Phase.MatchWatch && module.warFieldId);
  await goTo(11);
  await until(() => module.gameStateInfo.state === Phase.FightNormal);
  await doing(State.Init);
});

test("the boards of a monthly war that is over know at first sight that the player's guild was in it", async () => {
  const { demo, server: { world } } = game;
  const round = GuildFortressModule.Ins.warRoundInfo!.roundInfos!.get(0)!;
  round.isMonth = true;
  const { id, name, icon, avatar, serverId } = guildOf(demo, world)!;
  const guilds = [{ id, name, icon, avatar, serverId, score: 9, fightCap: 1 }];
  warRecord(world).past.push({ gameId: round.gameId!, fields: [{ guilds, players: guilds }], members: {}, fights: [] });
  openScreen("GuildFortressEntryView");
  await waitAndTap(TimerManager.Ins.format(round.startZeroTime!, "M.d"), "联盟排行", "checkBtn");
  await onScreen("GuildForTressGuildWarReportView");
});

test("the entrance leads to today's war and its guilds, though it opens before the rounds are known", async () => {
  GuildFortressModule.Ins.warRoundInfo = undefined;
  openScreen("GuildFortressEntryView");
  await onScreen("GuildFortressEntryView");
  await outcome(GuildFortressProxy.Ins.GetRoundTimeRequest());
  await waitAndTap("flag");
  await onScreen("GuildFortressGuildDetailView");
  UIMgr.Ins.close("GuildFortressGuildDetailView", true);
  await waitAndTap("进入战场");
  await onScreen("GuildFortressMainView");
});

test("a guild that signs up by itself needn't be signed up once registration begins", async () => {
  const module = GuildFortressModule.Ins;
  await goTo(24);
  await until(() => module.gameStateInfo.state === Phase.Close);
  await outcome(GuildFortressProxy.Ins.SetAutoCheckInRequest({ set: true }));
  expect(module.isGuildRegister).toBe(false);
  await goTo(24 + 1);
  await until(() => module.isGuildRegister);
});

const isResultShown = (): boolean => UIMgr.Ins.isOpenAndShowed("GuildFortressResultView");

test("on Sundays a guild that has fought that week is in, and no other is called to sign up", async () => {
  const module = GuildFortressModule.Ins;
  await goTo(4 * 24 + 2);
  // First comes the result of the war that has ended meanwhile, with its boards.
  await until(isResultShown);
  UIMgr.Ins.close("GuildFortressResultView", true);
  await onScreen("CommonRankAndRewardPanel");
  UIMgr.Ins.close("CommonRankAndRewardPanel", true);
  await until(() => module.isMonth && module.gameStateInfo.state === Phase.Register && module.isGuildRegister);
  await waitAndTap("联盟", "guildFortressEntry", "已报名");
  expect(game.notices).toEqual(["您所在的联盟已经报名"]);

  const { past, entries } = warRecord(game.server.world);
  past.length = 0;
  for (const round of Object.keys(entries)) delete entries[Number(round)];
  module.getCurGameCheckInInfo();
  await until(() => !module.isGuildRegister);
  expect(module.checkRegisterCondition() && module.checkRegisterPermission()).toBe(true);
  expect(NoticeMgr.Ins.isNoticeShow(NoticeType.GuildFortressRegister)).toBe(false);
});

const resultText = (): string => UIMgr.Ins.getView("GuildFortressResultView")!.getElm("attactPlayerTxt")!.getComponent(GameLabel)!.string;

test("a result that had to wait is of its own war, whatever has come since, and so are the boards behind it", async () => {
  const module = GuildFortressModule.Ins;
  await until(() => module.curGameId);
  const round = module.curGameId;
  UIMgr.Ins.open("MailMainPanel", UILayerType.View);
  await onScreen("MailMainPanel");
  me.kills = 3;
  await goTo(22);
  await until(() => module.warResult);
  await goTo(24 + 1);
  await until(() => module.curGameId > round);
  module.warResult = { guildRank: 0, totalKillCount: 0 };
  const asked = vi.spyOn(GuildFortressProxy.Ins, "GetRankInfoRequest");
  UIMgr.Ins.close("MailMainPanel", true);
  await onScreen("GuildFortressResultView");
  await until(() => resultText() === "个人击杀：3");
  UIMgr.Ins.close("GuildFortressResultView", true);
  await until(() => asked.mock.calls.length);
  expect(asked.mock.calls[0]![0]).toMatchObject({ gameId: round });
});

test("each war that ends shows its result, though the news names no war, and the boards of the present one", async () => {
  const { demo, server: { world } } = game;
  const asked = vi.spyOn(GuildFortressProxy.Ins, "GetRankInfoRequest");
  for (const totalKillCount of [3, 5]) {
    openScreen("GuildFortressMainView");
    await onScreen("GuildFortressMainView");
    world.push(demo, WarfieldActivityEndP_GuildFortress_S2C, { guildRank: 1, guildScore: 10, totalKillCount });
    await until(isResultShown);
    await until(() => resultText() === `个人击杀：${totalKillCount}`);
    UIMgr.Ins.close("GuildFortressResultView", true);
    await until(() => asked.mock.calls.length);
    expect(asked.mock.calls[0]![0]).toEqual({ gameId: 0, rankType: Board.RankingTypeGuildFortressGuild });
    asked.mockClear();
    UIMgr.Ins.close("CommonRankAndRewardPanel", true);
  }
});

test.each<[string, () => Promise<void>]>([
  ["his link is away", async () => {
    const { world, sessions } = game.server;
    world.faults.cut = { after: 0, times: Infinity };
    for (const session of sessions) session.close();
    await onScreen("NetRecontentView");
    await goTo(22);
    // Nothing else is reported of it.
    world.demo.offlineDt = world.now;
    world.faults.cut = undefined;
    await reconnected();
    await until(isResultShown);
  }],
  ["he's away for the night, and leaves again before anything follows its report", async () => {
    await logInAgain(() => UIMgr.Ins.isOpenAndShowed("HangupBattleOfflineRewardView"), () => goTo(24 + 7));
    await logInAgain(isResultShown);
  }],
])("a war that ends while %s shows its result once he's back, and not at the next login", async (_, missWar) => {
  await until(() => GuildFortressModule.Ins.curGameId);
  const round = GuildFortressModule.Ins.curGameId;
  me.kills = 3;
  await missWar();
  await until(() => resultText() === "个人击杀：3");
  const asked = vi.spyOn(GuildFortressProxy.Ins, "GetRankInfoRequest");
  UIMgr.Ins.close("GuildFortressResultView", true);
  await until(() => asked.mock.calls.length);
  expect(asked.mock.calls[0]![0]).toMatchObject({ gameId: round });

  await logInAgain(() => GuildFortressModule.Ins.warRoundInfo?.ended);
  // It would come before other news, which then had to wait.
  let isNext = false;
  whenHome("CommonRewardPreviewView", () => void (isNext = true), PopUp.News);
  await until(() => isNext);
});

test("who leaves the guild leaves its battle", async () => {
  const { demo, server: { world } } = game;
  guildOf(demo, world)!.posts[demo.playerId] = Post.EGuildPositionTypeOridinary;
  operate(Deed.Quit);
  await until(() => !GuildModule.Ins.isJoinGuild);
  expect([war().myPlayerInfo, GuildFortressModule.Ins.warFieldId]).toEqual([undefined, 0]);
});
