import { expect, test } from "vitest";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { MagicalSectionLO } from "@/config/equip";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BagModule } from "@/module/bag/BagModule";
import { GuildModule } from "@/module/guild/GuildModule";
import { HeroModule } from "@/module/hero/HeroModule";
import type { SkillDetailPanel } from "@/module/heroSkill/SkillDetailPanel";
import { MagicalDetailPanel } from "@/module/magical/MagicalDetailPanel";
import { MagicalDataLoader } from "@/module/magical/MagicalEntity";
import { MagicalEngraveSubViewAttrItem, MagicalEngraveSubViewSkillItem } from "@/module/magical/MagicalEngraveSubView";
import { MagicalModule } from "@/module/magical/MagicalModule";
import { MagicalUpStarItemSelectPanelItem } from "@/module/magical/MaterialSelectPanel";
import { MagicalUpLevelSubViewItem } from "@/module/magical/MagicalUpLevelSubView";
import { MagicalUpStarItemSelectPanel } from "@/module/magical/MagicalUpStarItemSelectPanel";
import { NoticeType } from "@/module/notice/NoticeType";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { ReformStep } from "@/rules/reform";
import { ownRows, type Rows } from "@/rules/rows";
import { addExp, fitsSection, isMaterial, reformSectionRow, reformStep } from "@/rules/treasures";
import type { Magical } from "../../server/holdings/magical";
import { onScreen, until } from "../support/client";
import { closeReward, diamonds, isDotLit, outcome, startGame, waitAndTap } from "../support/game";

const [BALL, SCROLL, FINE_SCROLL, SEAL, GUARDING, DUST] = [80000002, 80000101, 80000102, 34100011, 211, 34100001];

const game = startGame("demo", () => MagicalModule.Ins.uuid2MagicalMap.length);

const all = () => [...MagicalModule.Ins.uuid2MagicalMap.getValues(false)];
const free = (wanted: number) => all().filter(({ code, heroUuid }) => code === wanted && !heroUuid);
const entriesOf = (uuid?: string) => [...MagicalModule.Ins.getMagical(uuid)!.entry!].map(([, entry]) => entry);

/** Client and server agree on the treasures that the player holds. */
function expectSame(): void {
  const brief = ({ uuid = "", code, num, heroUuid = "", level = 0, exp = 0, starLevel = 0 }: Partial<Magical>) =>
    [uuid, code, num, heroUuid, level, exp, starLevel].join();
  const held = (game.demo.holdings.magicals ?? []) as Magical[];
  expect(all().map((one) => brief(one as Magical)).sort()).toEqual(held.map(brief).sort());
}

/** The page of the training that has such a button. */
async function pageOf(button: string): Promise<Node> {
  const find = (): Node | null | undefined => UIMgr.Ins.getView("MagicalTrainPanel")?.root?.find(button);
  await until(() => UIMgr.Ins.isOpenAndShowed("MagicalTrainPanel") && find()?.activeInHierarchy);
  return UIMgr.Ins.getView("MagicalTrainPanel")!.root;
}

const tap = (page: Node, button: string): void =>
  page.find(button)!.getComponent(GameButton)!.dispatchEvent(BtnEventType.OnTouchTap);

const cells = <T extends Component>(page: Node, type: new () => T): T[] =>
  page.getComponentsInChildren(type);

test("a treasure is worn, fed, raised, engraved and reset, and what it took comes back", async () => {
  const { Ins } = MagicalModule;
  const [treasure, ...copies] = free(BALL);
  const { uuid } = treasure!;
  const [other, hero] = HeroModule.Ins.uuidListOnPos.filter((one) => one && !Ins.getHeroMagical(one));
  const power = (): number => HeroModule.Ins.getHero(hero)!.fightCap!;
  const before = power();
  const { uuid: last } = copies[1]!;
  for (const [one, heroUuid] of [[uuid, other], [last, hero], [uuid, hero]]) {
    await outcome(MagicalProxy.Ins.PutOnMagicalRequest({ uuid: one, heroUuid }));
  }
  expect([Ins.getHeroMagical(hero)?.uuid, Ins.getHeroMagicalList(other!).length]).toEqual([uuid, 0]);
  expect(free(BALL).map((one) => one.uuid)).toContain(last);
  await until(() => power() > before);

  const [scrolls] = free(SCROLL);
  const { num } = scrolls!;
  await outcome(MagicalProxy.Ins.UpGradeMagicalRequest({ uuid, uuidInfo: [{ uuid: scrolls!.uuid, num: 5 }] }));
  expect(Ins.getMagical(uuid)).toMatchObject({ level: 3, exp: 110 });
  await outcome(MagicalProxy.Ins.UpStarMagicalRequest({ uuid, pos: 2, uuidInfo: [{ uuid: copies[0]!.uuid, num: 1 }] }));
  expect(entriesOf(uuid).map(({ level = 0 }) => level)).toEqual([0, 1, 0, 0]);
  const place = entriesOf(uuid).findIndex(({ id }) => id !== GUARDING);
  await outcome(MagicalProxy.Ins.EngraveMagicalRequest({ uuid, itemCode: SEAL, pos: place + 1 }));
  expect(entriesOf(uuid)[place]).toMatchObject({ id: GUARDING, isShow: true });
  expect(BagModule.Ins.getItemNumByID(SEAL)).toBe(1);
  expectSame();

  await outcome(MagicalProxy.Ins.RollbackMagicalRequest({ uuid }));
  await closeReward();
  expect(free(SCROLL)[0]!.num).toBe(num);
  expect(free(BALL).some((one) => one.uuid === copies[0]!.uuid)).toBe(true);
  expect(entriesOf(uuid).map(({ level = 0 }) => level)).toEqual([0, 0, 0, 0]);
  expectSame();
});

