import { isDeepStrictEqual } from "node:util";
import { expect, test, vi } from "vitest";
import { GuildAvatarLO } from "@/config/guild";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import { EditBox } from "@/engine/components/EditBox";
import { ScrollView } from "@/engine/components/ScrollView";
import { Stage } from "@/engine/Stage";
import { GameLabel } from "@/extension/game/GameLabel";
import type { MessageClass } from "@/extension/socket/fields";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { BagNonselectableItemUsePanel } from "@/module/bag/BagItemUseView";
import { BattleReplays } from "@/module/battle/BattleReplays";
import { TeamNamePanel } from "@/module/battleFormation/TeamNamePanel";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import { openScreen } from "@/module/common/openScreen";
import { FriendPetMailDetailPanel } from "@/module/friendPet/FriendPetMailDetailPanel";
import { FriendPetModule } from "@/module/friendPet/FriendPetModule";
import type { GuildLogView } from "@/module/guild/GuildLogView";
import { GuildModule, GuildModuleEventType } from "@/module/guild/GuildModule";
import { HangUpModule } from "@/module/hangup/HangUpModule";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import { FishingBaitDetailView } from "@/module/fishing/view/FishingBaitView";
import { HeroModule } from "@/module/hero/HeroModule";
import type { HeroVoidBindPanel } from "@/module/hero/heroVoid/HeroVoidBindPanel";
import type { HeroRebornPutDownPanel } from "@/module/hero/views/HeroRebornPutDownPanel";
import { HorseModule } from "@/module/horse/HorseModule";
import { MagicalDetailPanel } from "@/module/magical/MagicalDetailPanel";
import { MagicalModule } from "@/module/magical/MagicalModule";
import type { OtherPlayerInfoPanel } from "@/module/player/OtherPlayerInfoPanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import type { SummonerDestinySubView } from "@/module/summoner/SummonerDestinySubView";
import { TeamTeamMemberAddView } from "@/module/TeamExpeditionModule/TeamTeamMemberAddView";
import { touchGoldModule } from "@/module/touchGold/touchModule";
import { ToyMakerPropView } from "@/module/toyMaker/ToyMakerPropView";
import { UsePropR_Bag_S2C } from "@/proxy/proto/BagProto";
import { ModifyBattleFormationNameR_BattleFormation_S2C } from "@/proxy/proto/BattleFormationProto";
import { EnterIntoR_Canyon_S2C } from "@/proxy/proto/CanyonProto";
import { EquipUpSectionR_Equip_S2C } from "@/proxy/proto/EquipProto";
import { FishingEquipSaveAttrR_Fishing_S2C, UseBaitR_Fishing_S2C } from "@/proxy/proto/FishingProto";
import { ActivateFrameR_Frame_S2C } from "@/proxy/proto/FrameProto";
import { DelPetMailR_FriendPet_S2C, ReadPetMailR_FriendPet_S2C } from "@/proxy/proto/FriendPetProto";
import { FriendPetMailType_Friend_Enum as Letter } from "@/proxy/proto/FriendProto";
import { ModifyRequireR_Guild_S2C, SetNoticeR_Guild_S2C } from "@/proxy/proto/GuildProto";
import { HeroArtifactPutDownR_HeroArtifact_S2C, HeroArtifactPutOnR_HeroArtifact_S2C } from "@/proxy/proto/HeroArtifactProto";
import { HeroUpSectionR_Hero_S2C } from "@/proxy/proto/HeroProto";
import { PutDownMagicalR_Magical_S2C } from "@/proxy/proto/MagicalProto";
import { ActivateDestinyR_Summoner_S2C } from "@/proxy/proto/SummonerProto";
import {
  ApplyTeamR_TeamExpedition_S2C, CreateTeamR_TeamExpedition_S2C, TeamType_TeamExpedition_Enum as Team,
} from "@/proxy/proto/TeamExpeditionProto";
import { MakeR_ToyMaker_S2C } from "@/proxy/proto/ToyMakerProto";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { lettersOf, sendPetMail } from "../../server/home/petMails";
import { onScreen, until } from "../support/client";
import { answered, holdAnswers, reconnected, settled, startGame, trigger, triggerOn, waitAndTap } from "../support/game";
import { step } from "../support/scene";
import { openScreen as openDemo } from "../support/screens";
import { tryTap } from "../support/walk";

const game = startGame("demo", () => {
  const lists = [HeroModule.Ins.heroList, HorseModule.Ins.getHorseList, MagicalModule.Ins.treasures];
  return CanyonModule.Ins.stageInfo && lists.every(({ length }) => length);
});

