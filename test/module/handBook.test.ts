import { afterEach, beforeEach, expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { heroEntries, skinEntries, toyEntries, trainerSkinEntries } from "@/module/handBook/entries";
import { faceOf } from "@/module/handBook/faces";
import { EntityActionType } from "@/module/common/entites/EntityActionType";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { openScreen } from "@/module/common/openScreen";
import type { HandBookMainView } from "@/module/handBook/HandBookMainView";
import { HandBookModule } from "@/module/handBook/HandBookModule";
import { type HandBookEntry, HandBookItemState as State, isDue } from "@/module/common/HandBookItemState";
import { HeroDataLoader } from "@/module/hero/HeroEntity";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroSkillAwakeDetailView } from "@/module/heroSkill/HeroSkillAwakeDetailView";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { HeroDermaModule } from "@/module/hero_derma/HeroDermaModule";
import { SummonerSkinModule } from "@/module/summoner/SummonerSkinModule";
import { MagicalModule } from "@/module/magical/MagicalModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { WalletModule } from "@/module/wallet/WalletModule";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { type GameServer, startServer } from "../../server";
import { onScreen, startClient, until } from "../support/client";
import { outcome, waitAndTap } from "../support/game";
import { enterGame } from "../support/screens";
import { tryTap } from "../support/walk";

const DIAMOND = 1;

let server: GameServer;
beforeEach(async () => {
  server = await startServer();
  startClient(server, "demo");
  await enterGame(until);
  const isThere = (): boolean => !!HeroModule.Ins.getCommonInfo() && !!HeroDermaModule.Ins.getDermaInfoByCode(1102);
  await until(() => isThere() && HeroArtifactModule.Ins.claimedToys.length);
});
afterEach(() => server.close());

const ofSpecies = (subType: number): HandBookEntry => heroEntries().find((entry) => entry.subType === subType)!;

test("each star counts once, from the lowest", async () => {
  const first = ofSpecies(1001);
  const { score } = HandBookModule.Ins;
  const { claim, starPoint } = faceOf(first);
  await Promise.all([outcome(claim()), outcome(claim())]);
  expect(HandBookModule.Ins.score).toBe(score + starPoint!);
  const second = ofSpecies(1001);
  expect([first, second].map(({ code, handBookState }) => [code, handBookState])).toEqual([
    [41000007, State.hasRedPointAndActiced],
    [41000008, State.hasRedPointAndActiced],
  ]);
  await outcome(faceOf(second).claim());
  expect(ofSpecies(1001)).toMatchObject({ code: 41000008, handBookState: State.actived });
});

test("a tap claims the next star of its entry, and leaves the others", async () => {
  const waiting = heroEntries().filter(isDue);
  const { score } = HandBookModule.Ins;
  openScreen("HandBookMainView");
  await waitAndTap("领 取");
  expect(HandBookModule.Ins.score).toBe(score + faceOf(waiting[0]!).starPoint!);
  expect(heroEntries().filter(isDue).length).toBeGreaterThanOrEqual(waiting.length - 1);
  // It stays under the finger, to be seen.
  const { list: { dataProvider }, upPart } = UIMgr.Ins.getView<HandBookMainView>("HandBookMainView")!.ui;
  expect(dataProvider.slice(0, 3).map(({ subType }) => subType)).toEqual(waiting.slice(0, 3).map(({ subType }) => subType));
  // A profession hides others from the list, not from the count.
  const { string: count } = upPart.ui.hero_have_lb;
  await waitAndTap("战士");
  expect(upPart.ui.hero_have_lb.string).toBe(count);
});

test("a hero among rewards opens what it can become, one that is held itself", async () => {
  const reward = EntityDataLoader.Ins.getDataLoaderByTypeCode(4, 41000401)!;
  const held = HeroDataLoader.of(HeroModule.Ins.getOnPosHerosInfo()[0]!);
  for (const [loader, view] of [[reward, "HandBookHeroDetailView"], [held, "CommonHeroInfoDetailView"]] as const) {
    loader.showDetails(EntityActionType.Detial);
    await onScreen(view);
  }
});

test("the handbook tells what a skill does, and what its awakening makes of it", async () => {
  openScreen("HandBookHeroDetailView", { code: 41000401 });
  await waitAndTap("主动");
  await onScreen("HeroSkillAwakeDetailView");
  const { lb_desc, lb_awakeDesc } = UIMgr.Ins.getView(HeroSkillAwakeDetailView)!.ui;
  const [share, awakened] = [lb_desc, lb_awakeDesc].map(({ string }) => Number(/\d+(?=%)/.exec(string)));
  expect(awakened).toBeGreaterThan(share!);
});

