import { isDeepStrictEqual } from "node:util";
import { expect, test } from "vitest";
import { HeroArtifactLO } from "@/config/heroArtifact";
import { UIMgr } from "@/core/manager/UIMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BAG_ITEM_TYPE } from "@/module/bag/bagSelecters";
import { BagView } from "@/module/bag/BagView";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { findAgain } from "@/module/heroArtifact/followedToys";
import { HeroArtifactDataLoader } from "@/module/heroArtifact/HeroArtifactEntity";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import type { ToyDetailView } from "@/module/heroArtifact/ToyDetailView";
import { hasExtraBonus, starChanges, starSkills } from "@/module/heroArtifact/toyRows";
import type { ToyUpStarView } from "@/module/heroArtifact/ToyUpStarView";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroArtifactNewUpStarR_HeroArtifact_S2C, HeroArtifactPutOnR_HeroArtifact_S2C } from "@/proxy/proto/HeroArtifactProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import type { Rows } from "@/rules/rows";
import { toySkills } from "@/rules/toys";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { holdAnswers, outcome, settled, startGame, triggerOn, waitAndTrigger } from "../support/game";
import { step, tap } from "../support/scene";

const [BEAR, DUCK] = [60000101, 60000301];

const game = startGame("demo", () => HeroArtifactModule.Ins.artifactList.length);

test("a hero puts on a toy from the list, gives it a star and takes it off again", async () => {
  const { Ins } = HeroArtifactModule;
  const heroUuid = HeroModule.Ins.uuidListOnPos.find((uuid) => uuid && !Ins.getHeroArtifact(uuid))!;
  expect(HeroEquipModule.Ins.haveArtifactEquip(heroUuid)).toBe(true);
  UIMgr.Ins.open("HeroEquipMainView", UILayerType.View);
  await waitAndTrigger("HeroEquipMainView", "wornBtn");
  await onScreen("ToySelectView");
  const toyInfo = Ins.artifactList.find(({ code }) => code === BEAR)!;
  UIMgr.Ins.open("ToyDetailView", UILayerType.View, { toyInfo, heroUUid: heroUuid });
  await waitAndTrigger("ToyDetailView", "btn_wear");
  await until(() => Ins.getHeroArtifact(heroUuid)?.code === BEAR);
  await until(() => !UIMgr.Ins.isOpen("ToyDetailView") && !UIMgr.Ins.isOpen("ToySelectView"));

  UIMgr.Ins.open("ToyDetailView", UILayerType.View, { toyInfo: Ins.getHeroArtifact(heroUuid)!, heroUUid: heroUuid, isShowUpStar: true });
  await waitAndTrigger("ToyDetailView", "btn_star");
  await waitAndTrigger("ToyUpStarView", "btn_star");
  await until(() => UIMgr.Ins.isOpen("ToyUpStarSuccessView"));
  expect(Ins.getHeroArtifact(heroUuid)?.code).toBe(BEAR + 1);
  await settled();
  const { costs } = UIMgr.Ins.getView<ToyUpStarView>("ToyUpStarView")!.ui;
  expect(costs.dataProvider).toEqual(Ins.getUpStarCosts(Ins.getHeroArtifact(heroUuid)!));
  await waitAndTrigger("ToyDetailView", "btn_off");
  await until(() => !Ins.getHeroArtifact(heroUuid));
  expect(Ins.getToyCanUseNum(BEAR + 1)).toBe(1);

  const { uuid } = Ins.artifactList.find(({ code }) => code === BEAR + 1)!;
  HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid, heroUuid });
  await until(() => Ins.getHeroArtifact(heroUuid));
  await waitAndTrigger("HeroEquipMainView", "wornBtn");
  await until(() => !Ins.getHeroArtifact(heroUuid));
});