test("whoever would engrave a seal that is there already is told so, and asked nothing", async () => {
  const treasure = free(BALL)[0]!;
  const place = entriesOf(treasure.uuid).findIndex(({ id }) => id !== GUARDING);
  await outcome(MagicalProxy.Ins.EngraveMagicalRequest({ uuid: treasure.uuid, itemCode: SEAL, pos: place + 1 }));
  UIMgr.Ins.open("MagicalTrainPanel", UILayerType.View, { magicalInfo: treasure });
  const panel = await pageOf("upLevelBtn");
  panel.find("tabbar")!.getComponent(TabBarComponent)!.setIndex(2);
  const page = await pageOf("engraveBtn");
  const choose = (pos: number): void => cells(page, MagicalEngraveSubViewAttrItem)[pos]!.data.choose();
  cells(page, MagicalEngraveSubViewSkillItem).find(({ data }) => data.code === SEAL)!.data.choose();
  choose(place);
  tap(page, "engraveBtn");
  expect([game.notices, UIMgr.Ins.isOpen("CommonTipsDialog")]).toEqual([["该词条已刻有此刻印"], false]);
  choose(entriesOf(treasure.uuid).findIndex(({ id }) => id !== GUARDING));
  tap(page, "engraveBtn");
  await onScreen("CommonTipsDialog");
});

test("materials go in by taps and only as many as there are; what the last level has no room for is named", async () => {
  const { Ins } = MagicalModule;
  const magicalInfo = Ins.wearable.find(({ starLevel }) => starLevel === 1)!;
  const level = (): number => Ins.getMagical(magicalInfo.uuid)!.level!;
  const before = level();
  UIMgr.Ins.open("MagicalTrainPanel", UILayerType.View, { magicalInfo });
  const page = await pageOf("upLevelBtn");
  tap(page, "upLevelBtn");
  expect(game.notices).toEqual(["请放入升级道具"]);
  const [scroll] = cells(page, MagicalUpLevelSubViewItem).filter(({ data }) => data.treasure.code === SCROLL);
  const choose = (change: number): void => scroll!.data.onChooseNumUpdate(scroll!.data.treasure, change);
  for (let i = 0; i < 50; i++) choose(1);
  choose(-1);
  tap(page, "upLevelBtn");
  // Before the answer, all of them still seem to be there.
  for (let i = 0; i < 50; i++) choose(1);
  await until(() => level() > before && scroll!.data.treasure.num === 1);
  expect(scroll!.data.chosen).toBe(1);
  await until(() => (tap(page, "upLevelBtn"), !free(SCROLL).length));

  // More than the last level has room for goes in only after a question.
  const reached = level();
  TestProxy.Ins.AddRewardsRequest({ rewards: `[[8,${FINE_SCROLL},40]]` });
  await closeReward();
  const food = () => cells(page, MagicalUpLevelSubViewItem).find(({ data }) => data.treasure.code === FINE_SCROLL)!.data;
  await until(() => food().treasure.num! > 40);
  for (let i = 0; i < 40; i++) food().onChooseNumUpdate(food().treasure, 1);
  await until(() => (tap(page, "upLevelBtn"), UIMgr.Ins.isOpenAndShowed("CommonTipsDialog") || level() > reached));
  expect(level()).toBe(reached);

  const full = Ins.wearable.find(({ starLevel }) => starLevel === 5)!;
  expect(addExp(full, 500, ownRows)).toEqual({ level: 30, exp: 0, lost: 500 });
});