const hero = (type: number) => HeroModule.Ins.getHeroBySubType(type)!;

/** Details of the toy that a hero wears, and of one to wear instead. */
const wornToy = () => {
  const toyInfo = HeroArtifactModule.Ins.artifactList.find(({ heroUuid }) => heroUuid)!;
  return { toyInfo, heroUUid: toyInfo.heroUuid };
};
const freeToy = () => ({ ...wornToy(), toyInfo: HeroArtifactModule.Ins.artifactList.find(({ heroUuid }) => !heroUuid) });

interface Deed {
  screen: string;
  data?: () => unknown;
  /** The tab to choose first. */
  tab?: string;
  /** What to write first, and where. */
  text?: [input: string, text: string];
  button: string;
  reply: MessageClass;
  /** The screen that it leads to. */
  next?: string;
  /** So many more answers are lost on the way back. */
  lost?: number;
}

test.each<Deed>([
  {
    screen: "HeroUpSectionView", data: () => ({ hero: hero(1002) }), button: "upSectionButton",
    reply: HeroUpSectionR_Hero_S2C, next: "HeroUpSectionSuccessView",
  },
  {
    screen: "HeroEquipUpSectionPanel", data: () => ({ equip: HeroEquipModule.Ins.getHeroEquips(hero(1001).uuid)![2] }),
    button: "confirmBtn", reply: EquipUpSectionR_Equip_S2C, lost: 4,
  },
  { screen: "HorseUpStarAutoExchangePanel", data: () => ({ horseCode: 190050001 }), button: "btn_use", reply: UsePropR_Bag_S2C },
  { screen: "BagNonselectableItemUsePanel", data: () => BagNonselectableItemUsePanel.demo, button: "btn_use", reply: UsePropR_Bag_S2C },
  { screen: "MagicalDetailPanel", data: () => MagicalDetailPanel.demo(), button: "offBtn", reply: PutDownMagicalR_Magical_S2C },
  { screen: "ToyDetailView", data: wornToy, button: "btn_off", reply: HeroArtifactPutDownR_HeroArtifact_S2C },
  { screen: "ToyDetailView", data: freeToy, button: "btn_wear", reply: HeroArtifactPutOnR_HeroArtifact_S2C },
  { screen: "TeamNamePanel", data: () => TeamNamePanel.demo, button: "btn_confirm", reply: ModifyBattleFormationNameR_BattleFormation_S2C },
  { screen: "GuildUpdateNoticeView", button: "confirmBtn", reply: SetNoticeR_Guild_S2C },
  { screen: "GuildUpdateRecruitmentView2", text: ["requireEdt", "500"], button: "confirmBtn", reply: ModifyRequireR_Guild_S2C },
  { screen: "FishingBaitDetailView", data: () => FishingBaitDetailView.demo, button: "btn_use", reply: UseBaitR_Fishing_S2C },
  {
    screen: "FriendPetMailDetailPanel", data: () => FriendPetMailDetailPanel.demo(), button: "deleteBtn", reply: DelPetMailR_FriendPet_S2C,
  },
  { screen: "CreatorTeamView", data: () => Team.TeamBoss, button: "yesBtn", reply: CreateTeamR_TeamExpedition_S2C, lost: 12 },
  { screen: "CanyonConfirmFormationView", button: "confirmBtn", reply: EnterIntoR_Canyon_S2C, next: "CanyonBattleView", lost: 1 },
])("$screen goes on once what it asked for is known to be done, though the answer was lost", async ({
  screen, data, text, button, reply, next, lost = 0,
}) => {
  UIMgr.Ins.open(screen, UILayerType.View, data?.());
  await onScreen(screen);
  if (text) UIMgr.Ins.getView(screen)!.getElm(text[0])!.getComponent(EditBox)!.string = text[1];
  const { faults } = game.server.world;
  faults.cut = { after: 0, times: 1, of: reply };
  triggerOn(screen, button);
  await until(() => !faults.cut!.times);
  faults.cut = { after: 0, times: lost };
  expect(UIMgr.Ins.isOpen(screen)).toBe(true);
  await until(() => !UIMgr.Ins.isOpen(screen));
  if (next) await onScreen(next);
});

/** Returns all texts of a screen. */
const textsOf = (screen: string): string[] =>
  UIMgr.Ins.getView(screen)!.root.getComponentsInChildren(GameLabel).flatMap(({ node, string }) => (node.activeInHierarchy ? string : []));

