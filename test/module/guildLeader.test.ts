import { expect, test } from "vitest";
import { GuildTranscriptLO } from "@/config/guild";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { List } from "@/extension/basecore/List";
import { EditBox } from "@/engine/components/EditBox";
import { ListView } from "@/component/ui/list/ListView";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { SentRequest } from "@/extension/socket/SentRequest";
import { awaitBattle } from "@/module/battle/afterBattle";
import { BattleModule } from "@/module/battle/BattleModule";
import { GuildModule, GuildModuleEventType as Event } from "@/module/guild/GuildModule";
import type { GuildTrainingCenterView } from "@/module/guild/GuildTrainingCenterView";
import type { GuildTranscriptMainView } from "@/module/guild/GuildTranscriptMainView";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EGuildPositionType_Guild_Enum as Post } from "@/proxy/proto/GuildProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";
import { GuildTranscriptProxy } from "@/proxy/proxy/GuildTranscriptProxy";
import { ErrorCode, refuse } from "../../server/errors";
import guildFamily from "../../server/families/guild";
import { guildOf } from "../../server/guild/guilds";
import { onScreen, until } from "../support/client";
import { answered, closeReward, holdAnswers, logInAgain, settled, startGame, waitAndTap } from "../support/game";
import { step } from "../support/scene";
import { tryTap } from "../support/walk";

const TICKET = 30000184;
const game = startGame("demo", () => GuildModule.Ins.guildTranscriptInfo);
const guild = () => guildOf(game.demo, game.server.world)!;
/** Goes to the guild from whatever has opened by itself, and taps these there. */
async function enter(...names: string[]): Promise<void> {
  JumpMgr.Ins.jumpTo(Feature.Guild);
  await waitAndTap(...names);
}
const type = (screen: string, box: string, text: string): void => {
  UIMgr.Ins.getView(screen)!.getElm(box)!.getComponent(EditBox)!.string = text;
};

test("a president takes an applicant in, gives them a post and sees them out; name, notice and flag change", async () => {
  const [applicant] = Object.keys(guild().applicants).map(Number);
  await enter("管理中心", "applyBtn", "acceptBtn");
  expect(guild().posts[applicant!]).toBe(Post.EGuildPositionTypeOridinary);
  await waitAndTap("rejectBtn", "暂无申请");
  UIMgr.Ins.close("GuildApplicantListView", true);
  const member = (): object => ({ ...GuildModule.Ins.getMemberByPlayerId(applicant!) });
  const choose = async (deed: string): Promise<void> => {
    GuildModule.Ins.dispatchEvent(Event.SelectGuildMemberOperateBtn, member());
    let frames = 0;
    await until(() => frames++ > 2);
    await waitAndTap(deed);
  };
  const isMenuOpen = (): boolean => UIMgr.Ins.getView("GuildManagerCenterView")!.getElm("operationGp")!.active;
  GuildModule.Ins.dispatchEvent(Event.SelectGuildMemberOperateBtn, member());
  GuildModule.Ins.getGuildBaseInfo();
  await answered();
  expect(isMenuOpen()).toBe(true);
  GuildModule.Ins.dispatchEvent(Event.SelectGuildMemberOperateBtn, member());
  expect(isMenuOpen()).toBe(false);
  await choose("任命长老");
  expect(guild().posts[applicant!]).toBe(Post.EGuildPositionTypePresbyter);
  await choose("踢出联盟");
  await waitAndTap("确 定");
  expect(guild().posts[applicant!]).toBeUndefined();

  await waitAndTap("nameBtn");
  type("GuildUpdateNameView", "nameEdt", "Top Dogs");
  await waitAndTap("confirmBtn", "noticeBtn");
  type("GuildUpdateNoticeView", "noticeEdt", "Good dogs only");
  await waitAndTap("confirmBtn", "flagBtn", "旗帜图标");
  const pieces = UIMgr.Ins.getView("GuildUpdateRecruitmentView2")!.getElm("pieces")!.getComponent(ListView)!;
  const { avatar } = pieces.dataProvider[4].guildAvatarCfg;
  GuildModule.Ins.dispatchEvent(Event.SelectGuildAvatar, pieces.dataProvider[4].guildAvatarCfg);
  await waitAndTap("保 存");
  await until(() => !UIMgr.Ins.isOpen("GuildUpdateRecruitmentView2"));
  expect(guild()).toMatchObject({ name: "Top Dogs", notice: "Good dogs only", avatar });

  const members = [...GuildModule.Ins.memberList];
  GuildModule.Ins.dispatchEvent(Event.SelectGuildMemberOperateBtn, members[1]!);
  expect(isMenuOpen()).toBe(true);
  // The list may move beneath the menu.
  delete guild().posts[members.at(-1)!.baseInfo!.playerId!];
  GuildModule.Ins.getGuildBaseInfo();
  await answered();
  expect(isMenuOpen()).toBe(false);
});