test("a tap on a material far down leaves the list where it is", async () => {
  const [[scroll], [magicalInfo]] = [free(SCROLL), free(BALL)];
  MagicalModule.Ins.updateMagicalByList(Array.from({ length: 50 }, (_, i) => ({ ...scroll!, uuid: `scroll ${i}` })));
  UIMgr.Ins.open("MagicalTrainPanel", UILayerType.View, { magicalInfo });
  const page = await pageOf("upLevelBtn");
  const { scrollerView } = page.find("materialList")!.getComponent(ScrollerListComponent)!;
  const last = () => cells(page, MagicalUpLevelSubViewItem).find(({ data }) => data.treasure.uuid === "scroll 49")?.data;
  await until(() => (scrollerView.scrollToBottom(), last()));
  last()!.onChooseNumUpdate(last()!.treasure, 1);
  await until(() => last()?.chosen !== 0);
  expect(last()?.chosen).toBe(1);
});

test.each([
  ["has ended", () => {}],
  ["is left while it loads", () => UIMgr.Ins.goBack(UIMgr.Ins.getView("MagicalUpStarEffectView")!)],
])("the last entry to rise brings the star; the tab thaws after a refusal, and once the animation %s", async (_how, leave) => {
  const { Ins } = MagicalModule;
  const magicalInfo = Ins.wearable.find(({ starLevel }) => starLevel === 1)!;
  UIMgr.Ins.open("MagicalTrainPanel", UILayerType.View, { magicalInfo });
  const panel = await pageOf("upLevelBtn");
  panel.find("tabbar")!.getComponent(TabBarComponent)!.setIndex(1);
  const page = await pageOf("upStarBtn");
  const raise = async (): Promise<void> => {
    tap(page, "upStarBtn");
    await onScreen("MagicalUpStarItemSelectPanel");
    const list = UIMgr.Ins.getView("MagicalUpStarItemSelectPanel")!.root;
    cells(list, MagicalUpStarItemSelectPanelItem)[0]!.data.toggle();
    await until(() => !UIMgr.Ins.isOpen("MagicalUpStarItemSelectPanel"));
    tap(page, "upStarBtn");
  };
  const button = (): string => page.find("upStarBtn")!.getComponent(CommonButtonComponent)!.string;
  expect(button()).toBe("进 阶");
  await raise();
  await until(() => button() === "升 星");

  // Its material is gone by the time that the server hears of it.
  const { magicals } = game.demo.holdings;
  Object.assign(game.demo.holdings, { magicals: magicals!.filter(({ heroUuid }) => heroUuid) });
  await raise();
  await until(() => game.notices.length > 1);
  Object.assign(game.demo.holdings, { magicals });
  await raise();
  await until(() => UIMgr.Ins.isOpen("MagicalUpStarEffectView"));
  leave();
  await until(() => !UIMgr.Ins.isOpen("MagicalUpStarEffectView") && button() === "进 阶");
  expect(Ins.getMagical(magicalInfo.uuid)!.starLevel).toBe(2);
});

test("a skill can be read as it is now, and as it will be", async () => {
  const magicalInfo = MagicalModule.Ins.wearable.find(({ starLevel }) => starLevel === 1)!;
  // Only the skill has yet to rise.
  entriesOf(magicalInfo.uuid).forEach((entry, i) => Object.assign(entry, i ? { level: 2 } : { id: GUARDING, isShow: true, level: 1 }));
  UIMgr.Ins.open("MagicalTrainPanel", UILayerType.View, { magicalInfo });
  (await pageOf("upLevelBtn")).find("tabbar")!.getComponent(TabBarComponent)!.setIndex(1);
  await pageOf("upStarBtn");
  const read: string[] = [];
  for (const cell of ["leftSkill", "rightSkill"]) {
    await waitAndTap(cell);
    await onScreen("SkillDetailPanel");
    read.push(UIMgr.Ins.getView<SkillDetailPanel>("SkillDetailPanel")!.ui.lb_desc.string);
    UIMgr.Ins.close("SkillDetailPanel", true);
  }
  expect(read[0]).not.toBe(read[1]);
});

test("what is offered as material is looked at, and neither trained nor worn", async () => {
  UIMgr.Ins.open(MagicalUpStarItemSelectPanel, UILayerType.View, MagicalUpStarItemSelectPanel.demo());
  await waitAndTap("baseItemNode");
  await onScreen(MagicalDetailPanel);
  const { upBtn, goWearBtn } = UIMgr.Ins.getView(MagicalDetailPanel)!.ui;
  expect([upBtn.node.active, goWearBtn.node.active]).toEqual([false, false]);
});

test("from a treasure that nobody wears the way leads to the gear board, and on by the menu below it", async () => {
  const { uuid: myMagicalUuid } = free(BALL)[0]!;
  UIMgr.Ins.open(MagicalDetailPanel, UILayerType.View, { myMagicalUuid, showGoWearBtn: true });
  await waitAndTap("去穿戴", "背包");
  await onScreen("BagView");
});

