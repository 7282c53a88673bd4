import { randomUUID } from "node:crypto";
import { beforeEach, expect, test, vi } from "vitest";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { EditBox } from "@/engine/components/EditBox";
import { List } from "@/extension/basecore/List";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { BattleMgr } from "@/module/battle/BattleMgr";
import { BattleModule } from "@/module/battle/BattleModule";
import { openScreen } from "@/module/common/openScreen";
import { FriendModule } from "@/module/friend/FriendModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { TeamCaptainInviteListItemComp } from "@/module/TeamExpeditionModule/TeamCaptainInviteView";
import {
  teamDot, TeamExpeditionModule, TeamExpeditionModuleEventType, TeamPlayerState,
} from "@/module/TeamExpeditionModule/TeamExpeditionModule";
import { TeamTeamMemberAddListItemComp, TeamTeamMemberAddTeamMemberComp } from "@/module/TeamExpeditionModule/TeamTeamMemberAddView";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import {
  type TeamExpeditionInfo_TeamExpedition_S2C as Info, TeamType_TeamExpedition_Enum as Type,
} from "@/proxy/proto/TeamExpeditionProto";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { TeamExpeditionProxy } from "@/proxy/proxy/TeamExpeditionProxy";
import { friendsOf } from "../../server/friend/friends";
import { duel } from "../../server/modes/fight";
import type { Player } from "../../server/Player";
import { baseInfo } from "../../server/profile";
import { lastOnline, markActive } from "../../server/resident/residents";
import { admit, allTeams, apply, canJoin, createTeam, dismiss, invite, pushTeam, type Team, teamOf } from "../../server/team/teams";
import { onScreen, until } from "../support/client";
import { outcome, settled, startGame, trigger, triggerOn, waitAndTap } from "../support/game";

const TYPE = Type.TeamBoss;
const state = (): TeamPlayerState => TeamExpeditionModule.Ins.getSelfState(TYPE);
const game = startGame("demo", () => TeamExpeditionModule.Ins.getTeamInfo(TYPE));
// Residents answer, apply and invite as time goes by: it does so only where a test puts the clock forward.
beforeEach(() => void vi.spyOn(Date, "now").mockReturnValue(Date.now()));

const residents = (): readonly Player[] => game.server.world.residentsOf(1);
/** Nobody plays them, and they are in no team yet. */
const free = (): Player[] => residents().filter((one) => !teamOf(one, TYPE, game.server.world));

test("a captain decides who joins, hands over the lead, and leaves", async () => {
  const { demo, notices, server: { world } } = game;
  openScreen("CreatorTeamView", TYPE);
  await onScreen("CreatorTeamView");
  const box = UIMgr.Ins.getView("CreatorTeamView")!.getElm("fightEditBox")!.getComponent(EditBox)!;
  box.string = "9999";
  await waitAndTap("创 建");
  expect(notices).toEqual(["请输入正确的限制关卡"]);
  box.string = "10";
  await waitAndTap("申请需要我同意", "创 建");
  await until(() => state() === TeamPlayerState.captain && !UIMgr.Ins.isOpen("CreatorTeamView"));
  const team = teamOf(demo, TYPE, world)!;
  expect([team.stage, team.takesAll, team.isPublic]).toEqual([10, false, true]);

  const [weak, ...strong] = [free()[0]!, ...free().slice(-2)];
  expect(() => apply(team, weak, world)).toThrow();
  for (const one of strong) apply(team, one, world);
  await until(() => TeamExpeditionModule.Ins.applicationsOf(TYPE).length === 2);
  openScreen("TeamHallMainView", { teamType: TYPE, captainArgs: true });
  await onScreen("TeamHallMainView");
  await settled();
  const [time, button] = ["onlineLb", "noBtn"].map((name) => UIMgr.Ins.getView("TeamHallMainView")!.root.find(name)!.worldRect);
  expect(time!.x + time!.width).toBeLessThan(button!.x);
  await waitAndTap("同意");
  await until(() => team.members.length === 2);
  await waitAndTap("拒绝");
  await until(() => !TeamExpeditionModule.Ins.checkCaptainAppListHas(TYPE));
  expect(Object.keys(team.applicants)).toEqual([]);

  TeamExpeditionModule.Ins.transLeaderRequest(TYPE, team.members[1]!);
  await until(() => state() === TeamPlayerState.TeamMember);
  // Whoever leads no longer can't send anybody away.
  const other = { teamType: TYPE, playerId: team.leader };
  expect(await outcome(TeamExpeditionProxy.Ins.TickMemberRequest(other))).toBe(Outcome.Refused);
  TeamExpeditionModule.Ins.quitTeamRequest({ teamType: TYPE });
  await until(() => state() === TeamPlayerState.unTeam);
  expect(team.members).not.toContain(demo.playerId);
});