test("deleted players whom the server still lists count as members, and hide none of the others; nobody counts twice", () => {
  const { Ins } = GuildModule;
  const [me, ...others] = [...Ins.memberList];
  const applyList = List.of([{ applyDt: 1 }, ...Ins.applicants]);
  Ins.guildUpdate({ ...Ins.lastUpdate, memberList: List.of([{ position: Post.EGuildPositionTypePresbyter }, {}, me!, me!]), applyList });
  // Some servers send a list alone.
  GuildProxy.Ins.GetApplyListRResponse!({ applyList }, []);
  expect(others.length).toBeGreaterThan(0);
  expect([[...Ins.memberList], Ins.memberCount, Ins.applicants.length]).toEqual([[me], 3, applyList.length - 1]);
});

test("levels of a skill cost what their button says, also if both buttons are tapped before the answer", async () => {
  const held = (): number => game.demo.holdings.money[Currency.EPropertyTypeDevote]!;
  const before = held();
  await enter("训练中心");
  const { learnMoreBtn } = UIMgr.Ins.getView<GuildTrainingCenterView>("GuildTrainingCenterView")!.ui;
  const price = Number(learnMoreBtn.costNum!.string.slice(1));
  const deliver = holdAnswers();
  for (const button of ["学5级", "学 习"]) await until(() => tryTap(button));
  deliver();
  await answered();
  expect(before - held()).toBe(price);
});

test("a challenge of the boss is seen, pays once when the battle is over, and puts the player on the list", async () => {
  const held = (): number => WalletModule.Ins.getCurrency(Currency.EPropertyTypeDevote);
  const before = held();
  await enter("boss_plate");
  // Once no more is free, a ticket goes before diamonds. The button says so also while a battle is on its way.
  const { guildTranscriptInfo: today } = GuildModule.Ins;
  awaitBattle(new SentRequest());
  GuildModule.Ins.guildTranscriptInfo = { ...today, num: 2 };
  const { challenge_btn } = UIMgr.Ins.getView<GuildTranscriptMainView>("GuildTranscriptMainView")!.ui;
  expect(challenge_btn.cost).toMatchObject({ code: TICKET, num: 1 });
  GuildModule.Ins.guildTranscriptInfo = today;
  await waitAndTap("challenge_btn");
  const fast = (): void => {
    const { frame } = BattleModule.Ins.getRuntime(BattleType.EBattleTypeGuildTranscript) ?? {};
    if (frame) frame.speed = 20;
  };
  await until(() => (fast(), UIMgr.Ins.isOpenAndShowed("BattleResultView")));
  expect(held()).toBe(before);
  const { killInfo } = GuildModule.Ins.getAllGuildTranscriptBossInfo.getValue(guild().killed + 1)!;
  expect(Array.from(killInfo!, ({ baseInfo }) => baseInfo!.playerId)).toContain(game.demo.playerId);
  UIMgr.Ins.getView("BattleResultView")!.close();
  await closeReward();
  expect([held() > before, held()]).toEqual([true, game.demo.holdings.money[Currency.EPropertyTypeDevote]]);
});