test("a treasure that its server gives no level yet is shown at the first", async () => {
  const magicalInfo = { ...free(BALL)[0]!, level: 0 };
  MagicalModule.Ins.addOrUpdateMagical(magicalInfo);
  UIMgr.Ins.open("MagicalTrainPanel", UILayerType.View, { magicalInfo });
  const page = await pageOf("upLevelBtn");
  expect(page.find("levelLabel")!.getComponent(GameLabel)!.string).toBe("Lv.1");
});

test("a treasure of a kind that the client doesn't know yet troubles nobody", () => {
  const { Ins } = MagicalModule;
  const [worn] = Ins.wearable.filter(({ heroUuid }) => heroUuid);
  Ins.addOrUpdateMagical({ uuid: "new", code: 1, num: 3 });
  expect(() => Ins.isHeroMagicalHaveRed(worn!.heroUuid!)).not.toThrow();
  Ins.changeNum({ uuid: "new", code: 1 }, -3);
});

test("other tables: a star that is due comes before the next section, and without sections there is nothing to reform", () => {
  const step = (...levels: number[]): ReformStep => {
    const sections = levels.map((level, id) => ({ code: BALL, id, level }));
    const rows = ((table) => (table === (MagicalSectionLO as unknown) ? { all: sections } : ownRows(table))) as Rows;
    return reformStep({ code: BALL, reformLevel: 10, reformSection: 5 }, rows);
  };
  expect([step(0, 2, 4, 6, 8, 10, 10), step()]).toEqual([ReformStep.Star, ReformStep.Done]);
});

test("a treasure with all its stars is reformed: levels, sections, a star; a reset gives back what that took", async () => {
  const { Ins } = MagicalModule;
  const hint = (): boolean => isDotLit(NoticeType.IsOneMagicalCanTransform);
  GuildModule.Ins.guildUpdate({});
  expect(hint()).toBe(false);
  GuildModule.Ins.guildUpdate({ playerGuild: { guildId: 1 } });
  expect(hint()).toBe(true);

  const { uuid } = Ins.wearable.find(({ starLevel }) => starLevel === 5)!;
  const target = () => Ins.getMagical(uuid)!;
  const before = [BagModule.Ins.getItemNumByID(DUST), Ins.uuid2MagicalMap.length];
  const proxy = MagicalProxy.Ins;
  while (!target().reformStar) {
    const step = reformStep(target(), ownRows);
    const { code = 0, reformSection = 0 } = target();
    const costs = reformSectionRow(code, reformSection + 1, ownRows)!.costs!;
    const material = all().find((one) => isMaterial(one) && fitsSection(costs, one.code!, 0, one.entry, ownRows))!;
    if (step === ReformStep.Level) await outcome(proxy.UpGradeReformMagicalRequest({ uuid }));
    else if (step === ReformStep.Star) await outcome(proxy.UpstarReformMagicalRequest({ uuid }));
    else await outcome(proxy.UpSectionReformMagicalRequest({ uuid, uuidInfos: [{ uuid: material.uuid, num: 1 }] }));
  }
  // What has been reformed keeps its stars.
  await outcome(proxy.RollbackMagicalRequest({ uuid }));
  expect(target()).toMatchObject({ starLevel: 5, reformLevel: 10, reformSection: 5, reformStar: 1 });
  expect([BagModule.Ins.getItemNumByID(DUST), Ins.uuid2MagicalMap.length]).toEqual([before[0]! - 1600, before[1]! - 5]);
  expectSame();

  await outcome(MagicalProxy.Ins.PutDownMagicalRequest({ uuid }));
  const rich = diamonds();
  for (const reset of [1, 2]) {
    await outcome(MagicalProxy.Ins.RollbackMagicalReformRequest({ uuid }));
    await closeReward();
    expect([BagModule.Ins.getItemNumByID(DUST), Ins.uuid2MagicalMap.length]).toEqual(before);
    expect([target().reformLevel ?? 0, diamonds()]).toEqual([0, rich - 100 * reset]);
    expectSame();
    await outcome(proxy.UpGradeReformMagicalRequest({ uuid }));
  }
});

test("a treasure that has all stars leads to its own reform", async () => {
  await until(() => GuildModule.Ins.isJoinGuild);
  const magicalInfo = MagicalModule.Ins.wearable.find(({ starLevel }) => starLevel === 5)!;
  UIMgr.Ins.open("MagicalTrainPanel", UILayerType.View, { magicalInfo });
  (await pageOf("upLevelBtn")).find("tabbar")!.getComponent(TabBarComponent)!.setIndex(1);
  tap(await pageOf("rightMaxJumpBtn"), "rightMaxJumpBtn");
  await onScreen("TransformMainView");
  const { name } = MagicalDataLoader.of(magicalInfo);
  await until(() => UIMgr.Ins.getView("TransformMainView")!.getElm("lb_name")?.getComponent(GameLabel)?.string === name);
});