test("who opens the panel again before the answer finds it closed once the team is there", async () => {
  openScreen("CreatorTeamView", TYPE);
  await onScreen("CreatorTeamView");
  game.server.world.faults.delay = 300;
  triggerOn("CreatorTeamView", "yesBtn");
  UIMgr.Ins.close("CreatorTeamView", true);
  openScreen("CreatorTeamView", TYPE);
  await until(() => state() === TeamPlayerState.captain);
  await until(() => !UIMgr.Ins.isOpen("CreatorTeamView"));
});

test("who is handed the lead sees who waits, the last one first", async () => {
  const { demo, server: { world } } = game;
  const [captain, ...others] = free() as [Player, ...Player[]];
  const team = createTeam(captain, TYPE, world, {});
  admit(team, demo, world);
  const [last, first] = others.slice(-2).sort((a, b) => a.playerId - b.playerId) as [Player, Player];
  apply(team, first, world);
  world.skipTime(1);
  apply(team, last, world);
  dismiss(team, captain, world);
  await until(() => TeamExpeditionModule.Ins.checkCaptainAppListHas(TYPE));
  const waiting = (): unknown[] => TeamExpeditionModule.Ins.applicationsOf(TYPE).map(({ member }) => member?.baseInfo?.playerId);
  for (let look = 0; look < 2; look++) expect(waiting()).toEqual([last.playerId, first.playerId]);
});

test("who is alone in a team can leave while somebody waits, who hears of it", async () => {
  const { server: { world } } = game;
  const [captain] = free() as [Player];
  const team = createTeam(captain, TYPE, world, {});
  TeamExpeditionModule.Ins.applyTeamRequest(team.id, TYPE, () => {});
  const waits = (): boolean => TeamExpeditionModule.Ins.checkTeamHadApply(TYPE, team.id);
  await until(waits);
  dismiss(team, captain, world);
  await until(() => !waits());
});

test("members know each other's new names, and whoever can be invited is shown as they are now", async () => {
  const { demo, server: { world } } = game;
  const team = createTeam(demo, TYPE, world, {});
  PlayerInfoProxy.Ins.ChangeNameRequest({ name: "Rex" });
  await until(() => TeamExpeditionModule.Ins.getTeamInfo(TYPE)?.teamInfo?.team?.name === "Rex");
  const friend = friendsOf(demo, world).find((one) => canJoin(team, one, world) && lastOnline(one, world.now))!;
  markActive(friend, world.now);
  openScreen("TeamHallMainView", { teamType: TYPE });
  await onScreen("TeamHallMainView");
  const rows = () => UIMgr.Ins.getView("TeamHallMainView")!.root.getComponentsInChildren(TeamCaptainInviteListItemComp);
  await until(() => rows().find(({ ui }) => ui.playerName.string === baseInfo(friend, world).name)?.ui.onlineLb.string === "在线");

  // Long after, they stay in the list while the server is asked once more who can.
  await game.passTime(121);
  FriendModule.Ins.updateFriends(FriendModule.Ins.friendList);
  expect(UIMgr.Ins.getView("TeamHallMainView")!.root.getComponentInChildren(ScrollerListComponent)!.dataProvider).not.toEqual([]);
});