test("a transformation's milestones wait for the last star, and come one after another", async () => {
  const { claim, stars, starPoint } = faceOf(ofSpecies(1009));
  const { score } = HandBookModule.Ins;
  expect(stars).toEqual({ starLevel: 2, isTransform: true, isCanUpStar: true });
  await outcome(claim());
  expect(HandBookModule.Ins.score).toBe(score + starPoint!);
  // The lowest level whose reward can be claimed now; 0 is none.
  expect(HeroModule.Ins.checkHandBookTransformReward(1009)).toBe(24);
  expect(HeroModule.Ins.checkHandBookTransformReward(1010)).toBe(0);
  await outcome(HeroProxy.Ins.GetHeroStarHandBookPointRequest({ code: 41000940, transformLevel: 6 }));
  expect(HeroModule.Ins.getHeroTransformMaxGotLevel(1010)).toBe(0);
});

test("a reward for the score is paid once, and only when it's reached", async () => {
  const before = WalletModule.Ins.getCurrency(DIAMOND);
  const { id, rewards } = HandBookModule.Ins.nextTier!;
  expect(NoticeMgr.Ins.isNoticeShow(NoticeType.handBookRewardRedpoint)).toBe(true);
  const ask = (tier: number): Promise<unknown> => outcome(HeroProxy.Ins.GetHeroStarHandBookRewardRequest({ id: tier }));
  await Promise.all([ask(id), ask(id), ask(HandBookModule.Ins.tiers.at(-1)!.id)]);
  UIMgr.Ins.close("CommonRewardView", true);
  expect(WalletModule.Ins.getCurrency(DIAMOND)).toBe(before + rewards.triples[0]![2]);
  expect(HandBookModule.Ins.isClaimed(HandBookModule.Ins.tiers.at(-1)!)).toBe(false);
});

test("the chest bursts before its reward shows, which also counts for who leaves meanwhile", async () => {
  const before = WalletModule.Ins.getCurrency(DIAMOND);
  const { rewards } = HandBookModule.Ins.nextTier!;
  openScreen("HandBookMainView");
  await onScreen("HandBookMainView");
  await until(() => tryTap("btnGet"));
  await until(() => UIMgr.Ins.getView("HandBookMainView")!.root.find("chestBurst")!.active);
  expect(UIMgr.Ins.isOpen("CommonRewardView")).toBe(false);
  UIMgr.Ins.close("HandBookMainView");
  await onScreen("CommonRewardView");
  UIMgr.Ins.close("CommonRewardView", true);
  expect(WalletModule.Ins.getCurrency(DIAMOND)).toBe(before + rewards.triples[0]![2]);
});

test("toys and skins are claimed too, and stay so", async () => {
  const due = (): HandBookEntry[] => [...toyEntries(), ...skinEntries(), ...trainerSkinEntries()].filter(isDue);
  expect(due().length).toBeGreaterThan(1);
  for (const entry of due()) await outcome(faceOf(entry).claim());
  HeroArtifactModule.Ins.askData();
  HeroDermaModule.Ins.askData();
  SummonerSkinModule.Ins.askData();
  await until(() => !due().length);
});

test("each star that a treasure has had is claimed after the other, and counts in the score", async () => {
  const LAMP = 80000001;
  const lamp = (): HandBookEntry => MagicalModule.Ins.getMagicHandBookData().find(({ code }) => code === LAMP)!;
  const { score } = HandBookModule.Ins;
  const seen: unknown[] = [];
  for (; isDue(lamp()); await outcome(faceOf(lamp()).claim())) seen.push([lamp().handBookState, faceOf(lamp()).stars]);
  const star = (starLevel: number, isCanUpStar: boolean) => ({ starLevel, isCanUpStar });
  const { canActive: first, hasRedPointAndActiced: more } = State;
  expect(seen).toEqual([[first, star(0, false)], ...[0, 1, 2, 3, 4].map((level) => [more, star(level, true)])]);
  expect(faceOf(lamp()).stars).toEqual(star(5, false));
  expect(HandBookModule.Ins.score).toBe(score + 6 * faceOf(lamp()).starPoint!);
});