test("a challenge counts although its reply names only the reward", async () => {
  const { Ins } = GuildModule;
  Ins.guildTranscriptInfo = { ...Ins.guildTranscriptInfo, num: 7 };
  GuildTranscriptProxy.Ins.ChallengeGuildTranscriptRResponse!({}, []);
  await until(() => Ins.guildTranscriptInfo?.num !== 7);
});

test("after a lost link the boss is as others have left it", async () => {
  await answered();
  const { Ins } = GuildModule;
  const before = Ins.bossLifeLeft;
  const hunters = guild().hurt[guild().killed + 1]!;
  hunters[Number(Object.keys(hunters)[0])]! += 1000;
  for (const session of game.server.sessions) session.close();
  await until(() => Ins.bossLifeLeft === before - 1000, 20);
});

test("a member whom a faulty server didn't tell of the guild hears of it with the next stage", async () => {
  const { handlers } = guildFamily;
  const { GetPlayerGuild } = handlers;
  handlers.GetPlayerGuild = () => {
    handlers.GetPlayerGuild = GetPlayerGuild;
    refuse(ErrorCode.ServerFault);
  };
  await logInAgain(() => HangUpModule.Ins.challengeInfo);
  await answered();
  expect(GuildModule.Ins.isJoinGuild).toBe(false);
  HangUpModule.Ins.updateChallengeInfo(HangUpModule.Ins.challengeInfo!);
  await until(() => GuildModule.Ins.isJoinGuild && GuildModule.Ins.guildTranscriptInfo);
});

test("who has hurt a boss is told, but not over the next screen", async () => {
  await enter("boss_plate", "首领图鉴");
  const deliver = holdAnswers();
  await until(() => tryTap("伤害排行"));
  UIMgr.Ins.close("GuildTranscriptBossListView", true);
  deliver();
  await settled();
  expect(UIMgr.Ins.isOpen("CommonRankAndRewardPanel")).toBe(false);
  await waitAndTap("首领图鉴", "伤害排行");
  await onScreen("CommonRankAndRewardPanel");
});

test("only the boss that can be fought moves in the list", async () => {
  await enter("boss_plate", "首领图鉴");
  const list = UIMgr.Ins.getView("GuildTranscriptBossListView")!.root;
  const played = (): number[] => list.getComponentsInChildren(RoleSpine).map((model) => model.getCurrent(0)!.playedSeconds);
  const before = played();
  step(0.1);
  expect(played().flatMap((seconds, i) => (seconds === before[i] ? [] : i + 1))).toEqual([guild().killed + 1]);
});

test("the last boss keeps the list of those who have hurt it, also for who comes after its fall", async () => {
  const last = GuildTranscriptLO.rows.at(-1)!.id;
  Object.assign(guild(), { killed: last, hurt: { [last]: { [game.demo.playerId]: 5 } } });
  GuildModule.Ins.clearGuildCache();
  GuildModule.Ins.askData();
  await until(() => GuildModule.Ins.isLastBossKilled);
  await enter("boss_plate");
  await until(() => UIMgr.Ins.getView<GuildTranscriptMainView>("GuildTranscriptMainView")!.ui.list.dataProvider.length === 1);
});

test("members leave packets, of which one can open so many a day", async () => {
  await enter("redEnvelopeBtn");
  for (let left = GuildModule.Ins.getRedEnvelopeNum(); left > 0; left--) {
    expect(GuildModule.Ins.getRedEnvelopeNum()).toBe(left);
    await waitAndTap("openBtn");
    await closeReward();
  }
  await until(() => !UIMgr.Ins.isOpen("GuildRedEnvelopeView"));
  expect(UIMgr.Ins.getView("GuildMainView")!.getElm("redEnvelopeBtn")!.active).toBe(false);
});
