import { isDeepStrictEqual } from "node:util";
import { expect, test, vi } from "vitest";
import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { Outcome } from "@/extension/socket/SentRequest";
import { UILayerType } from "@/extension/view/ViewEnums";
import { BAG_ITEM_TYPE } from "@/module/bag/bagSelecters";
import { BagView } from "@/module/bag/BagView";
import { ResourseBarItemComponent } from "@/module/common/ResourceBarComponent";
import { exchangedToy, hasEntries } from "@/module/heroArtifact/followedToys";
import type { HeroArtifactDataLoader } from "@/module/heroArtifact/HeroArtifactEntity";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import type { ToyAttr } from "@/module/heroArtifact/ToyAttrComp";
import type { ToyBaptizeExchangeView } from "@/module/heroArtifact/ToyBaptizeExchangeView";
import type { ToyBaptizeView } from "@/module/heroArtifact/ToyBaptizeView";
import type { EntrySlot } from "@/module/heroArtifact/ToyBaptizeViewItem";
import type { ToyDetailView } from "@/module/heroArtifact/ToyDetailView";
import { HeroEquipMainViewHeroItem } from "@/module/heroEquip/HeroEquipMainView";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import { HeroModule } from "@/module/hero/HeroModule";
import { WalletModule } from "@/module/wallet/WalletModule";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import {
  HeroArtifactBaptizeExchangeR_HeroArtifact_S2C, HeroArtifactBaptizeR_HeroArtifact_S2C, HeroArtifactBaptizeResetR_HeroArtifact_S2C,
} from "@/proxy/proto/HeroArtifactProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { SLOTS } from "@/rules/toys";
import { settle } from "../../server/settle";
import { onScreen, until } from "../support/client";
import { holdAnswers, outcome, reconnected, settled, startGame, triggerOn, waitAndTap, waitAndTrigger } from "../support/game";
import { step, tap } from "../support/scene";

const [BEAR, PLAIN_BEAR, YOYO, FULL_YOYO, DOLL] = [60000107, 60000101, 60000405, 60000412, 60000612];

const game = startGame("demo", () => HeroArtifactModule.Ins.artifactList.length);

const toys = (code: number): Toy[] => HeroArtifactModule.Ins.artifactList.filter((toy) => toy.code === code);
const entries = (toy: Toy | undefined): [slot: number, code?: number][] =>
  Array.from(toy?.baptizeAttr ?? [], ([slot, { attrCode }]) => [slot, attrCode]);
const slots = (...ids: number[]): { lockSlotId: number }[] => ids.map((lockSlotId) => ({ lockSlotId }));

test("a toy that is rolled leaves its stack, keeps what is locked, and goes back once it is reset", async () => {
  const [stack] = toys(BEAR);
  UIMgr.Ins.open("ToyBaptizeView", UILayerType.View, { uuid: stack!.uuid });
  await waitAndTrigger("ToyBaptizeView", "baptizeBtn");
  await until(() => toys(BEAR).length === 2);
  const rolled = (): Toy | undefined => toys(BEAR).find((toy) => entries(toy).length);
  const first = entries(rolled());
  expect([first.map(([slot]) => slot), HeroArtifactModule.Ins.getToyCanUseNum(BEAR)]).toEqual([[1, 2, 3], 1]);

  const { uuid } = rolled()!;
  const money = [Currency.EPropertyTypeGold, Currency.EPropertyTypeDiamond];
  const wallet = (): number[] => money.map((code) => WalletModule.Ins.getCurrency(code));
  const [gold, diamonds] = wallet();
  for (let turn = 0; turn < 5; turn++) {
    // The dice may bring the same entries again.
    const asked = HeroArtifactProxy.Ins.HeroArtifactBaptizeRequest({ uuid, slotLock: slots(2) });
    await until(() => asked.outcome !== undefined);
  }
  const left = wallet();
  expect([entries(rolled())[1], diamonds! - left[1]!]).toEqual([first[1], 5 * 20]);
  expect(gold! - left[0]!).toBeGreaterThan(40000);

  await waitAndTrigger("ToyBaptizeView", "rebornBtn");
  await waitAndTrigger("CommonTipsDialog", "btn_confirm");
  await until(() => toys(BEAR).length === 1);
  expect(toys(BEAR)[0]!.num).toBe(2);
});