test.each<Deed>([
  { screen: "FishingEquipUpgradeView", button: "_btn_save_attr", reply: FishingEquipSaveAttrR_Fishing_S2C },
  {
    screen: "TeamTeamMemberAddView", data: () => TeamTeamMemberAddView.demo, button: "addBtn", reply: ApplyTeamR_TeamExpedition_S2C,
  },
  { screen: "ToyMakerPropView", data: () => ToyMakerPropView.demo, button: "btn_sure", reply: MakeR_ToyMaker_S2C },
  { screen: "SummonerDestinySubView", button: "activeBtn", reply: ActivateDestinyR_Summoner_S2C },
  { screen: "ModifyAvatarPanel", tab: "头像框", button: "btn_use", reply: ActivateFrameR_Frame_S2C },
])("$screen shows what was done once the game is back, though the answer was lost", async ({ screen, data, tab, button, reply }) => {
  const open = async (): Promise<void> => {
    UIMgr.Ins.open(screen, UILayerType.View, data?.());
    await onScreen(screen);
    if (tab) await waitAndTap(tab);
    await settled();
  };
  await open();
  const before = textsOf(screen);
  game.server.world.faults.cut = { after: 0, times: 1, of: reply };
  trigger(UIMgr.Ins.getView(screen)!.root.find(button));
  await until(() => !game.server.world.faults.cut!.times);
  await reconnected();
  await settled();
  const after = textsOf(screen);
  expect(after).not.toEqual(before);
  UIMgr.Ins.close(screen, true);
  await open();
  expect(after).toEqual(textsOf(screen));
});

test("a new link leaves the number of grabs that the player has chosen, and their place on a page or in a list", async () => {
  const reconnect = async (): Promise<void> => {
    for (const session of game.server.sessions) session.close();
    await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
    await reconnected();
    await settled();
  };
  await openDemo("ToyMakerPropView", until);
  const { count } = UIMgr.Ins.getView<ToyMakerPropView>("ToyMakerPropView")!.ui;
  trigger(count.m1Btn);
  const { num } = count;
  await reconnect();
  expect(count.num).toBe(num);
  UIMgr.Ins.close("ToyMakerPropView", true);

  await openDemo("SummonerDestinySubView", until);
  const path = UIMgr.Ins.getView<SummonerDestinySubView>("SummonerDestinySubView")!.ui.destinyList.getComponent(ScrollView)!;
  path.scrollToOffset({ y: 0 });
  const { y } = path.content!;
  await reconnect();
  expect(path.content!.y).toBe(y);

  const lists = { MagicalSelectPanel: "list", BattleFormationRuneSelectView: "runeList", HighPVPEntranceView: "content" };
  for (const [screen, name] of Object.entries(lists)) {
    await openDemo(screen, until);
    await settled();
    const list = UIMgr.Ins.getView(screen)!.getElm(name)!.getComponent(ScrollView)!;
    list.scrollToOffset({ y: 200 });
    await reconnect();
    expect([screen, list.offsetY]).toEqual([screen, 200]);
    UIMgr.Ins.close(screen, true);
  }
});

test("a guild's new requirement and flag are announced once, though both answers were lost", async () => {
  openScreen("GuildUpdateRecruitmentView2");
  await onScreen("GuildUpdateRecruitmentView2");
  const { avatar } = GuildModule.Ins.playerGuildDetail!.guild!;
  const emblem = GuildAvatarLO.rows.find((piece) => piece.avatar !== avatar && GuildModule.Ins.checkGuildAvatarUnlock(piece).isUnlock);
  GuildModule.Ins.dispatchEvent(GuildModuleEventType.SelectGuildAvatar, emblem!);
  UIMgr.Ins.getView("GuildUpdateRecruitmentView2")!.getElm("requireEdt")!.getComponent(EditBox)!.string = "500";
  game.server.world.faults.cut = { after: 0, times: 1, of: ModifyRequireR_Guild_S2C };
  triggerOn("GuildUpdateRecruitmentView2", "confirmBtn");
  await until(() => !UIMgr.Ins.isOpen("GuildUpdateRecruitmentView2"));
  expect(game.notices.filter((notice) => notice === "修改成功")).toHaveLength(1);
});

test("a screen also goes on when the answer comes after its time, over the same link", async () => {
  openScreen("HeroUpSectionView", { hero: hero(1002) });
  await onScreen("HeroUpSectionView");
  await answered();
  const { loginCount } = SocketMgr.Ins;
  await until(() => tryTap("upSectionButton"));
  // Nothing arrives in the meantime.
  step(11);
  expect(game.notices).toContain("服务器没有回应，请检查网络");
  await onScreen("HeroUpSectionSuccessView");
  await until(() => !UIMgr.Ins.isOpen("HeroUpSectionView"));
  expect(SocketMgr.Ins.loginCount).toBe(loginCount);
});