test("whoever was just invited can be invited again, until the list is opened anew", async () => {
  const { demo, notices, server: { world } } = game;
  const team = createTeam(demo, TYPE, world, {});
  pushTeam(team, world);
  await until(() => state() === TeamPlayerState.captain);
  const tapFirst = async (): Promise<void> => {
    await onScreen("TeamHallMainView");
    await settled();
    const row = () => UIMgr.Ins.getView("TeamHallMainView")!.root.getComponentInChildren(TeamCaptainInviteListItemComp);
    trigger(row()!.ui.inviteBtn.node);
    await until(() => row()!.ui.inviteBtn.string === "已邀请");
  };
  openScreen("TeamHallMainView", { teamType: TYPE });
  await tapFirst();
  const [guest] = Object.keys(team.invited);
  delete team.invited[Number(guest)];
  await tapFirst();
  await settled();
  expect([Object.keys(team.invited), notices]).toEqual([[guest], []]);
  UIMgr.Ins.close("TeamHallMainView", true);
  openScreen("TeamHallMainView", { teamType: TYPE });
  await tapFirst();
  expect(notices).toEqual(["已邀请"]);
});

test("who has been sent away has no team, though the server leaves out all that is empty", async () => {
  pushTeam(createTeam(game.demo, TYPE, game.server.world, {}), game.server.world);
  await until(() => state() === TeamPlayerState.captain);
  const { Ins } = TeamExpeditionModule;
  const info = Ins.getTeamInfo(TYPE) as Info;
  const none = { teamType: TYPE, teamInfo: {} };
  // The server says so at once, or after a reconnect, then beside teams that may be newer than the client.
  const infos = List.of([{ ...info, teamType: 99 as Type }, none]);
  for (const tell of [() => Ins.onTeamExpeditionInfoPPush(none), () => Ins.updateAllTeamInfo({ infos })]) {
    Ins.onTeamExpeditionInfoPPush(info);
    expect(state()).toBe(TeamPlayerState.captain);
    tell();
    expect(state()).toBe(TeamPlayerState.unTeam);
  }
});

test("a resident gives the lead back to who is there", async () => {
  const { demo, server: { world } } = game;
  world.addAccount("friend", { password: "", players: {}, recent: [] });
  const team = createTeam(world.addPlayer("friend", 1), TYPE, world, {});
  const [resident] = free() as [Player];
  for (const one of [demo, resident]) admit(team, one, world);
  team.leader = resident.playerId;
  world.skipTime(2);
  expect(team.leader).toBe(demo.playerId);
});

test("who applies waits for the captain, and seconds later leads the team: residents begin no fights", async () => {
  const { demo, notices, server: { world } } = game;
  // Every ninth resident says no.
  for (const team of allTeams(world, 1, TYPE)) if (team.leader % 9 === 0) team.isPublic = false;
  openScreen("TeamHallMainView", { teamType: TYPE });
  await waitAndTap("申请", "已申请");
  expect(notices).toEqual(["已申请"]);
  world.skipTime(8);
  await until(() => state() === TeamPlayerState.captain);
  expect(teamOf(demo, TYPE, world)!.members.length).toBeGreaterThan(1);
});

test("a deleted member still takes a place in a team that can be joined", async () => {
  openScreen("TeamHallMainView", { teamType: TYPE });
  await onScreen("TeamHallMainView");
  await settled();
  const members = List.of([{}, { baseInfo: baseInfo(free()[0]!, game.server.world) as BaseInfo }]);
  TeamExpeditionModule.Ins.getTeamListRResponse([{ team: { id: 1, members } }]);
  const row = UIMgr.Ins.getView("TeamHallMainView")!.root.getComponentInChildren(TeamTeamMemberAddListItemComp)!;
  const places = row.node.getComponentsInChildren(TeamTeamMemberAddTeamMemberComp);
  expect(places.map(({ ui }) => ui.playerInfo.node.active)).toEqual([true, true, false]);
});

test("an invitation goes with the last place, also while the link is cut; with the last one the dot goes", async () => {
  const { demo, server: { world } } = game;
  const isLit = (): boolean => NoticeMgr.Ins.isNoticeShow(teamDot(TYPE));
  const [one, other, third] = free() as [Player, Player, Player];
  const teams = [one, other].map((founder): Team => createTeam(founder, TYPE, world, {}));
  for (const team of teams) invite(team, demo, world);
  await until(() => TeamExpeditionModule.Ins.invitationsOf(TYPE).length === 2 && isLit());
  openScreen("TeamHallMainView", { teamType: TYPE });
  await waitAndTap("收到邀请", "忽略");
  await until(() => TeamExpeditionModule.Ins.invitationsOf(TYPE).length === 1);
  const left = teams.find(({ invited }) => demo.playerId in invited)!;

  world.faults.cut = { after: 0, times: 1 };
  admit(left, third, world);
  admit(left, free()[0]!, world);
  SocketMgr.Ins.close();
  await until(() => !TeamExpeditionModule.Ins.invitationsOf(TYPE).length && !isLit());
});

