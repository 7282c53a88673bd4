import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { ActView412TransformPreview } from "@/module/activity/conversion/ConversionPreview";
import { BAG_ITEM_TYPE } from "@/module/bag/bagSelecters";
import type { ItemDataLoader } from "@/module/bag/ItemEntity";
import { ChampionPassInfoView } from "@/module/champion/ChampionPassInfoView";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { openScreen } from "@/module/common/openScreen";
import { isDue } from "@/module/common/HandBookItemState";
import { FishTankChangeFishView } from "@/module/fish_tank/FishTankChangeFishView";
import { FriendPetModule } from "@/module/friendPet/FriendPetModule";
import { MiniGameRankView } from "@/module/GameHall/MiniGameRankView";
import { heroEntries, toyEntries } from "@/module/handBook/entries";
import { faceOf } from "@/module/handBook/faces";
import { HandBookItemComp } from "@/module/handBook/HandBookItemComp";
import { HandBook_Type, HandBookMainView } from "@/module/handBook/HandBookMainView";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroQuickTrainSubViewType } from "@/module/hero/HeroQuickTrainView";
import type { HeroUpPotentialitySubView } from "@/module/hero/subViews/HeroUpPotentialitySubView";
import { hasEntries } from "@/module/heroArtifact/followedToys";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { HorseModule } from "@/module/horse/HorseModule";
import { RechargeMgr } from "@/module/recharge/RechargeMgr";
import { RechargeModule } from "@/module/recharge/RechargeMoudle";
import { RuneModule } from "@/module/rune/RuneModule";
import { ToyTarget } from "@/module/toyTransform/Targets";
import type { ToyTransformResetView } from "@/module/toyTransform/ToyTransformResetView";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero, HeroArtifact_GameDef_S2C as Toy, Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { ChampionProxy } from "@/proxy/proxy/ChampionProxy";
import { DecomposeProxy } from "@/proxy/proxy/DecomposeProxy";
import { FishTankProxy } from "@/proxy/proxy/FishTankProxy";
import { GuildSkillProxy } from "@/proxy/proxy/GuildSkillProxy";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { MiniGameProxy } from "@/proxy/proxy/MiniGameProxy";
import { RuneProxy } from "@/proxy/proxy/RuneProxy";
import { SummonerProxy } from "@/proxy/proxy/SummonerProxy";
import { TransformHeroProxy } from "@/proxy/proxy/TransformHeroProxy";
import { changeHero } from "../../server/hero/heroes";
import { onScreen, until } from "../support/client";
import { answered, holdAnswers, outcome, startGame, trigger, triggerOn } from "../support/game";
import { step } from "../support/scene";
import { openScreen as openDemo } from "../support/screens";

const lists = (): { length: number }[] => [toys(), RuneModule.Ins.runeList, HeroModule.Ins.heroList, HorseModule.Ins.getHorseList];
const game = startGame("demo", () => lists().every(({ length }) => length));

const toys = (): Toy[] => HeroArtifactModule.Ins.artifactList;
/** Two toys that nobody wears, the first of which can have a star. */
const starred = (): Toy => toys().find((toy) => !toy.heroUuid && HeroArtifactModule.Ins.isArtifactCanUpStar(toy))!;
const other = (): Toy => toys().find(({ heroUuid, code }) => !heroUuid && code !== starred().code)!;
const rolled = (i: number): Toy => toys().filter(hasEntries)[i]!;
const hero = (i: number): string => HeroModule.Ins.uuidListOnPos[i]!;
const runes = (): Rune[] => [...RuneModule.Ins.runeList].filter(({ heroUuid }) => !heroUuid);
const item = (code: number): ItemDataLoader =>
  EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, code) as ItemDataLoader;

const useItem = (): SentRequest => BagProxy.Ins.UsePropRequest({ code: 30000301, num: 1 });
const wearToy = (): SentRequest => HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid: starred().uuid, heroUuid: hero(1) });
const addStar = (): SentRequest => HeroArtifactProxy.Ins.HeroArtifactNewUpStarRequest({ uuid: starred().uuid });
const roll = (): SentRequest => HeroArtifactProxy.Ins.HeroArtifactBaptizeRequest({ uuid: rolled(1).uuid });