test("who would roll a fine entry away is asked first, and the price counts each lock", async () => {
  const [doll] = toys(DOLL);
  UIMgr.Ins.open("ToyBaptizeView", UILayerType.View, { uuid: doll!.uuid });
  await onScreen("ToyBaptizeView");
  const { attrList, costBar } = UIMgr.Ins.getView<ToyBaptizeView>("ToyBaptizeView")!.ui;
  const prices = (): unknown[] => costBar.node.getComponentsInChildren(ResourseBarItemComponent).map(({ data }) => data.price);
  const before = prices();
  (attrList.dataProvider as EntrySlot[])[2]!.onLock(3);
  expect([before, prices()]).toEqual([[10_000, 20], [10_000, 40]]);
  await waitAndTrigger("ToyBaptizeView", "baptizeBtn");
  await onScreen("CommonTipsDialog");
  expect(entries(toys(DOLL)[0])).toEqual(entries(doll));
});

test("who taps again before a roll is answered is told so, and pays for one roll", async () => {
  const asked = vi.spyOn(HeroArtifactProxy.Ins, "HeroArtifactBaptizeRequest");
  UIMgr.Ins.open("ToyBaptizeView", UILayerType.View, { uuid: toys(BEAR)[0]!.uuid });
  await onScreen("ToyBaptizeView");
  await settled();
  const begin = performance.now();
  const tapAfter = (seconds: number): void => {
    vi.spyOn(performance, "now").mockReturnValue(begin + seconds * 1000);
    tap(UIMgr.Ins.getView("ToyBaptizeView")!.root.find("baptizeBtn")!);
  };
  const letThrough = holdAnswers();
  [0, 0.6, 3].forEach(tapAfter);
  vi.spyOn(performance, "now").mockReturnValue(begin + 5000);
  letThrough();
  await until(() => toys(BEAR).length === 2);
  tapAfter(5.1);
  expect([asked.mock.calls.length, game.notices]).toEqual([1, ["正在处理中，请稍后", "正在处理中，请稍后"]]);
});

test("the bag keeps the toy in sight whose entries are rolled, then reset", async () => {
  const [stack] = toys(BEAR);
  UIMgr.Ins.open(BagView, UILayerType.View, { tab: BAG_ITEM_TYPE.ARTIFACT });
  await onScreen(BagView);
  const { ui } = UIMgr.Ins.getView(BagView)!;
  const shown = (): string | undefined => (ui.item.loader as HeroArtifactDataLoader).uuid;
  tap(ui.list.getItemByIndex(ui.list.dataProvider.findIndex((toy) => (toy as HeroArtifactDataLoader).uuid === stack!.uuid))!);
  expect(shown()).toBe(stack!.uuid);
  HeroArtifactProxy.Ins.HeroArtifactBaptizeRequest({ uuid: stack!.uuid });
  await until(() => toys(BEAR).length === 2);
  expect(entries(HeroArtifactModule.Ins.getArtifact(shown()))).toHaveLength(3);
  HeroArtifactProxy.Ins.HeroArtifactBaptizeResetRequest({ uuid: shown() });
  await until(() => toys(BEAR).length === 1);
  expect(shown()).toBe(stack!.uuid);
});

test("the gear board's dots go once the player has seen how entries are rolled", async () => {
  const { Ins } = HeroArtifactModule;
  vi.spyOn(HeroEquipModule.Ins, "isHeroHaveEquipRed").mockImplementation(() => Ins.needShowToyBaptizeUnlockRed > 0);
  UIMgr.Ins.open("HeroEquipMainView", UILayerType.View);
  await onScreen("HeroEquipMainView");
  const dots = (): boolean[] =>
    UIMgr.Ins.getView("HeroEquipMainView")!.root.getComponentsInChildren(HeroEquipMainViewHeroItem).map(({ ui }) => ui.redNode.active);
  await until(() => dots().some(Boolean));
  Ins.needShowToyBaptizeUnlockRed = 0;
  expect(dots().some(Boolean)).toBe(false);
});