test("a toy whose answer was lost is on, and leaves the list that it came from", async () => {
  const { Ins } = HeroArtifactModule;
  const heroUUid = HeroModule.Ins.uuidListOnPos.find((uuid) => uuid && !Ins.getHeroArtifact(uuid))!;
  UIMgr.Ins.open("ToySelectView", UILayerType.View, { heroUuid: heroUUid });
  await onScreen("ToySelectView");
  UIMgr.Ins.open("ToyDetailView", UILayerType.View, { toyInfo: Ins.artifactList.find(({ code }) => code === BEAR)!, heroUUid });
  game.server.world.faults.cut = { after: 0, times: 1, of: HeroArtifactPutOnR_HeroArtifact_S2C };
  await waitAndTrigger("ToyDetailView", "btn_wear");
  await until(() => !UIMgr.Ins.isOpen("ToyDetailView") && !UIMgr.Ins.isOpen("ToySelectView"), 20);
  expect(Ins.getHeroArtifact(heroUUid)?.code).toBe(BEAR);
});

test("who already looks for another toy keeps the list as the worn one is taken off late", async () => {
  const toyInfo = HeroArtifactModule.Ins.artifactList.find(({ heroUuid }) => heroUuid)!;
  const heroUUid = toyInfo.heroUuid!;
  UIMgr.Ins.open("ToyDetailView", UILayerType.View, { toyInfo, heroUUid });
  await onScreen("ToyDetailView");
  const letThrough = holdAnswers();
  triggerOn("ToyDetailView", "btn_off");
  triggerOn("ToyDetailView", "btn_change");
  await onScreen("ToySelectView");
  step(11);
  letThrough();
  await until(() => !HeroArtifactModule.Ins.getHeroArtifact(heroUUid));
  await settled();
  expect(UIMgr.Ins.isOpen("ToySelectView")).toBe(true);
});

test("a star whose answer was lost isn't offered again: the next tap would pay for another one", async () => {
  const { Ins } = HeroArtifactModule;
  const heroUuid = HeroModule.Ins.uuidListOnPos.find((uuid) => uuid && !Ins.getHeroArtifact(uuid))!;
  const { uuid } = Ins.artifactList.find(({ code }) => code === BEAR)!;
  await outcome(HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid, heroUuid }));
  const toyInfo = Ins.getHeroArtifact(heroUuid)!;
  const detailView = UIMgr.Ins.open<ToyDetailView>("ToyDetailView", UILayerType.View, { toyInfo, heroUUid: heroUuid });
  await onScreen("ToyDetailView");
  const view = UIMgr.Ins.open<ToyUpStarView>("ToyUpStarView", UILayerType.View, { toyInfo });
  game.server.world.faults.cut = { after: 0, times: 1, of: HeroArtifactNewUpStarR_HeroArtifact_S2C };
  await waitAndTrigger("ToyUpStarView", "btn_star");
  await until(() => Ins.getHeroArtifact(heroUuid)?.code === BEAR + 1);
  await until(() => isDeepStrictEqual(view.ui.costs.dataProvider, Ins.getUpStarCosts(Ins.getHeroArtifact(heroUuid)!)));
  await until(() => detailView["toy"].code === BEAR + 1);
});

test("a late answer about one toy's star doesn't show that toy in place of another", async () => {
  const { Ins } = HeroArtifactModule;
  const [bear, other] = [Ins.artifactList.find(({ code }) => code === BEAR)!, Ins.artifactList.find(({ code }) => code !== BEAR)!];
  const letThrough = holdAnswers();
  HeroArtifactProxy.Ins.HeroArtifactNewUpStarRequest({ uuid: bear.uuid });
  step(11);
  const view = UIMgr.Ins.open<ToyUpStarView>("ToyUpStarView", UILayerType.View, { toyInfo: other });
  await onScreen("ToyUpStarView");
  letThrough();
  await until(() => Ins.artifactList.some(({ code }) => code === BEAR + 1));
  expect(view["toy"]).toEqual(other);
});

