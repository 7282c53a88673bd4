import { expect, test } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { BagModule } from "@/module/bag/BagModule";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { toyGetView } from "@/module/toyMaker/toyGetView";
import { MachineType, ToyMakerModule, ToyMakerPropType } from "@/module/toyMaker/ToyMakerModule";
import type { ToyMakerPropView } from "@/module/toyMaker/ToyMakerPropView";
import type { ToyMakerView } from "@/module/toyMaker/ToyMakerView";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { MakeR_ToyMaker_S2C } from "@/proxy/proto/ToyMakerProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { ToyMakerProxy } from "@/proxy/proxy/ToyMakerProxy";
import { until } from "../support/client";
import { closeReward, startGame, waitAndTap } from "../support/game";
import { openScreen } from "../support/screens";

const [GOLD_COIN, BEAR] = [33000002, 60000101];

const game = startGame("demo", () => HeroArtifactModule.Ins.artifactList.length && ToyMakerModule.Ins.getSpecialInfo);

const count = (): number => HeroArtifactModule.Ins.artifactList.reduce((sum, { num = 0 }) => sum + num, 0);

test("ten advanced grabs cost ten tokens and hold a fine toy, which is there at once", async () => {
  TestProxy.Ins.AddRewardsRequest({ rewards: `[[3,${GOLD_COIN},1]]` });
  await closeReward();
  // With the nine that the demo account has.
  expect(BagModule.Ins.getItemNumByID(GOLD_COIN)).toBe(10);
  const before = count();
  ToyMakerProxy.Ins.MakeRequest({ code: 2, num: 10 });
  await until(() => ToyMakerModule.Ins.getSpecialInfo?.hTimes === 10 && count() > before);
  expect(BagModule.Ins.getItemNumByID(GOLD_COIN)).toBe(0);

  // The button's price warns until there is a token again.
  await openScreen("ToyMakerView", until);
  const { btn_special: { costNum, notEnoughColor } } = UIMgr.Ins.getView<ToyMakerView>("ToyMakerView")!.ui;
  expect(costNum!.node.color).toBe(notEnoughColor);
  TestProxy.Ins.AddRewardsRequest({ rewards: `[[3,${GOLD_COIN},1]]` });
  // What the grabs have held is told first.
  await until(() => (UIMgr.Ins.close("CommonRewardView", true), costNum!.node.color === 0xffffff));
});

test("a number of grabs is refused once it's typed, not at its first digit", async () => {
  await openScreen("ToyMakerPropView", until);
  UIMgr.Ins.updateView("ToyMakerPropView", { type: ToyMakerPropType.Grab, toyMakerType: MachineType.Advanced });
  const { num, eidtBox } = UIMgr.Ins.getView<ToyMakerPropView>("ToyMakerPropView")!.ui.count;
  expect(num).toBe(9);
  eidtBox!.focus();
  for (const text of ["1", "12"]) eidtBox!.enter(text);
  expect(game.notices).toEqual([]);
  eidtBox!.blur();
  expect(game.notices).toEqual(["道具不足"]);
});

test("a worn toy leaves its stack and makes the hero stronger; the next one sends it back", async () => {
  const { Ins } = HeroArtifactModule;
  const heroUuid = HeroModule.Ins.uuidListOnPos[0]!;
  const power = (): number => HeroModule.Ins.getHero(heroUuid)?.fightCap ?? 0;
  const stackOf = (code: number): string => Ins.artifactList.find((toy) => toy.code === code && !toy.heroUuid)!.uuid!;
  const before = power();
  HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid: stackOf(BEAR), heroUuid });
  await until(() => power() > before);
  expect([Ins.getHeroArtifact(heroUuid)?.code, Ins.getToyCanUseNum(BEAR), Ins.getWearToyNumByCode(BEAR)]).toEqual([BEAR, 2, 1]);
  HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid: stackOf(60000203), heroUuid });
  await until(() => Ins.getHeroArtifact(heroUuid)?.code === 60000203);
  expect([Ins.getToyCanUseNum(BEAR), Ins.getWearToyNumByCode(BEAR)]).toEqual([3, 0]);
});

test("a toy that rises doesn't pay for itself", async () => {
  const { Ins } = HeroArtifactModule;
  const stack = Ins.artifactList.find(({ code }) => code === BEAR)!;
  HeroArtifactProxy.Ins.HeroArtifactNewUpStarRequest({ uuid: stack.uuid });
  await until(() => Ins.getToyCanUseNum(BEAR + 1));
  expect(Ins.getToyCanUseNum(BEAR)).toBe(1);
});

test("so many grabs on both machines bring a reward, once", async () => {
  const { Ins } = ToyMakerModule;
  const grab = (code: number, num: number): unknown => ToyMakerProxy.Ins.MakeRequest({ code, num });
  const claim = (): SentRequest => ToyMakerProxy.Ins.ReceiveGradeRewardRequest({ code: 1 });
  const diamonds = (): number => WalletModule.Ins.getCurrency(Currency.EPropertyTypeDiamond);
  const before = diamonds();
  grab(1, 4);
  const early = claim();
  await until(() => early.outcome !== undefined && Ins.grabs === 4);
  grab(2, 6);
  await until(() => Ins.grabs === 10);
  const twice = [claim(), claim()];
  await until(() => twice[1]!.outcome !== undefined);
  const late = claim();
  await until(() => late.outcome !== undefined);
  expect([early, ...twice, late].map(({ outcome }) => outcome)).toEqual([Outcome.Refused, Outcome.Reply, Outcome.Reply, Outcome.Refused]);
  UIMgr.Ins.close("CommonRewardView", true);
  await until(() => diamonds() > before);
  expect([diamonds() - before, Ins.nextGrade?.id]).toEqual([30, 2]);
});

test("grabs whose answer was lost count towards the fine toy, too", async () => {
  await openScreen("ToyMakerView", until);
  const { lb_sure } = UIMgr.Ins.getView<ToyMakerView>("ToyMakerView")!.ui;
  game.server.world.faults.cut = { after: 0, times: 1, of: MakeR_ToyMaker_S2C };
  ToyMakerProxy.Ins.MakeRequest({ code: 2, num: 3 });
  await until(() => lb_sure.string.includes("再高级抓取7次"));
});

test("who has seen a new toy goes on", async () => {
  await openScreen("toyGetView", until);
  await until(() => UIMgr.Ins.getView(toyGetView)!.ui.unrolled.height);
  await waitAndTap("确 定");
  await until(() => !UIMgr.Ins.isOpen(toyGetView));
});