/** A field of an open screen. */
const field = (screen: string, name: string): unknown => (UIMgr.Ins.getView(screen) as unknown as Record<string, unknown>)[name];
/** The nodes of that name in an open screen, as far as they show. */
function shown(screen: string, name: string): Node[] {
  const within = (node: Node): Node[] => [...(node.name === name ? [node] : []), ...node.children.flatMap(within)];
  return within(UIMgr.Ins.getView(screen)!.root.parent!).filter(({ activeInHierarchy }) => activeInHierarchy);
}

interface Late {
  screen: string;
  data?: () => unknown;
  /** What the player does there first. */
  choose?: () => void;
  /** What was asked about something else before the player came here. */
  ask: () => SentRequest;
  /** What must stay as it is, beside the screen. */
  see?: (screen: string) => unknown;
}

test.each<Late>([
  { screen: "BagItemUseView", data: () => ({ itemInfo: item(30000303) }), ask: useItem },
  { screen: "ItemBeItemView", data: () => item(34100021), ask: useItem },
  { screen: "HeroUpStarAutoExchangePanel", data: () => ({ heroCode: HeroModule.Ins.getHeroBySubType(1002)!.code }), ask: useItem },
  { screen: "ToySelectView", data: () => ({ heroUuid: hero(0) }), ask: wearToy },
  { screen: "ToyDetailView", data: () => ({ toyInfo: other(), heroUUid: hero(0) }), ask: wearToy },
  { screen: "ToyDetailView", data: () => ({ toyInfo: other() }), ask: addStar, see: (screen) => field(screen, "detail") },
  { screen: "ToyDetailView", data: () => ({ toyInfo: rolled(0) }), ask: roll, see: (screen) => field(screen, "detail") },
  { screen: "ToyUpStarView", data: () => ({ toyInfo: other() }), ask: addStar, see: () => UIMgr.Ins.isOpen("ToyUpStarSuccessView") },
  { screen: "ToyBaptizeView", data: () => ({ uuid: rolled(0).uuid }), ask: roll, see: (screen) => field(screen, "uuid") },
  {
    screen: "BagView", data: () => ({ tab: BAG_ITEM_TYPE.ARTIFACT }), ask: addStar,
    see: (screen) => (field(screen, "chosen") as Toy).uuid,
  },
  {
    screen: "RuneReSolveView", data: () => ({ rune: runes()[0] }),
    ask: () => {
      const list = [{ uuid: runes()[1]!.uuid, num: 1 }];
      return DecomposeProxy.Ins.DecomposeRequest({ info: { type: Entity.EEntityTypeRune, list } });
    },
  },
  {
    screen: "FishTankChangeFishView", data: FishTankChangeFishView.demo,
    ask: () => {
      const slot = { heroUuid: hero(1), fishType: 2, pos: 1 };
      return FishTankProxy.Ins.PutInFishTankRequest({ ...slot, uuid: FishTankChangeFishView.candidates(slot)[0]!.fish.uuid });
    },
  },
  { screen: "SummonerSkillDetailPanel", data: () => ({ skill: 14010060 }), ask: () => SummonerProxy.Ins.ActivateDestinyRequest() },
  {
    screen: "HeroVoidBindPanel", data: () => ({ voidUuid: HeroModule.Ins.getHeroBySubType(1011)!.uuid }),
    ask: () => {
      const [voidHeroUuid, boundHeroUuid] = [1011, 1009].map((type) => HeroModule.Ins.getHeroBySubType(type)!.uuid);
      return HeroProxy.Ins.BindVoidHeroPreviewRequest({ voidHeroUuid, boundHeroUuid }, [boundHeroUuid]);
    },
    see: () => UIMgr.Ins.isOpen("HeroVoidBindPreviewPanel"),
  },
  {
    screen: "HorseView", ask: () => BagProxy.Ins.CompoundRequest({ code: 35000102, num: 1 }, [{ blockShowReward: true }]),
    see: (screen) => shown(screen, "horse_Activate").length,
  },
  {
    screen: "GuildTrainingCenterView", ask: () => GuildSkillProxy.Ins.LearnGuildSkillRequest({ professionType: 1, type: 1, num: 1 }),
    see: (screen) => shown(screen, "succ_eff").map((node) => node.getComponent(GameSpine)!.action),
  },
  {
    screen: "HeroUpPotentialitySubView", data: () => ({ hero: { ...HeroModule.Ins.getHeroBySubType(1009), uuid: "another" } }),
    ask: () => HeroProxy.Ins.HeroFosterRequest({ uuid: HeroModule.Ins.getHeroBySubType(1009)!.uuid, count: 1 }),
    see: (screen) => UIMgr.Ins.getView<HeroUpPotentialitySubView>(screen)!.ui.attrs.dataProvider,
  },
  {
    screen: "RuneCombineView", data: () => ({ code: 70000204 }),
    ask: () => {
      const { uuid = "" } = runes().find(({ code }) => code === 70000103)!;
      return RuneProxy.Ins.CombineRuneRequest({ code: 70000104, costs: [uuid, uuid, uuid], chosenAttr: 1 });
    },
    see: (screen) => [field(screen, "_callCombine"), shown(screen, "combineSuccEffect").length],
  },
  {
    screen: "ToyBaptizeExchangeView", data: () => ({ uuid: rolled(0).uuid }),
    ask: () => {
      const [left, right] = [rolled(1), toys().find(({ code }) => code === 60000412)!];
      const message = { uuidLeft: left.uuid, uuidRight: right.uuid };
      return HeroArtifactProxy.Ins.HeroArtifactBaptizeExchangeRequest(message, [{ ...left }, { ...right }]);
    },
    see: (screen) => field(screen, "left"),
  },
  {
    screen: "ToyTransformResetView",
    choose: () => UIMgr.Ins.getView<ToyTransformResetView>("ToyTransformResetView")!["show"](new ToyTarget(other()), []),
    ask: () => HeroArtifactProxy.Ins.HeroArtifactRollbackRequest({ uuid: toys().find(({ level }) => level)!.uuid }),
    see: (screen) => (field(screen, "picked") as ToyTarget | undefined)?.uuid,
  },
  {
    screen: "ActView412TransformPreview", data: ActView412TransformPreview.demo,
    ask: () => {
      const [luuid, ruuid] = [1005, 1007].map((type) => HeroModule.Ins.getHeroBySubType(type)!.uuid);
      return ActivityModule.Ins.doCommonOperation({ code: Act.ConvertHero, jsonArgs: JSON.stringify({ id: 1, luuid, ruuid }) });
    },
    see: (screen) => field(screen, "pair"),
  },
  {
    screen: "MiniGameRankView", data: () => MiniGameRankView.demo,
    ask: () => MiniGameProxy.Ins.GetRankListRequest({ gameType: MiniGameRankView.demo.type, level: 2 }),
    see: (screen) => UIMgr.Ins.getView<MiniGameRankView>(screen)!.ui.list.dataProvider,
  },
  {
    screen: "ChampionPassInfoView", data: ChampionPassInfoView.demo,
    ask: () => ChampionProxy.Ins.GetPassStageInfoRequest({ id: 2 }),
    see: (screen) => UIMgr.Ins.getView<ChampionPassInfoView>(screen)!.ui.passList.dataProvider,
  },
])("$screen takes no answer as its own that is about something else", async ({ screen, data, choose, ask, see = () => undefined }) => {
  UIMgr.Ins.open(screen, UILayerType.View, data?.());
  await onScreen(screen);
  await answered();
  choose?.();
  const before = see(screen);
  expect(await outcome(ask())).toBe(Outcome.Reply);
  expect([UIMgr.Ins.isOpenAndShowed(screen), see(screen)]).toEqual([true, before]);
});