test("a late answer about one of its kind doesn't replace a worn toy whose star is under way", async () => {
  const { Ins } = HeroArtifactModule;
  settle(game.demo, [], [[Entity.EEntityTypeHeroArtifact, BEAR, 10]]);
  const { uuid } = Ins.artifactList.find(({ code }) => code === BEAR)!;
  const heroUuid = HeroModule.Ins.uuidListOnPos.find((hero) => hero && !Ins.getHeroArtifact(hero))!;
  await outcome(HeroArtifactProxy.Ins.HeroArtifactPutOnRequest({ uuid, heroUuid }));
  const toyInfo = Ins.getHeroArtifact(heroUuid)!;
  const spare = Ins.artifactList.find((toy) => toy.code === BEAR && !toy.heroUuid)!;
  const letThrough = holdAnswers();
  HeroArtifactProxy.Ins.HeroArtifactNewUpStarRequest({ uuid: spare.uuid });
  step(11);
  const view = UIMgr.Ins.open<ToyUpStarView>("ToyUpStarView", UILayerType.View, { toyInfo });
  await waitAndTrigger("ToyUpStarView", "btn_star");
  letThrough();
  await until(() => Ins.getHeroArtifact(heroUuid)?.code === BEAR + 1);
  expect(view["toy"]).toEqual(Ins.getHeroArtifact(heroUuid));
});

test("a toy whose star's answer was lost stays on all screens, not the next one of its stack", async () => {
  const bag = UIMgr.Ins.open(BagView, UILayerType.View, { tab: BAG_ITEM_TYPE.ARTIFACT });
  await onScreen(BagView);
  const { list, item } = bag.ui;
  tap(list.getItemByIndex((list.dataProvider as HeroArtifactDataLoader[]).findIndex(({ code }) => code === BEAR))!);
  triggerOn("BagView", "btn_use");
  await waitAndTrigger("ToyDetailView", "btn_star");
  game.server.world.faults.cut = { after: 0, times: 1, of: HeroArtifactNewUpStarR_HeroArtifact_S2C };
  await waitAndTrigger("ToyUpStarView", "btn_star");
  const details = UIMgr.Ins.getView<ToyDetailView>("ToyDetailView")!;
  const view = UIMgr.Ins.getView<ToyUpStarView>("ToyUpStarView")!;
  await until(() => [item.loader, details["toy"], view["toy"]].every((toy) => toy!.code === BEAR + 1));
});

test("a toy is found again once it has left its stack, but not taken for another that the player wins, rolls or wears", () => {
  const baptizeAttr = Dictionary.of([[1, { attrCode: 601 }]]);
  const stack = { uuid: "stack", code: BEAR, num: 2 };
  const next = { uuid: "next", code: BEAR + 1, num: 1 };
  const rolled = { uuid: "rolled", code: BEAR, num: 1, baptizeAttr };
  const left = { ...stack, num: 1 };
  const single = { uuid: "new", code: BEAR, num: 1 };
  const cases: [uuid: string, after: Toy[], found: string | undefined][] = [
    ["stack", [left, { ...next, num: 2 }, rolled], "next"],
    ["stack", [left, next, rolled, { ...single, code: BEAR + 1 }], "new"],
    ["stack", [left, next, rolled, { ...single, baptizeAttr }], "new"],
    ["stack", [left, next, rolled, { ...single, level: 1 }], "new"],
    ["stack", [left, next, rolled, { ...single, heroUuid: "hero" }], "stack"],
    ["stack", [left, next, rolled, { ...single, code: DUCK, baptizeAttr }], "stack"],
    ["stack", [stack, { ...next, num: 2 }, { ...rolled }], "stack"],
    ["stack", [left, next, rolled], "stack"],
    ["stack", [next, rolled], undefined],
    ["rolled", [{ ...stack, num: 3 }, next], "stack"],
  ];
  const found = cases.map(([uuid, after]) => findAgain(uuid, [stack, next, rolled], after)?.uuid);
  expect(found).toEqual(cases.map(([, , uuid]) => uuid));
});