test("entries make the hero stronger that wears the toy", async () => {
  const [doll] = toys(DOLL);
  const power = (): number => HeroModule.Ins.getHero(doll!.heroUuid!)!.fightCap!;
  const before = power();
  HeroArtifactProxy.Ins.HeroArtifactBaptizeResetRequest({ uuid: doll!.uuid });
  await until(() => power() < before);
  expect(toys(DOLL)[0]!.heroUuid).toBe(doll!.heroUuid);
});

test("a toy with fewer slots gets the ticked entries of the other, in the order of the ticks", async () => {
  const [[yoyo], [doll]] = [toys(YOYO), toys(DOLL)];
  const [small, big] = [entries(yoyo), entries(doll)];
  UIMgr.Ins.open("ToyBaptizeExchangeView", UILayerType.View, { uuid: doll!.uuid });
  await waitAndTrigger("ToyBaptizeExchangeView", "exchangeBtn");
  expect(game.notices).toEqual(["请先选择要交换的玩具"]);
  const request = { uuidLeft: doll!.uuid, uuidRight: yoyo!.uuid, slotExchange: slots(4, 1) };
  HeroArtifactProxy.Ins.HeroArtifactBaptizeExchangeRequest(request, [{ ...doll }, { ...yoyo }]);
  await until(() => entries(toys(YOYO)[0])[0]![1] === big[3]![1]);
  expect(entries(toys(YOYO)[0])).toEqual([[1, big[3]![1]], [2, big[0]![1]]]);
  expect(entries(toys(DOLL)[0])).toEqual(small);
});

test("a toy that has left its stack to be rolled is followed though the answer was lost", async () => {
  UIMgr.Ins.open("ToyBaptizeView", UILayerType.View, { uuid: toys(BEAR)[0]!.uuid });
  game.server.world.faults.cut = { after: 0, times: 1, of: HeroArtifactBaptizeR_HeroArtifact_S2C };
  await waitAndTrigger("ToyBaptizeView", "baptizeBtn");
  await until(() => toys(BEAR).length === 2);
  await settled();
  expect(entries(UIMgr.Ins.getView<ToyBaptizeView>("ToyBaptizeView")!["toy"])).not.toEqual([]);
});

test("a late answer about one of its kind doesn't change which toy is shown", async () => {
  const { Ins } = HeroArtifactProxy;
  const [bear, full] = [BEAR, FULL_YOYO].map((code) => toys(code).find(({ level }) => !level)!.uuid!);
  settle(game.demo, [], [[Entity.EEntityTypeHeroArtifact, BEAR, 1]]);
  Ins.HeroArtifactPutOnRequest({ uuid: bear, heroUuid: HeroModule.Ins.uuidListOnPos[1] });
  await until(() => toys(BEAR).some(({ heroUuid }) => heroUuid) && HeroArtifactModule.Ins.getToyCanUseNum(BEAR) === 2);
  const worn = toys(BEAR).find(({ heroUuid }) => heroUuid)!.uuid!;
  const cases: [shown: string, ask: () => unknown][] = [
    [worn, () => Ins.HeroArtifactBaptizeRequest({ uuid: bear })],
    [full!, () => Ins.UpGradeHeroArtifactRequest({ uuid: full }, [full!])],
  ];
  for (const [uuid, ask] of cases) {
    const letThrough = holdAnswers();
    const count = HeroArtifactModule.Ins.artifactList.length;
    ask();
    step(11);
    const view = UIMgr.Ins.open<ToyBaptizeView>("ToyBaptizeView", UILayerType.View, { uuid });
    await onScreen("ToyBaptizeView");
    letThrough();
    await until(() => HeroArtifactModule.Ins.artifactList.length > count);
    expect(view["uuid"]).toBe(uuid);
  }
});