test("an item's panel closes if a use from before it opened is answered only then, as fewer are left than it offers", async () => {
  const letThrough = holdAnswers();
  const lastUse = useItem();
  openScreen("BagItemUseView", { itemInfo: item(30000301) });
  await onScreen("BagItemUseView");
  letThrough();
  expect(await outcome(lastUse)).toBe(Outcome.Reply);
  expect(UIMgr.Ins.isOpenAndShowed("BagItemUseView")).toBe(false);
});

test("a screen's own answer counts, too, when it comes after the timeout", async () => {
  openScreen("ToyUpStarView", { toyInfo: starred() });
  await onScreen("ToyUpStarView");
  await answered();
  triggerOn("ToyUpStarView", "btn_star");
  const asked = SocketMgr.Ins.pendingRequests.at(-1)!;
  // Nothing arrives in the meantime.
  step(11);
  expect(asked.outcome).toBe(Outcome.Timeout);
  await onScreen("ToyUpStarSuccessView");
});

test.each([
  [HeroQuickTrainSubViewType.UpLevel, [1001, 1007]],
  [HeroQuickTrainSubViewType.Equip, [1001, 1002]],
])("gains rise over whom they belong to, on page %i", async (subViewType, heroes) => {
  const screen = "HeroQuickTrainView";
  const heroList = heroes.map((type) => HeroModule.Ins.getHeroBySubType(type)!);
  openScreen(screen, { hero: heroList[0], heroList, subViewType });
  await onScreen(screen);
  await until(() => shown(screen, "upLevelBtn").length);
  const hasGains = async (): Promise<boolean> => (await answered(), shown(screen, "attrTip").length > 0);
  trigger(shown(screen, "upLevelBtn")[0]);
  triggerOn(screen, "btn_next");
  expect(await hasGains()).toBe(false);
  trigger(shown(screen, "upLevelBtn")[0]);
  expect(await hasGains()).toBe(true);
});