test("the buttons of an invitation stand beside all five heads", async () => {
  const { demo, server: { world } } = game;
  const GROUP = Type.TeamHangUp;
  const founder = residents().find((one) => !teamOf(one, GROUP, world))!;
  invite(createTeam(founder, GROUP, world, {}), demo, world);
  await until(() => TeamExpeditionModule.Ins.invitationsOf(GROUP).length);
  openScreen("TeamHallMainView", { teamType: GROUP });
  await waitAndTap("收到邀请");
  await settled();
  const [heads, button] = ["teamList", "ignoreBtn"].map((name) => UIMgr.Ins.getView("TeamHallMainView")!.root.find(name)!.worldRect);
  expect(heads!.x + heads!.width).toBeLessThan(button!.x);
});

test("only for whom the event runs is invited, and the last place waits for them, not for a resident", () => {
  const { demo, server: { world } } = game;
  const account = world.addAccount("friend", { password: "", players: {}, recent: [] });
  const friend = world.addPlayer("friend", 1);
  const team = createTeam(demo, TYPE, world, { takesAll: true });
  expect(() => invite(team, friend, world)).toThrow();
  account.isDeveloper = true;
  invite(team, friend, world);
  for (let i = 0; i < 5; i++) world.skipTime(20);
  expect(team.members).toHaveLength(2);
  admit(team, friend, world);
  expect(team.members).toHaveLength(3);
});

test("the boss's page alone shows a team's battles, each with those who have fallen before", async () => {
  const { demo, server: { world } } = game;
  const team = createTeam(demo, TYPE, world, {});
  for (const one of free().slice(-2)) admit(team, one, world);
  await until(() => TeamExpeditionModule.Ins.getTeamInfo(TYPE)?.teamInfo?.team?.members?.length === 3);
  const fight = (groupId: string): string =>
    duel(world, BattleType.EBattleTypeTeamExpedition, { player: demo }, [], { watchers: [demo], groupId }).uuid;
  const dropped = fight(randomUUID());
  const ended = vi.fn();
  TeamExpeditionModule.Ins.addListener(TeamExpeditionModuleEventType.BATTLE_END, ended);
  await until(() => ended.mock.calls.length);
  expect(BattleModule.Ins.getBattleByUUID(dropped)).toBeUndefined();

  vi.spyOn(ActivityModule.Ins, "isViewHasOpen").mockReturnValue(true);
  const group = randomUUID();
  const battles = [0, 1, 2].map(() => fight(group));
  await until(() => BattleModule.Ins.getBattleByUUID(battles[2]!));
  const fallen = battles.map((uuid) => BattleModule.Ins.getBattleByUUID(uuid)!.menberInfo!.filter(({ isDead }) => isDead).length);
  expect(fallen).toEqual([0, 1, 2]);
  for (const uuid of battles) BattleMgr.Ins.endBattle(uuid);
  expect(ended).toHaveBeenCalledTimes(2);
});

test("the server holds what the lists only hide", () => {
  const { demo, server: { world } } = game;
  const team = createTeam(demo, TYPE, world, { stage: 0 });
  expect(() => createTeam(demo, TYPE, world, {})).toThrow();
  const [a, b, c] = free() as [Player, Player, Player];
  admit(team, a, world);
  admit(team, b, world);
  expect(() => admit(team, c, world)).toThrow();
  expect(() => admit(createTeam(c, TYPE, world, {}), a, world)).toThrow();
  dismiss(team, demo, world);
  expect(team.leader).toBe(a.playerId);
  for (const one of [a, b]) dismiss(team, one, world);
  expect(allTeams(world, 1, TYPE)).not.toContain(team);
});
