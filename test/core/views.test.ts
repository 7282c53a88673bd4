import { beforeEach, expect, test, vi } from "vitest";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { whenScreensLoaded } from "@/core/agent/gameCode";
import type { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { fetchTexture } from "@/engine/assets";
import { Node, NodeEvent } from "@/engine/Node";
import { type NodeData, Prefab } from "@/engine/Prefab";
import { Phase, Stage } from "@/engine/Stage";
import { TouchDispatcher } from "@/engine/Touch";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { LogMgr } from "@/extension/log/LogMgr";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { ExclusiveGroup, UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { SettingModule } from "@/module/setting/SettingModule";
import { census } from "../support/census";
import { until } from "../support/client";
import { loadFrame } from "../support/FakeFiles";
import { files } from "@/platform/files";
import { host } from "@/platform/host";
import { at, show, step, tap, tapAtTime } from "../support/scene";
import { startViews } from "../support/views";

let told: string[];
let views: UIMgr;
const heard = (): string => told.splice(0).join(" ");

@RefClass
class KennelPanel extends BasePanel {
  override skinName = "test/panel";
  override alwaysCache = true;
  override showsAll = true;
  override init = (): unknown => told.push("init");
  override initRunData = (data?: string): unknown => told.push(`data:${data}`);
  override addEvents = (): unknown => told.push("add");
  override updateView = (data?: string): unknown => told.push(`update:${data}`);
  override onOpenAnimationCompleted = (): unknown => told.push("shown");
  override removeEvents = (): unknown => told.push("remove");
  override onClose = (): unknown => told.push("onClose");
  override hide = (): unknown => told.push("hide");
  override destroy = (): unknown => told.push("destroy");
}

@RefClass
class MovingView extends BaseView {
  override skinName = "test/moving";
}

@RefClass
class KennelLostView extends BaseView {
  override skinName = "test/gone";
}

const plain = (name: string): typeof BaseView => {
  const cls = { [name]: class extends BaseView { override skinName = "test/screen"; } }[name]!;
  RefClass(cls);
  return cls;
};
const [FirstView, SecondView, ThirdView] = ["KennelFirstView", "KennelSecondView", "KennelThirdView"].map(plain) as [
  typeof BaseView,
  typeof BaseView,
  typeof BaseView,
];
const names = (): string[] => [FirstView, SecondView, ThirdView].filter((cls) => views.isOpenAndShowed(cls)).map((cls) => cls.name);

const DOT = "resources/new_ui/common/common/red_dot";
const busy: NodeData = {
  use: "resources/prefabs/common/dialog",
  set: { btn_close: { GrayEffect: {} } },
  children: {
    tabs: { use: "resources/prefabs/common/tab_bar" },
    bar: { use: "resources/prefabs/common/progress_bar" },
    rich: { GameRichText: { string: "<img src=resources/new_ui/common/common/red_dot/> <on click=a>link</on>" } },
    number: { MathLabel: { value: 100 } },
    list: { size: [100, 100], Mask: {}, ScrollView: {}, children: { content: { size: [100, 500] } } },
  },
};

/** Whatever loads has come by then. */
async function loads(): Promise<void> {
  for (let i = 0; i < 20; i++) await loadFrame();
}

beforeEach(() => {
  told = [];
  views = startViews({
    panel: { size: [300, 300], children: { btn: { size: [50, 50], GameButton: {}, GameSprite: { source: DOT } } } },
    screen: { size: [720, 1280] },
    moving: {
      size: [720, 1280],
      children: {
        corner: { size: [100, 100], pin: "top right", UIAnimationMove: {} },
        line: { row: 10, children: { first: { size: [50, 50] }, second: { size: [50, 50], UIAnimationMove: {} } } },
      },
    },
    busy,
    late: { size: [300, 300], KennelLatePart: {} },
  });
  for (const event of [UIEventType.Open, UIEventType.OpenAnimationDone, UIEventType.StartCloseAnimation, UIEventType.Close]) {
    views.addListener(event, (_, [name]) => told.push(`${UIEventType[event]}(${name})`.replace("KennelPanel", "")));
  }
});

test("a panel goes through its steps in order, and one that is kept is bound but once", async () => {
  const panel = views.open(KennelPanel, UILayerType.View, "a");
  views.updateView(KennelPanel, "b");
  expect([views.isOpen("KennelPanel"), views.isOpenAndShowed(KennelPanel)]).toEqual([true, false]);
  await until(() => views.isOpenAndShowed(KennelPanel));
  expect(heard()).toBe("init data:a add update:a update:b Open() shown OpenAnimationDone()");
  expect(views.open(KennelPanel, UILayerType.Tooltip, "c")).toBe(panel);
  expect(heard()).toBe("data:c update:c Open()");
  expect(views.getTopView(UILayerType.Tooltip)).toBe(panel);
  panel.close();
  panel.close();
  // On its way out it takes no more touches.
  let taps = 0;
  panel.getElm("btn")!.getComponent(GameButton)!.addListener(BtnEventType.OnTouchTap, () => taps++);
  tap(panel.getElm("btn")!);
  expect(taps).toBe(0);
  step(0.3);
  expect(heard()).toBe("StartCloseAnimation() remove onClose hide Close()");
  expect(views.open(KennelPanel, UILayerType.View)).toBe(panel);
  step(0.5);
  expect(heard()).toBe("data:undefined add update:undefined Open() shown OpenAnimationDone()");
  views.close(KennelPanel, true);
  views.clearInstanceCacheStore();
  expect(heard()).toBe("StartCloseAnimation() remove onClose hide Close() destroy");
});

test("a panel comes in with its pictures: before that it's neither seen nor touched", async () => {
  const panel = views.open(KennelPanel, UILayerType.View);
  await until(() => views.isOpenAndShowed(KennelPanel));
  views.close(KennelPanel, true);
  let come = (): void => {};
  const coming = new Promise<void>((done) => (come = done));
  fetchTexture.value = () => coming;
  views.open(KennelPanel, UILayerType.View);
  let taps = 0;
  panel.getElm("btn")!.getComponent(GameButton)!.addListener(BtnEventType.OnTouchTap, () => taps++);
  tap(panel.getElm("btn")!);
  expect([panel.root.culled, taps]).toEqual([true, 0]);
  // One that is closed meanwhile isn't left unseen.
  panel.close();
  views.open(KennelPanel, UILayerType.View);
  step();
  expect(panel.root.culled).toBe(true);
  come();
  await until(() => views.isOpenAndShowed(KennelPanel));
  tap(panel.getElm("btn")!);
  expect([panel.root.culled, taps]).toEqual([false, 1]);
  fetchTexture.reset();
});

test("what moves in as a screen opens comes to rest where the layout has it", async () => {
  const view = views.open(MovingView, UILayerType.View);
  await until(() => views.isOpenAndShowed(MovingView));
  expect([view.getElm("corner")!.x, view.getElm("second")!.x]).toEqual([310, 30]);
});

test("a tap finds what still moves in at the place where it will stand", async () => {
  const view = views.open(MovingView, UILayerType.View);
  await until(() => view.isPlayAnimation);
  const found = vi.fn();
  view.getElm("corner")!.on(NodeEvent.TouchEnd, found);
  tap({ x: 310, y: 635 });
  expect([found.mock.calls.length, view.isPlayAnimation]).toEqual([1, true]);
  await until(() => views.isOpenAndShowed(MovingView));
});

test("a tap on the backdrop closes a panel while that lets it, but not one that was meant for what lay there", async () => {
  const panel = views.open(KennelPanel, UILayerType.View);
  await until(() => views.isOpenAndShowed(KennelPanel));
  panel.tapDelaySeconds = 0.5;
  const staysAfterTap = (): boolean => {
    tap({ x: 0, y: 500 });
    step(0.7);
    return views.isOpen(KennelPanel);
  };
  expect(staysAfterTap()).toBe(true);
  panel.isClickMaskerToClose = false;
  expect(staysAfterTap()).toBe(true);
  panel.isClickMaskerToClose = true;
  expect(staysAfterTap()).toBe(false);
});

test("a panel without a backdrop lets taps through to what lies beneath", async () => {
  class NewsPanel extends KennelPanel {
    override darkAlpha = 0;
    override isClickMaskerToClose = false;
    override isBlockInputEvents = false;
  }
  RefClass(NewsPanel);
  views.open(KennelPanel, UILayerType.View);
  await until(() => views.isOpenAndShowed(KennelPanel));
  views.open(NewsPanel, UILayerType.PopTip);
  await until(() => views.isOpenAndShowed(NewsPanel));
  tap({ x: 0, y: 500 });
  step(0.7);
  expect([KennelPanel, NewsPanel].map((panel) => views.isOpen(panel))).toEqual([false, true]);
});

test("what lies behind two panels is darkened once", async () => {
  class TopPanel extends KennelPanel {}
  RefClass(TopPanel);
  for (const panel of [KennelPanel, TopPanel]) views.open(panel, UILayerType.View);
  const shades = (): number[] => [KennelPanel, TopPanel].flatMap((of) => views.getView(of)?.root.parent!.find("shade")!.opacity ?? []);
  await until(() => views.isOpenAndShowed(TopPanel));
  step(0.5);
  expect(shades()).toEqual([0, 255]);
  views.close(TopPanel);
  await until(() => !views.isOpen(TopPanel));
  step();
  expect(shades()).toEqual([255]);
});

test("a close button bound straight to `close` doesn't skip the animation", async () => {
  const panel = views.open(BusyPanel, UILayerType.View);
  await until(() => views.isOpenAndShowed(BusyPanel));
  tap(panel.ui.btn_close.node);
  expect(views.isOpen(BusyPanel)).toBe(true);
  step(0.3);
  expect(views.isOpen(BusyPanel)).toBe(false);
});

test.each([
  ["a screen", UILayerType.View],
  ["a question over the game", UILayerType.Tooltip],
])("the next tap doesn't meet %s that the last one has just opened: nobody can have seen it yet", async (_what, layer) => {
  const clock = vi.spyOn(performance, "now").mockReturnValue(900);
  tapAtTime({ x: 0, y: 0 }, 400);
  const panel = views.open(BusyPanel, layer);
  await until(() => views.isOpenAndShowed(BusyPanel));
  clock.mockRestore();
  const close = at(panel.ui.btn_close.node);
  // The first one waited for a slow frame.
  for (const time of [520, 1100]) tapAtTime(close, time);
  expect(views.isOpenAndShowed(BusyPanel)).toBe(true);
  tapAtTime(close, 1200);
  expect(views.isOpenAndShowed(BusyPanel)).toBe(false);
});

test.each([
  ["a panel", UILayerType.View],
  ["a story", UILayerType.Tooltip],
])("what lies beneath %s takes taps as soon as that closes, but no second one of two, and pays for none yet", async (_what, layer) => {
  const taps: string[] = [];
  const node = Object.assign(new Node(), { width: 720, height: 1280 });
  node.attach(new GameButton());
  views.getLayer(UILayerType.FullScreen).addChild(node);
  node.getComponent(GameButton)!.addListener(BtnEventType.OnTouchTap, () => taps.push("beneath"));
  const panel = views.open(BusyPanel, layer);
  await until(() => views.isOpenAndShowed(BusyPanel));
  const close = at(panel.ui.btn_close.node);
  const now = performance.now() + 1000;
  vi.spyOn(performance, "now").mockReturnValue(now + 60);
  tapAtTime(close, now);
  tapAtTime(close, now + 200);
  expect([views.isOpen(BusyPanel), taps]).toEqual([true, []]);
  const beside = { x: close.x - 100, y: close.y };
  tapAtTime(beside, now + 250);
  expect([views.isOpen(BusyPanel), taps]).toEqual([true, ["beneath"]]);
  node.pays = true;
  tapAtTime(beside, now + 400);
  expect(taps).toHaveLength(1);
  step(0.3);
  tapAtTime(close, now + 600);
  expect(taps).toHaveLength(2);
  // Nor does one that comes by itself take any before it can be seen.
  TouchDispatcher.Ins.touchedAt = 0;
  views.open(FirstView, UILayerType.View);
  tapAtTime(close, now + 1600);
  expect(taps).toHaveLength(3);
  node.destroy();
});

test("a view that is opened again on another layer while it loads takes taps there", async () => {
  for (const layer of [UILayerType.View, UILayerType.Tooltip]) views.open(BusyPanel, layer);
  await until(() => views.isOpenAndShowed(BusyPanel));
  tap(views.getView(BusyPanel)!.ui.btn_close.node);
  step(0.3);
  expect(views.isOpen(BusyPanel)).toBe(false);
});

test("a kept view that fails as it goes for good takes no other with it", async () => {
  class TornPanel extends KennelPanel {
    override destroy = (): never => {
      throw new Error("torn");
    };
  }
  RefClass(TornPanel);
  const report = vi.spyOn(Stage.Ins, "report").mockReturnValue();
  for (const panel of [TornPanel, KennelPanel]) {
    views.open(panel, UILayerType.View);
    await until(() => views.isOpenAndShowed(panel));
    views.close(panel, true);
  }
  heard();
  views.clearInstanceCacheStore();
  expect([heard(), report.mock.calls.length]).toEqual(["destroy", 1]);
});

test("a view that is closed while it loads never appears, and one without a prefab closes with an error", async () => {
  views.open(KennelPanel, UILayerType.View);
  views.close(KennelPanel);
  await loads();
  expect(heard()).toBe("Close()");
  const errors: string[] = [];
  LogMgr.sink = (_level, values) => errors.push(values.join(" "));
  const lost = views.open(KennelLostView, UILayerType.View);
  await until(() => !views.isOpen(KennelLostView));
  expect(lost.isLoadError).toBe(true);
  expect(errors.join()).toContain("test/gone");
});

test("a screen and what its prefab names are waited for while their code is on its way", async () => {
  let load = (): void => {};
  host.use({ loadScreens: (done) => (load = done) });
  const fault = vi.spyOn(Stage.Ins, "report").mockReturnValue();
  whenScreensLoaded(() => {
    throw new Error("one that waited has failed");
  });
  const late = class KennelLateView extends KennelPanel {
    override skinName = "test/late";
  };
  const part = class KennelLatePart extends BaseComponent {};
  views.open(late.name, UILayerType.View, "a");
  views.open("KennelNeverView", UILayerType.View);
  views.updateView(late.name, "b");
  expect([views.isOpen(late.name), views.isOpen("KennelNeverView")]).toEqual([true, true]);
  views.close("KennelNeverView");
  views.open("KennelSoonView", UILayerType.View);
  const told = vi.spyOn(PopMgr.Ins, "show").mockReturnValue();
  LogMgr.sink = () => {};
  const parts = vi.fn();
  ResourceManager.sInstance.load("test/late", Prefab, parts);
  await loads();
  step(1);
  expect([views.isOpenAndShowed(late.name), parts.mock.calls]).toEqual([false, []]);
  RefClass(late);
  RefClass(part);
  load();
  await until(() => views.isOpenAndShowed(late.name));
  expect(heard()).toContain(`data:a add update:a update:b Open(${late.name}) shown`);
  expect(views.getView(late.name)!.root.getComponent(part)).toBeTruthy();
  expect([parts.mock.calls.length, views.isOpen("KennelNeverView"), fault.mock.calls.length]).toEqual([1, false, 1]);
  expect([views.isOpen("KennelSoonView"), told.mock.calls]).toEqual([false, [["敬请期待"]]]);
});

test("the player sees that a screen takes its time", async () => {
  const signs = (): number[] => views.getLayer(UILayerType.Post).children.map(({ opacity }) => opacity);
  views.open(FirstView, UILayerType.View);
  await until(() => names().length);
  expect(signs()).toEqual([]);
  vi.spyOn(files, "read").mockReturnValue(new Promise(() => {}));
  views.open(KennelPanel, UILayerType.View);
  expect(signs()).toEqual([0]);
  step(1);
  expect(signs()).toEqual([255]);
  views.close(KennelPanel);
  // Nobody waits for what comes by itself.
  views.openUnasked(KennelPanel, () => views.open(KennelPanel, UILayerType.View), () => false);
  expect(signs()).toEqual([]);
});

test("a screen that fails as it closes still goes, as does one that is opened anew while others hear of that", async () => {
  const errors: string[] = [];
  Stage.Ins.report = (error) => errors.push((error as Error).message);
  const fail = (text: string): never => {
    throw new Error(text);
  };
  const view = views.open(FirstView, UILayerType.View);
  await until(() => names().length);
  Object.assign(view, { perClose: () => fail("perClose"), removeEvents: () => fail("remove"), destroy: () => fail("destroy") });
  views.addListener(UIEventType.Close, () => fail("listener"));
  view.close();
  step(0.3);
  expect([errors, views.isOpen(FirstView), views.getLayer(UILayerType.View).children]).toEqual([
    ["perClose", "remove", "destroy", "listener"],
    false,
    [],
  ]);

  views.open(SecondView, UILayerType.View);
  await until(() => names().length);
  let again: BaseView | undefined;
  views.addListener(UIEventType.StartCloseAnimation, () => (again ??= views.open(SecondView, UILayerType.View)));
  views.close(SecondView, true);
  await until(() => names().length);
  expect(views.getView(SecondView)).toBe(again);
});

test("a view opened anew stands once, whoever asks for it, and its predecessor's late close spares it", async () => {
  const first = views.open(KennelPanel, UILayerType.View);
  await until(() => views.isOpenAndShowed(KennelPanel));
  Object.assign(first, { alwaysCache: false });
  let again: BaseView | undefined;
  views.addListener(UIEventType.Close, () => (again ??= views.open(KennelPanel, UILayerType.View)));
  first.close();
  expect(views.open(KennelPanel, UILayerType.View)).toBe(again);
  await until(() => views.isOpenAndShowed(KennelPanel));
  first.close();
  step(0.3);
  expect([views.isOpen(KennelPanel), views.getLayer(UILayerType.View).children.length]).toEqual([true, 1]);
});

test("behind an opaque screen nothing is drawn until it begins to go", async () => {
  const hidden = (): boolean[] => [
    views.getLayer(UILayerType.Menu).culled,
    views.getLayer(UILayerType.View).children[0]!.culled,
    views.getLayer(UILayerType.Tooltip).culled,
  ];
  views.open(FirstView, UILayerType.View);
  const opaque = Object.assign(views.open(SecondView, UILayerType.View), { isOpaque: true });
  expect(hidden()).toEqual([false, false, false]);
  await until(() => names().length === 2);
  step();
  expect(hidden()).toEqual([true, true, false]);
  opaque.root.active = false;
  step();
  expect(hidden()).toEqual([false, false, false]);
});

test("a stack keeps one instance a page, bound only while it shows, and shows the last one asked for", async () => {
  const stack = show({ children: { stack: { ViewStackComponent: {} } } }).find("stack")!.getComponent(ViewStackComponent)!;
  stack.open(FirstView);
  const page = stack.open(KennelPanel, "a");
  await until(() => page.isInit);
  expect([stack.node.children.length, stack.isOpen(FirstView), heard()]).toEqual([1, false, "init data:a add update:a"]);
  expect(stack.open(KennelPanel, "b")).toBe(page);
  const other = stack.open(FirstView);
  expect(heard()).toBe("data:b update:b remove hide");
  await until(() => other.isInit);
  expect(page.root.active).toBe(false);
  stack.open(KennelPanel, "c");
  stack.node.active = false;
  expect(heard()).toBe("data:c add update:c remove hide");
  stack.node.active = true;
  stack.node.destroy();
  expect(heard()).toBe("data:c add update:c remove hide onClose destroy");
});

test("a page that couldn't be loaded is loaded when it is asked for again", async () => {
  LogMgr.sink = () => {};
  const stack = show({ children: { stack: { ViewStackComponent: {} } } }).find("stack")!.getComponent(ViewStackComponent)!;
  const read = vi.spyOn(files, "read").mockRejectedValue(new Error("no network"));
  const page = stack.open(FirstView);
  await until(() => page.isLoadError);
  read.mockRestore();
  stack.open(FirstView);
  await until(() => page.isInit);
});

test("views stand in the order in which they were asked for", async () => {
  views.open(FirstView, UILayerType.View);
  await until(() => names().length === 1);
  views.close(FirstView, true);
  // The second has its prefab in the next frame, the panel later.
  views.open(KennelPanel, UILayerType.View);
  views.open(SecondView, UILayerType.View);
  await until(() => views.isOpenAndShowed(KennelPanel) && views.isOpenAndShowed(SecondView));
  expect(views.getTopView(UILayerType.View)).toBe(views.getView(SecondView));
  expect(views.getTopView(UILayerType.Post)).toBeUndefined();
});

test("of a group one shows at a time, the most urgent next; mass closing spares the excluded and those that wait", async () => {
  views.addMutuallyExclusive(ExclusiveGroup.Group1, [FirstView, SecondView], 1);
  views.addMutuallyExclusive(ExclusiveGroup.Group1, [ThirdView], 10);
  for (const view of [FirstView, SecondView, ThirdView]) views.open(view, UILayerType.View);
  await until(() => names().length);
  // Leaving the group doesn't strand those that wait for it.
  views.removeMutuallyExclusive(ExclusiveGroup.Group1, [FirstView, SecondView, ThirdView]);
  expect(names()).toEqual([FirstView.name]);
  views.closeAllViewAndPanel();
  await until(() => names().length);
  expect(names()).toEqual([ThirdView.name]);
  views.addCloseExclude(ThirdView);
  views.closeAllViewAndPanel();
  expect(names()).toEqual([ThirdView.name]);
  views.clearAwaitOpenList();
  views.close(ThirdView);
  step(0.2);
  expect([FirstView, SecondView, ThirdView].some((view) => views.isOpen(view))).toBe(false);
});

test.each([[FirstView], []])("what comes by itself holds back nothing while unseen, and outlasts mass closing", async (...before) => {
  views.addMutuallyExclusive(ExclusiveGroup.Group1, [FirstView, SecondView], 1);
  views.addMutuallyExclusive(ExclusiveGroup.Group1, [ThirdView], 10);
  for (const view of before) views.open(view, UILayerType.View);
  let isFree = false;
  views.openUnasked(ThirdView, () => views.open(ThirdView, UILayerType.View), () => isFree);
  views.closeAllViewAndPanel();
  views.open(SecondView, UILayerType.View);
  for (const view of before) views.close(view, true);
  await until(() => names().length);
  expect(names()).toEqual([SecondView.name]);
  isFree = true;
  views.close(SecondView, true);
  await until(() => names()[0] === ThirdView.name);
});

test("what a window opens itself doesn't wait, even if an unasked update has made it do so", async () => {
  const view = views.open(FirstView, UILayerType.View);
  await until(() => names().length);
  Object.assign(view, { updateView: () => views.open(SecondView, UILayerType.View) });
  views.openUnasked(FirstView, () => views.open(FirstView, UILayerType.View), () => false);
  await until(() => names().includes(SecondView.name));
});

test("a view that comes by itself isn't there before it may open, and then shows all that was requested", async () => {
  let isFree = false;
  const all = ["a", "b", "c", "d"].map((data) => vi.fn(() => void views.open(KennelPanel, UILayerType.View, data)));
  const [one, other, ...elsewhere] = all;
  const calls = (): number[] => all.map((open) => open.mock.calls.length);
  for (const open of [one!, other!, one!]) views.openUnasked(KennelPanel, open, () => isFree);
  for (const open of elsewhere) views.openUnasked(KennelPanel, open, () => false);
  const isThere = (): boolean[] => [views.isOpen(KennelPanel), views.willOpen(KennelPanel)];
  await loads();
  step(1);
  expect([heard(), isThere(), views.viewsOn(UILayerType.View)]).toEqual(["", [false, true], []]);
  isFree = true;
  await until(() => views.isOpenAndShowed(KennelPanel));
  expect(calls()).toEqual([1, 1, 0, 0]);
  expect(heard()).toBe("init data:b add update:b Open() shown OpenAnimationDone()");
  views.close(KennelPanel, true);
  // Who opens it himself is told of the rest, too.
  heard();
  views.open(KennelPanel, UILayerType.View, "e");
  expect([isThere(), heard()]).toEqual([[true, false], expect.stringMatching(/^data:c .*data:d .* update:e Open\(\)$/)]);
  expect(calls()).toEqual([1, 1, 1, 1]);
});

test("a view that becomes free just after the one before it was asked doesn't overtake that one", async () => {
  let [isDue, asked] = [false, 0];
  const mayOpen = (): boolean => isDue && !views.getTopView(UILayerType.View) && ++asked > 1;
  const ask = (view: typeof FirstView, rank: number): void =>
    views.openUnasked(view, () => views.open(view, UILayerType.View), mayOpen, rank);
  ask(FirstView, 1);
  ask(SecondView, 2);
  await loads();
  step(1);
  isDue = true;
  await until(() => names().length);
  expect(names()).toEqual([FirstView.name]);
});

test("what the player opens comes before a view that still loads by itself, and that one takes no taps", async () => {
  const screen = views.open(SecondView, UILayerType.FullScreen);
  views.open(KennelPanel, UILayerType.View);
  await until(() => names().length && views.isOpenAndShowed(KennelPanel));
  views.close(KennelPanel, true);
  screen.root.on(NodeEvent.TouchEnd, () => void views.open(FirstView, UILayerType.View));
  let come = (): void => {};
  const coming = new Promise<void>((done) => (come = done));
  fetchTexture.value = () => coming;
  views.openUnasked(KennelPanel, () => views.open(KennelPanel, UILayerType.View), () => !views.getTopView(UILayerType.View));
  await until(() => views.getView(KennelPanel)?.isInit);
  views.closeByLayerType(UILayerType.View);
  tap({ x: 0, y: 0 });
  come();
  await until(() => views.isOpenAndShowed(FirstView) && views.willOpen(KennelPanel));
  expect(views.isOpen(KennelPanel)).toBe(false);
  fetchTexture.reset();
  views.close(FirstView, true);
  await until(() => views.isOpenAndShowed(KennelPanel));
});

test("what waits for a view comes after what the player opens in it, unless the view shows all together", async () => {
  const news = vi.fn(() => void views.open(FirstView, UILayerType.View));
  views.openUnasked(FirstView, news, () => true);
  views.open(FirstView, UILayerType.View);
  await until(() => names().length);
  await loads();
  step();
  expect(news).not.toHaveBeenCalled();
  views.close(FirstView, true);
  await until(() => names().length);
  expect([news.mock.calls.length, views.willOpen(FirstView)]).toEqual([1, false]);
});

test.each([1, 2])("news of type 1 that was held back comes later, unless the player opens type 1 before: he opens %i", async (type) => {
  let isFree = true;
  fetchTexture.value = async () => {};
  views.openUnasked(FirstView, () => views.open(FirstView, UILayerType.View, { type: 1, isNews: true }), () => isFree);
  await until(() => views.getView(FirstView)?.isInit);
  isFree = false;
  await until(() => !views.isOpen(FirstView));
  views.open(FirstView, UILayerType.View, { type });
  await until(() => names().length);
  isFree = true;
  views.close(FirstView, true);
  step(1);
  expect(views.isOpen(FirstView)).toBe(type !== 1);
});

test.each([false, true])("two requests, one held back while it loaded, open one view; the player opens it: %s", async (isAsked) => {
  let isFree = false;
  fetchTexture.value = async () => {};
  const ask = (data: string): void =>
    views.openUnasked(KennelPanel, () => views.open(KennelPanel, UILayerType.View, data), () => isFree);
  ask("first");
  await loads();
  step(1);
  // After the frame's loads: the other one isn't ready as the first opens.
  const stop = Stage.Ins.on(Phase.Update, () => {
    stop();
    isFree = true;
    ask("second");
  });
  await until(() => views.getView(KennelPanel)?.isInit);
  isFree = false;
  await until(() => !views.isOpen(KennelPanel));
  step(1);
  heard();
  if (isAsked) views.open(KennelPanel, UILayerType.View, "third");
  else isFree = true;
  await until(() => views.isOpenAndShowed(KennelPanel));
  const all = ["second", ...(isAsked ? ["third"] : [])].map((data) => `data:${data} update:${data} Open()`);
  expect(heard()).toBe([...all, "shown", "OpenAnimationDone()"].join(" "));
  views.close(KennelPanel, true);
  expect(views.getLayer(UILayerType.View).children).toHaveLength(0);
});

test("two requests that were held back while they loaded open their view one after the other", async () => {
  fetchTexture.value = async () => {};
  const free = [true, true];
  for (const i of free.keys()) {
    views.openUnasked(FirstView, () => views.open(FirstView, UILayerType.View), () => free[i]!);
    await until(() => views.getView(FirstView)?.isInit);
    free[i] = false;
    await until(() => !views.isOpen(FirstView));
  }
  free.fill(true);
  for (const _ of free) {
    await until(() => names().length);
    views.close(FirstView, true);
  }
  expect([views.willOpen(FirstView), views.getLayer(UILayerType.View).children]).toEqual([false, []]);
});

test("the way back doesn't leave what just comes in by itself", async () => {
  views.openUnasked(KennelPanel, () => views.open(KennelPanel, UILayerType.View), () => true);
  await until(() => views.getView(KennelPanel)?.isPlayAnimation);
  const leave = (): void => views.goBack(views.getView(KennelPanel)!);
  leave();
  await until(() => views.isOpenAndShowed(KennelPanel));
  leave();
  await until(() => !views.isOpen(KennelPanel));
});

test("a view that is opened just as another of its group closes comes after those that waited already", async () => {
  views.addMutuallyExclusive(ExclusiveGroup.Group1, [FirstView, SecondView], 1);
  views.addMutuallyExclusive(ExclusiveGroup.Group1, [ThirdView], 10);
  for (const view of [FirstView, ThirdView]) views.open(view, UILayerType.View);
  await until(() => names().length);
  views.addListener(UIEventType.Close, (_event, [name]) => name === FirstView.name && views.open(SecondView, UILayerType.View));
  views.close(FirstView, true);
  await until(() => names().length);
  expect(names()).toEqual([ThirdView.name]);
});

@RefClass
class BusyPanel extends bind(BasePanel, { btn_close: GameButton, tabs: TabBarComponent }) {
  override skinName = "test/busy";

  override addEvents(): void {
    this.listen(this.ui.btn_close, BtnEventType.OnTouchTap, this.close);
    this.listen(SettingModule.Ins, 0, () => this.updateView());
    const timer = TimeMgr.Ins.callInterval(1, () => this.updateView());
    this.undo(() => TimeMgr.Ins.remove(timer));
    tween(this.root).to(1, { angle: 5 }).to(1, { angle: 0 }).repeat().start();
  }

  override updateView(): void {
    this.ui.tabs.setData([{ index: 0, text: "a", notice: 5 }, { index: 1, text: "b", icon: "resources/new_ui/common/common/red_dot" }]);
  }
}

test("opening and closing 1,000 views leaves nothing behind", async () => {
  const openAndClose = async (times: number): Promise<void> => {
    for (let i = 0; i < times; i++) {
      const view = views.open(BusyPanel, UILayerType.View);
      await until(() => view.isInit);
      Stage.Ins.step(0.1);
      view.close(i % 2 === 0);
      for (let frame = 0; frame < 3; frame++) Stage.Ins.step(0.1);
    }
  };
  await openAndClose(5);
  const before = census();
  await openAndClose(1000);
  expect(census()).toEqual(before);
});