test("a player's card still fills after the link has broken twice before its answers", async () => {
  game.server.world.faults.cut = { after: 0, times: 2 };
  openScreen("OtherPlayerInfoPanel", { playerId: PlayerModule.Ins.playerId });
  await until(() => !game.server.world.faults.cut!.times);
  await reconnected();
  await onScreen("OtherPlayerInfoPanel");
  const { lb_name, petOwner } = UIMgr.Ins.getView<OtherPlayerInfoPanel>("OtherPlayerInfoPanel")!.ui;
  await until(() => lb_name.string && petOwner.ui.owner_name.string);
});

test.each(["OtherPlayerInfoPanel", "GuildFortressGuildDetailView"])("until its answer comes, %s says nothing untrue", async (name) => {
  const letThrough = holdAnswers();
  await openDemo(name, until);
  expect(textsOf(name).join(" ")).not.toMatch(/战力：0|S0|1关|未加入|没有/);
  letThrough();
  await until(() => /S1|关/.test(textsOf(name).join(" ")));
});

/** Screens that show what only an answer brings. */
const ASKING = [
  "CanyonMainView", "ChampionPassInfoView", "FishingBaitShopView", "FriendPetChallengePanel", "FriendPetMailDetailPanel",
  "GuildApplicationView", "GuildFortressGuildDetailView", "GuildFortressPlayerInfoView", "GuildForTressGuildWarReportView", "GuildLogView",
  "GuildWarPeviewInfoView", "HeroEquipResetPanel", "HeroRebornPutDownPanel", "HighPVPGuessView", "LimitRankBoard", "MagicalRebornPanel",
  "MiniGameRankView", "OtherPlayerInfoPanel", "RuneReSolveView", "SeasonArenaBattleRecordView", "ServerArenaKingAreaView",
  "ServerArenaRecordPanel", "TeamHallMainView",
];
test.each([
  ["the link breaks before it", async (open: () => Promise<void>) => {
    const cut = { after: 0, times: 1 };
    game.server.world.faults.cut = cut;
    await open();
    await until(() => !cut.times && UIMgr.Ins.isOpen("NetRecontentView"));
    await reconnected();
  }],
  ["it comes after the timeout", async (open: () => Promise<void>) => {
    const letThrough = holdAnswers();
    await open();
    step(11);
    letThrough();
  }],
])("the answer to what a screen asks as it opens shows, although %s", async (_what, disturb) => {
  const lines = (name: string): number => textsOf(name).filter(Boolean).length;
  for (const name of ASKING) {
    const open = (): Promise<void> => openDemo(name, until);
    await disturb(open);
    await settled();
    const shown = lines(name);
    UIMgr.Ins.close(name, true);
    await open();
    await settled();
    expect([name, shown]).toEqual([name, lines(name)]);
    UIMgr.Ins.close(name, true);
  }
});

test("it also comes with the next link if this one falls silent", async () => {
  const { faults } = game.server.world;
  faults.delay = 1e6;
  await openDemo("GuildLogView", until);
  await until(() => {
    Stage.Ins.step(0.1);
    return !SocketMgr.Ins.isConnecting;
  });
  faults.delay = 0;
  const { list } = UIMgr.Ins.getView<GuildLogView>("GuildLogView")!.ui;
  await until(() => list.dataProvider.length);
});

test("what comes late shows all the same, and isn't asked for again", async () => {
  const send = vi.spyOn(SocketMgr.Ins, "send");
  const letThrough = holdAnswers();
  await openDemo("HeroRebornPutDownPanel", until);
  step(11);
  letThrough();
  const { rewardList } = UIMgr.Ins.getView<HeroRebornPutDownPanel>("HeroRebornPutDownPanel")!.ui;
  await until(() => rewardList.dataProvider.length);
  await answered();
  for (const session of game.server.sessions) session.close();
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  await reconnected();
  await settled();
  const previews = send.mock.calls.filter(([module, , message]) => module === HeroProxy.Ins._m && message && "type" in message);
  expect(previews).toHaveLength(1);
});

test.each([
  // All activities' data come anyway.
  ["an activity's data", () => ActivityModule.Ins.requestData(422), 0],
  ["a guild's boss", () => GuildModule.Ins.fetchGuildTranscriptDate(1), 1],
])("%s is asked for at most once with the next link, however often it was meanwhile", async (_what, ask, times) => {
  SocketMgr.Ins.testClose();
  const send = vi.spyOn(SocketMgr.Ins, "send");
  for (let i = 0; i < 3; i++) ask();
  const [module, command, message] = send.mock.lastCall!;
  await reconnected();
  await settled();
  expect(send.mock.calls.filter((call) => isDeepStrictEqual(call.slice(0, 3), [module, command, message]))).toHaveLength(3 + times);
});