test("a toy whose reset lost its answer is followed to its stack, and one without a stack has no locks left", async () => {
  for (const code of [YOYO, BEAR]) {
    const [plain] = toys(code);
    const asked = HeroArtifactProxy.Ins.HeroArtifactBaptizeRequest({ uuid: plain!.uuid });
    await until(() => asked.outcome !== undefined);
    const { uuid } = toys(code).find(hasEntries)!;
    UIMgr.Ins.open("ToyBaptizeView", UILayerType.View, { uuid });
    await onScreen("ToyBaptizeView");
    const view = UIMgr.Ins.getView<ToyBaptizeView>("ToyBaptizeView")!;
    const { attrList } = view.ui;
    const [slot] = attrList.dataProvider as EntrySlot[];
    slot!.onLock(1);
    // A hero wears another one, which comes first.
    const worn = { uuid: `worn ${code}`, code, num: 1, heroUuid: HeroModule.Ins.uuidListOnPos[0] };
    Object.assign(game.demo.holdings, { toys: [worn, ...game.demo.holdings.toys!] });
    game.server.world.faults.cut = { after: 0, times: 1, of: HeroArtifactBaptizeResetR_HeroArtifact_S2C };
    await waitAndTrigger("ToyBaptizeView", "rebornBtn");
    await waitAndTap("确 定");
    await until(() => !game.server.world.faults.cut!.times);
    await reconnected();
    await until(() => (attrList.dataProvider as EntrySlot[]).every(({ attrId, lock }) => !attrId && !lock), 20);
    expect(view["uuid"]).toBe(plain!.uuid);
    UIMgr.Ins.close("ToyBaptizeView", true);
  }
});

test("a toy that has given its entries to another of its stack stays on the left, without them", async () => {
  await outcome(HeroArtifactProxy.Ins.HeroArtifactBaptizeRequest({ uuid: toys(BEAR)[0]!.uuid }));
  const { uuid } = toys(BEAR).find(hasEntries)!;
  const view = UIMgr.Ins.open<ToyBaptizeExchangeView>("ToyBaptizeExchangeView", UILayerType.View, { uuid });
  await onScreen("ToyBaptizeExchangeView");
  view["_onRightUuidChange"](toys(BEAR).find((toy) => !hasEntries(toy))!.uuid);
  triggerOn("ToyBaptizeExchangeView", "exchangeBtn");
  await until(() => !view["rightUuid"]);
  const left = HeroArtifactModule.Ins.getArtifact(view["leftUuid"]);
  expect([left?.code, entries(left)]).toEqual([BEAR, []]);
});

test("a toy that is reset late, once its exchange has opened, is on the left without entries", async () => {
  await outcome(HeroArtifactProxy.Ins.HeroArtifactBaptizeRequest({ uuid: toys(BEAR)[0]!.uuid }));
  const { uuid } = toys(BEAR).find(hasEntries)!;
  const letThrough = holdAnswers();
  HeroArtifactProxy.Ins.HeroArtifactBaptizeResetRequest({ uuid });
  const view = UIMgr.Ins.open<ToyBaptizeExchangeView>("ToyBaptizeExchangeView", UILayerType.View, { uuid });
  await onScreen("ToyBaptizeExchangeView");
  step(11);
  letThrough();
  await until(() => !toys(BEAR).some(hasEntries));
  const { toyName, attrList } = view.ui.leftItem.ui;
  expect([toyName.string, attrList.dataProvider.map(({ attr }) => attr)]).toEqual(["泰迪熊", [undefined, undefined, undefined]]);
});

test("an exchange whose answer was lost shows once the game is back: another one would undo it", async () => {
  const [left, right] = toys(DOLL).map(({ uuid = "" }) => uuid) as [string, string];
  const held = (): unknown[] => SLOTS.map((slot) => HeroArtifactModule.Ins.getArtifact(left)?.baptizeAttr?.getValue(slot)?.attrValue);
  const before = held();
  const view = UIMgr.Ins.open<ToyBaptizeExchangeView>("ToyBaptizeExchangeView", UILayerType.View, { uuid: left });
  await onScreen("ToyBaptizeExchangeView");
  view["_onRightUuidChange"](right);
  const shown = (): unknown[] => view.ui.leftItem.ui.attrList.dataProvider.map(({ attr }) => attr?.value);
  expect(shown()).toEqual(before);
  game.server.world.faults.cut = { after: 0, times: 1, of: HeroArtifactBaptizeExchangeR_HeroArtifact_S2C };
  await waitAndTrigger("ToyBaptizeExchangeView", "exchangeBtn");
  await until(() => !isDeepStrictEqual(shown(), before));
  expect(shown()).toEqual(held());
});