test("a toy of a stack doesn't pay for its own star, a worn one isn't taken off twice, and used up ones are gone", async () => {
  const { Ins } = HeroArtifactModule;
  const ducks = Ins.artifactList.filter(({ code }) => code === DUCK);
  expect(ducks.map(({ num, heroUuid }) => [num, !!heroUuid])).toEqual([[3, false], [1, true]]);
  expect(ducks.map((duck) => Ins.getUpStarCosts(duck)[0]!.held)).toEqual([2, 3]);
  settle(game.demo, [[Entity.EEntityTypeHeroArtifact, DUCK, 3]]);
  HeroArtifactProxy.Ins.HeroArtifactPutDownRequest({ uuid: ducks[1]!.uuid });
  await until(() => !Ins.artifactList.some(({ uuid }) => uuid === ducks[0]!.uuid));
});

test("copies can be used up unless they are worn or have been changed", () => {
  const { Ins } = HeroArtifactModule;
  const kinds = [{ num: 3 }, { heroUuid: "hero" }, { baptizeAttr: Dictionary.of([[1, { attrCode: 601 }]]) }, { level: 1 }];
  Ins.updateArtifactByList(kinds.map((kind, i) => ({ uuid: String(i), code: 1, num: 1, ...kind })));
  expect([Ins.getToyCanUseNum(1), Ins.getWearToyNumByCode(1)]).toEqual([3, 3]);
});

test("a transformed toy's cell has its level and a blue star for each break; a full one tells its skills", () => {
  const [full, first] = [HeroArtifactLO.get(60000412)!, HeroArtifactLO.get(60000401)!];
  const { level, starInfo } = HeroArtifactDataLoader.of({ code: full.code, level: 20, sectionLevel: 1 }).getItemRenderData(0);
  expect([level, starInfo!.customStarImg]).toEqual([20, ["resources/new_ui/common/star/common_img_xxlan"]]);
  expect(HeroArtifactDataLoader.of({ code: full.code }).getItemRenderData(0).level).toBe(-1);
  expect([starSkills(first), starSkills(full)]).toEqual([[], full.exSkill]);
});

test("a stage without a skill of its own leaves the one that a toy has", () => {
  const all = [[6], [0], undefined].map((exSkill, i) => ({ code: 1, id: i + 1, exSkill }));
  const rows = (() => ({ get: () => ({ exSkill: [5] }), all })) as unknown as Rows;
  expect([0, 1, 3].map((sectionLevel) => toySkills({ code: 1, sectionLevel }, rows))).toEqual([[5], [6], [6]]);
});

test("what the next star no longer gives has no value after it", () => {
  const row: HeroArtifactLO = Object.create(HeroArtifactLO.get(BEAR), { exAttr: { value: [[4, 100]] }, exSkillDesc: { value: "闪避率:5%" } });
  expect(starChanges(row).map(({ needHide = false }) => needHide)).toEqual([false, false, false, true, true]);
});

test("a toy with all its stars says so below the name of its skill", async () => {
  UIMgr.Ins.open("ToyUpStarView", UILayerType.View, { toyInfo: { code: 60000412 } });
  await onScreen("ToyUpStarView");
  const { skills, lb_full } = UIMgr.Ins.getView<ToyUpStarView>("ToyUpStarView")!.ui;
  const { y, height } = lb_full.worldRect;
  expect(y + height).toBeLessThan(skills.node.find("skillName")!.worldRect.y);
});

test("a toy that could be won tells all it does", async () => {
  EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeHeroArtifact, BEAR)!.showDetails();
  await onScreen("ToyDetailView");
  const { attrs, buttons } = UIMgr.Ins.getView<ToyDetailView>("ToyDetailView")!.ui;
  expect([attrs.dataProvider.length > 0, buttons.node.active]).toEqual([true, false]);
});

test("in a numbered team a toy counts as worn only where that team has it", () => {
  const toyInfo = HeroArtifactModule.Ins.artifactList.find(({ code, heroUuid }) => heroUuid && !HeroArtifactLO.get(code!)!.exType)!;
  expect([undefined, 1].map((teamId) => hasExtraBonus({ toyInfo, heroUUid: toyInfo.heroUuid, teamId }))).toEqual([true, false]);
});
