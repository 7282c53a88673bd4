import { expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { TeamExpeditionModule, TeamPlayerState } from "@/module/TeamExpeditionModule/TeamExpeditionModule";
import { TeamMemberItem } from "@/module/TeamExpeditionModule/TeamMemberItem";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { GetTeamExpeditionRewardsR_TeamExpedition_S2C, TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { TeamExpeditionProxy } from "@/proxy/proxy/TeamExpeditionProxy";
import { scores } from "@/rules/activity/scores";
import { IDLE_STEP, teamBoss } from "@/rules/activity/teams";
import { DAY } from "@/rules/serverZone";
import { activityData } from "../../../server/activity/activities";
import { mailbox } from "../../../server/mails";
import { admit, createTeam, teamOf } from "../../../server/team/teams";
import { onScreen, until } from "../../support/client";
import { closeReward, diamonds, outcome, startGame, waitAndTap } from "../../support/game";

const game = startGame("demo", () => ActivityModule.Ins.getData(Act.TeamHangUp) && TeamExpeditionModule.Ins.getTeamInfo(Type.TeamBoss));
const passed = (): number => TeamExpeditionModule.Ins.getTeamInfo(Type.TeamBoss)?.sectionId ?? 0;

test("a captain leads the team from boss to boss, and each section pays once", async () => {
  const { demo, notices, server: { world } } = game;
  ActivityModule.Ins.openViewByCode(Act.TeamBoss);
  await waitAndTap("挑战");
  expect(passed()).toBe(0);
  await waitAndTap("创建队伍", "创 建");
  await until(() => TeamExpeditionModule.Ins.getSelfState(Type.TeamBoss) === TeamPlayerState.captain);
  await waitAndTap("挑战");
  await until(() => passed() === 1);
  await until(() => UIMgr.Ins.isOpenAndShowed("BattleResultView"));
  UIMgr.Ins.close("BattleResultView", true);
  const before = diamonds();
  await waitAndTap("btn_rewards", "领取");
  await closeReward();
  expect(diamonds()).toBeGreaterThan(before);
  const team = teamOf(demo, Type.TeamBoss, world)!;
  const member = world.residentsOf(1).find((one) => !teamOf(one, Type.TeamBoss, world))!;
  admit(team, member, world);
  UIMgr.Ins.close("ActView370RewardView", true);
  // Residents soon give the lead back.
  vi.spyOn(Date, "now").mockReturnValue(Date.now());
  await waitAndTap("转让");
  await until(() => TeamExpeditionModule.Ins.getSelfState(Type.TeamBoss) === TeamPlayerState.TeamMember);
  expect(TeamExpeditionModule.Ins.getTeamInfo(Type.TeamBoss)?.teamInfo?.team?.name).toBe(member.name);
  expect(UIMgr.Ins.isOpen("OtherPlayerInfoPanel")).toBe(false);
  const places = UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(TeamMemberItem);
  expect(places.map(({ data }) => data.playerInfo?.name)).toEqual([demo.name, member.name, undefined]);
  await waitAndTap("挑战");
  expect([passed(), notices]).toEqual([1, []]);
  world.skipTime(2);
  expect(team.leader).toBe(demo.playerId);
  await until(() => TeamExpeditionModule.Ins.getSelfState(Type.TeamBoss) === TeamPlayerState.captain);
  for (const sectionId of [1, 2]) {
    expect(await outcome(TeamExpeditionProxy.Ins.GetTeamExpeditionRewardsRequest({ sectionId }))).toBe(Outcome.Refused);
  }
});

test("a section's reward is offered no more once it's paid, though the answer was lost", async () => {
  const { demo, server: { world } } = game;
  activityData(teamBoss, Act.TeamBoss, demo, world)!.currentId = 3;
  TeamExpeditionModule.Ins.askData();
  await until(() => passed() === 2);
  ActivityModule.Ins.openViewByCode(Act.TeamBoss);
  await waitAndTap("btn_rewards");
  const offered = (): number => UIMgr.Ins.getView("ActView370RewardView")!.root.getComponentsInChildren(GameLabel)
    .filter(({ string, node }) => string === "领取" && node.activeInHierarchy).length;
  for (const isLost of [false, true]) {
    const before = offered();
    const cut = { after: 0, times: Number(isLost), of: GetTeamExpeditionRewardsR_TeamExpedition_S2C };
    world.faults.cut = cut;
    await waitAndTap("领取");
    if (!isLost) await closeReward();
    await until(() => !cut.times && offered() === before - 1);
  }
});

test("who stays in the game as another boss comes begins with its first section", async () => {
  const { demo, server: { world } } = game;
  activityData(teamBoss, Act.TeamBoss, demo, world)!.currentId = 3;
  TeamExpeditionModule.Ins.askData();
  await until(() => passed() === 2);
  world.skipTime(7 * DAY);
  await until(() => !passed());
});

test("a chest fills while the team idles, the faster the more are in it", async () => {
  const { demo, notices, server: { world } } = game;
  ActivityModule.Ins.openViewByCode(Act.TeamHangUp);
  // Players who haven't started to idle have no data.
  for (const data of [{}, ActivityModule.Ins.getData(Act.TeamHangUp)]) {
    ActivityModule.Ins.setData(Act.TeamHangUp, data);
    await waitAndTap("领取", "btn_chest");
  }
  expect(notices).toEqual(Array(4).fill("挂机时间太短，不可领取奖励"));
  const team = createTeam(demo, Type.TeamHangUp, world, {});
  for (const one of world.residentsOf(1).filter((other) => !teamOf(other, Type.TeamHangUp, world)).slice(0, 4)) admit(team, one, world);
  await until(() => TeamExpeditionModule.Ins.getTeamInfo(Type.TeamHangUp)?.teamInfo?.team?.members?.length === 5);
  const start = ActivityModule.Ins.getData(Act.TeamHangUp) as number;
  world.skipTime(3 * IDLE_STEP);
  const [[[[, money, num]]]] = ActivityModule.Ins.getInfo(Act.TeamHangUp)!.config;
  const before = demo.holdings.money[money] ?? 0;
  ActivityModule.Ins.doCommonOperation({ code: Act.TeamHangUp });
  await closeReward();
  expect(demo.holdings.money[money]! - before).toBe(3 * num);
  await until(() => (ActivityModule.Ins.getData(Act.TeamHangUp) as number) > start);
});

test("what the members score together comes by letter, each mark once", async () => {
  const { demo, server: { world } } = game;
  const letters = (): number => mailbox(demo).mails.filter(({ key }) => key === Letter.EMailTypeTeamExpedition).length;
  createTeam(demo, Type.TeamRecharge, world, {});
  activityData(scores, Act.PersonalRecharge, demo, world)!.score = 160;
  for (const _ of [1, 2]) {
    world.markChanged(demo);
    await until(() => letters() === 2);
  }
  ActivityModule.Ins.openViewByCode(Act.TeamRecharge);
  await onScreen("ActEntranceView");
  const scoresShown = (): string[] => UIMgr.Ins.getView("ActEntranceView")!.root.getComponentsInChildren(GameLabel)
    .filter(({ string, node }) => string.startsWith("积分：") && node.activeInHierarchy).map(({ string }) => string);
  TeamExpeditionModule.Ins.askData();
  await until(() => scoresShown().join() === "积分：160,积分：0,积分：0,积分：0,积分：0");
  await waitAndTap("btn_rewards", "队伍奖励");
});