test("the toy on the left is followed though the exchange that moved it out of its stack, or back, lost its answer", async () => {
  const { faults } = game.server.world;
  const [plain, [doll]] = [toys(BEAR)[0]!, toys(DOLL)];
  const view = UIMgr.Ins.open<ToyBaptizeExchangeView>("ToyBaptizeExchangeView", UILayerType.View, { uuid: plain.uuid });
  await onScreen("ToyBaptizeExchangeView");
  const { leftItem, rightItem } = view.ui;
  const count = (): number => leftItem.ui.attrList.dataProvider.filter(({ attr }) => attr).length;
  const name = leftItem.ui.toyName.string;
  for (const filled of [3, 0]) {
    view["_onRightUuidChange"](doll!.uuid);
    HeroArtifactModule.Ins.CurSlotExchange = [1, 2, 3];
    faults.cut = { after: 0, times: 1, of: HeroArtifactBaptizeExchangeR_HeroArtifact_S2C };
    await waitAndTrigger("ToyBaptizeExchangeView", "exchangeBtn");
    await waitAndTap("确 定");
    await until(() => !faults.cut!.times);
    await reconnected();
    await until(() => count() === filled && !rightItem.data.uuid);
    expect([leftItem.ui.toyName.string, HeroArtifactModule.Ins.CurSlotExchange]).toEqual([name, []]);
  }
});

test("neither toy is taken for another one after a lost exchange with a stack, however often the link breaks", async () => {
  const { sessions, world: { faults } } = game.server;
  // The bear that gets the doll's entries passes them on to another bear.
  for (const code of [DOLL, BEAR]) {
    const [{ uuid }, plain] = [toys(code).find(hasEntries)!, toys(BEAR).find((toy) => !hasEntries(toy))!];
    const view = UIMgr.Ins.open<ToyBaptizeExchangeView>("ToyBaptizeExchangeView", UILayerType.View, { uuid });
    await onScreen("ToyBaptizeExchangeView");
    view["_onRightUuidChange"](plain.uuid);
    if (code === DOLL) HeroArtifactModule.Ins.CurSlotExchange = [1, 2, 3];
    faults.cut = { after: 0, times: 1, of: HeroArtifactBaptizeExchangeR_HeroArtifact_S2C };
    await waitAndTrigger("ToyBaptizeExchangeView", "exchangeBtn");
    if (code === DOLL) await waitAndTap("确 定");
    await until(() => !faults.cut!.times);
    await reconnected();
    for (const session of sessions) session.close();
    await until(() => UIMgr.Ins.isOpen("NetRecontentView"));
    await reconnected();
    await settled();
    const left = HeroArtifactModule.Ins.getArtifact(view["leftUuid"]);
    expect([left?.code, entries(left), view["rightUuid"]]).toEqual([code, [], undefined]);
    UIMgr.Ins.close("ToyBaptizeExchangeView", true);
  }
});

test("an exchange whose answer comes late shows the toy on the left with its new entries, here and on the screen beneath", async () => {
  const [[plain], [doll]] = [toys(BEAR), toys(DOLL)];
  const roll = UIMgr.Ins.open<ToyBaptizeView>("ToyBaptizeView", UILayerType.View, { uuid: plain!.uuid });
  await onScreen("ToyBaptizeView");
  const exchange = UIMgr.Ins.open<ToyBaptizeExchangeView>("ToyBaptizeExchangeView", UILayerType.View, { uuid: plain!.uuid });
  await onScreen("ToyBaptizeExchangeView");
  exchange["_onRightUuidChange"](doll!.uuid);
  HeroArtifactModule.Ins.CurSlotExchange = [1, 2, 3];
  triggerOn("ToyBaptizeExchangeView", "exchangeBtn");
  await onScreen("CommonTipsDialog");
  const letThrough = holdAnswers();
  triggerOn("CommonTipsDialog", "btn_confirm");
  step(11);
  letThrough();
  await until(() => !exchange["rightUuid"]);
  expect([exchange["leftUuid"], roll["uuid"]].map((uuid) => entries(HeroArtifactModule.Ins.getArtifact(uuid)).length)).toEqual([3, 3]);
});