test.each([true, false])("a replay asked for as the link broke begins with the next one, if its player is there: %s", async (stays) => {
  const screen = "SeasonArenaBattleRecordView";
  await openDemo(screen, until);
  await settled();
  const cut = { after: 0, times: 1 };
  game.server.world.faults.cut = cut;
  await until(() => tryTap("watchBtn"));
  await until(() => !cut.times);
  if (!stays) UIMgr.Ins.close(screen, true);
  await reconnected();
  await settled();
  expect([UIMgr.Ins.isOpen("BattleReplayView"), game.notices]).toEqual([stays, []]);
});

test.each([true, false])("a replay plays though its player has asked twice before the link answers, on one screen: %s", async (stays) => {
  const screen = "SeasonArenaBattleRecordView";
  await openDemo(screen, until);
  await settled();
  const play = vi.spyOn(BattleReplays.Ins, "play");
  const letThrough = holdAnswers();
  await until(() => tryTap("watchBtn"));
  step(11);
  if (!stays) {
    UIMgr.Ins.close(screen, true);
    await openDemo(screen, until);
  }
  BattleReplays.Ins.play(...play.mock.lastCall!);
  letThrough();
  await settled();
  expect(UIMgr.Ins.isOpen("BattleReplayView")).toBe(true);
});

test("a void hero's preview that comes late doesn't open in a new panel, where nobody has asked for it", async () => {
  const screen = "HeroVoidBindPanel";
  const choose = async (): Promise<void> => {
    await openDemo(screen, until);
    const { dataProvider } = UIMgr.Ins.getView<HeroVoidBindPanel>(screen)!.ui.list;
    const partner = dataProvider.find(({ locked, gray, onPos }) => !locked && !gray && !onPos);
    partner.onClick(partner);
  };
  const letThrough = holdAnswers();
  await choose();
  triggerOn(screen, "btn_main");
  step(11);
  UIMgr.Ins.close(screen, true);
  await choose();
  letThrough();
  await settled();
  expect(UIMgr.Ins.isOpen("HeroVoidBindPreviewPanel")).toBe(false);
});

test("a search that the broken link delays tells that it found nobody", async () => {
  await openDemo("FriendView", until);
  await waitAndTap("推荐好友");
  UIMgr.Ins.getView("FriendView")!.root.getComponentsInChildren(EditBox)[0]!.string = "nobody at all";
  const cut = { after: 0, times: 1 };
  game.server.world.faults.cut = cut;
  await until(() => tryTap("_searchBtn"));
  await until(() => !cut.times);
  await reconnected();
  await settled();
  expect(game.notices).toEqual(["该玩家不存在，请重新输入"]);
});

test("a letter that comes while the link is away stays unread, though all others were just being read", async () => {
  await openDemo("FriendPetMailMainPanel", until);
  await settled();
  const cut = { after: 0, times: 1, of: ReadPetMailR_FriendPet_S2C };
  game.server.world.faults.cut = cut;
  triggerOn("FriendPetMailMainPanel", "btn_getAll");
  await until(() => !cut.times);
  const { demo, server: { world } } = game;
  sendPetMail(world, demo, { type: Letter.Release, pet: demo, master: demo });
  await reconnected();
  await settled();
  expect(lettersOf(demo, world).filter(({ status }) => !status)).toHaveLength(1);
});

test("all letters are read though the answer comes late", async () => {
  await openDemo("FriendPetMailMainPanel", until);
  await settled();
  const letThrough = holdAnswers();
  triggerOn("FriendPetMailMainPanel", "btn_getAll");
  step(11);
  letThrough();
  await until(() => !FriendPetModule.Ins.isHaveNewMail());
});

test("ads that end while the link is away pay with the next one, once", async () => {
  const paid = (): number[] => [HangUpModule.Ins.hangupInfo!.hangUpADTimes ?? 0, touchGoldModule.Ins.info!.watchedAdNum ?? 0];
  const before = paid();
  for (const session of game.server.sessions) session.close();
  await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
  for (const ad_position of [ADV_FUNTION_NAME.HangupReward, ADV_FUNTION_NAME.TouchGoldReward]) {
    SDKMgr.Ins.dispatchEvent(SDKMgrEvents.AdWatchDone, { ad_position });
  }
  await reconnected();
  await until(() => paid().every((times, i) => times > before[i]!));
  await answered();
  expect(paid()).toEqual(before.map((times) => times + 1));
});