test("a hero's last transformation is celebrated as his, though another one has been chosen since", async () => {
  const [jack, next] = [1010, 1009].map((type) => HeroModule.Ins.getHeroBySubType(type)!) as [Hero, Hero];
  changeHero(game.demo, next.uuid!, { transformLevel: 6 });
  Object.assign(game.demo.records.TransformHero!, { uuid: jack.uuid, since: 1 });
  await outcome(TransformHeroProxy.Ins.FinishTransformHeroRequest({}));
  openScreen("TransformMainView");
  await until(() => UIMgr.Ins.isOpenAndShowed("TransformMainView") && shown("TransformMainView", "btn_transform").length);
  trigger(shown("TransformMainView", "btn_transform")[0]);
  TransformHeroProxy.Ins.TransformHeroRequest({ uuid: next.uuid });
  await onScreen("HeroTransformFinishView");
  const { string: name } = UIMgr.Ins.getView("HeroTransformFinishView")!.getElm("lb_name")!.getComponent(GameLabel)!;
  expect(name).toBe(HeroModule.Ins.getHeroNameFromCode(jack.code!));
});

test("a star of the handbook counts once for the entry that was tapped, though another page is open by then", async () => {
  openScreen(HandBookMainView);
  await onScreen("HandBookMainView");
  const { root, ui: { tabBar, flyingPoints } } = UIMgr.Ins.getView(HandBookMainView)!;
  const left = toyEntries().filter(isDue).length;
  const { starPoint } = faceOf(heroEntries()[0]!);
  const { btnGet } = root.getComponentInChildren(HandBookItemComp)!.ui;
  for (const button of [btnGet, btnGet]) trigger(button);
  tabBar.setIndex(HandBook_Type.Toy);
  await answered();
  expect([flyingPoints.string, toyEntries().filter(isDue).length, game.notices]).toEqual([`+${starPoint}`, left, []]);
});

test.each<[string, () => void]>([
  ["VipPrivilegeView", () => trigger(shown("VipPrivilegeView", "btn_buy")[0])],
  ["FriendPetMainPanel", () => triggerOn("FriendPetMainPanel", "releaseBtn")],
  ["ToyBaptizeView", () => triggerOn("ToyBaptizeView", "rebornBtn")],
  ["FishingDailyTaskView", () => shown("FishingDailyTaskView", "btn_getReward").forEach(trigger)],
  // The player has a card for these.
  ["RechargeView", () => RechargeMgr.Ins.purchase(RechargeModule.Ins.getGoodInfo(1)!)],
])("who asks again for what can be had once isn't asked about it any more once it has come: %s", async (screen, press) => {
  await until(() => RechargeModule.Ins.goodList.length && FriendPetModule.Ins.petInfos.length);
  await openDemo(screen, until);
  press();
  await onScreen("CommonTipsDialog");
  game.server.world.faults.delay = 100;
  triggerOn("CommonTipsDialog", "btn_confirm");
  press();
  expect(UIMgr.Ins.isOpen("CommonTipsDialog")).toBe(true);
  await until(() => !UIMgr.Ins.isOpen("CommonTipsDialog"));
});