test("an entry that the tables lack has no value, and a slot without one is empty", async () => {
  const baptizeAttr = Dictionary.of([[1, { attrCode: 999, attrValue: 50_000 }], [2, { attrCode: 0, attrValue: 0 }]]);
  const toyInfo = { uuid: "strange", code: BEAR, num: 1, baptizeAttr };
  UIMgr.Ins.open("ToyDetailView", UILayerType.View, { toyInfo });
  await onScreen("ToyDetailView");
  const shown = UIMgr.Ins.getView<ToyDetailView>("ToyDetailView")!.ui.entries.node.getComponentsInChildren(HeroAttrItemComponent);
  expect(shown.map(({ ui }) => [ui.attrName.string, ui.attrValue.string])).toEqual([["error:999", ""]]);
  HeroArtifactModule.Ins.updateArtifactByList([toyInfo]);
  UIMgr.Ins.open("ToyBaptizeExchangeView", UILayerType.View, { uuid: toyInfo.uuid });
  await onScreen("ToyBaptizeExchangeView");
  const { attrList } = UIMgr.Ins.getView<ToyBaptizeExchangeView>("ToyBaptizeExchangeView")!.ui.leftItem.ui;
  expect((attrList.dataProvider as ToyAttr[]).map(({ attr }) => !!attr)).toEqual([true, false, false]);
});

test("the server refuses what the screens don't offer", async () => {
  const [yoyo, doll, bear, plain] = [YOYO, DOLL, BEAR, PLAIN_BEAR].map((code) => toys(code)[0]!.uuid);
  const Ins = HeroArtifactProxy.Ins;
  const before = JSON.stringify(game.demo.holdings);
  const asked = [
    Ins.HeroArtifactBaptizeRequest({ uuid: plain }),
    Ins.HeroArtifactBaptizeRequest({ uuid: yoyo, slotLock: slots(1, 2) }),
    Ins.HeroArtifactBaptizeRequest({ uuid: doll, slotLock: slots(1, 1) }),
    Ins.HeroArtifactBaptizeRequest({ uuid: doll, slotLock: slots(6) }),
    Ins.HeroArtifactBaptizeRequest({ uuid: bear, slotLock: slots(1) }),
    Ins.HeroArtifactBaptizeResetRequest({ uuid: bear }),
    Ins.HeroArtifactBaptizeExchangeRequest({ uuidLeft: doll, uuidRight: doll }),
    Ins.HeroArtifactBaptizeExchangeRequest({ uuidLeft: doll, uuidRight: plain }),
    Ins.HeroArtifactBaptizeExchangeRequest({ uuidLeft: doll, uuidRight: yoyo }),
    Ins.HeroArtifactBaptizeExchangeRequest({ uuidLeft: doll, uuidRight: yoyo, slotExchange: slots(1, 1) }),
    Ins.HeroArtifactBaptizeExchangeRequest({ uuidLeft: doll, uuidRight: yoyo, slotExchange: slots(1, 6) }),
  ];
  await until(() => asked.every(({ outcome }) => outcome !== undefined));
  expect(asked.map(({ outcome }) => outcome)).toEqual(asked.map(() => Outcome.Refused));
  expect(JSON.stringify(game.demo.holdings)).toBe(before);
});

test("the toy on the left is found again after an exchange", () => {
  const baptizeAttr = Dictionary.of([[1, { attrCode: 601 }]]);
  const stack = { uuid: "stack", code: 1, num: 2 };
  const own = { uuid: "own", code: 1, num: 1, baptizeAttr };
  const cases: [left: Toy, reply: Toy[], found: string | undefined][] = [
    [own, [stack, own], "own"],
    [own, [{ ...own, num: 0 }, stack, { ...stack, uuid: "last" }, { ...stack, code: 2 }], "last"],
    [own, [{ ...own, num: 0 }], undefined],
    [stack, [stack, { ...own, uuid: "split" }], "split"],
    [stack, [stack], "stack"],
    // Only empty slots were kept of a toy that then joined its stack.
    [stack, [{ ...own, code: 2, num: 0 }, { ...stack, uuid: "other", code: 2 }], "stack"],
  ];
  expect(cases.map(([left, reply]) => exchangedToy(left, reply))).toEqual(cases.map(([, , found]) => found));
});
