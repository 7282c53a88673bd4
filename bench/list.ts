import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { resetAll } from "@/extension/basecore/state";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";

class Row extends BaseComponent<string> {
  override setData(text: string): void {
    this.node.find("lb_name")!.getComponent(GameLabel)!.string = text;
  }
}

const list = {
  size: [600, 800],
  ScrollView: {},
  ScrollerListComponent: { itemPrefab: { $prefab: "row" }, onceCreateCount: 100 },
  children: { content: { anchor: [0.5, 1], col: 10 } },
};
const row = { size: [600, 100], children: { lb_name: { GameLabel: {} }, lb_text: { y: -20, GameLabel: { string: "10" } } } };
resetAll();
const scene = new Prefab({ templates: { row }, children: { short: list, long: list } }).instantiate("scene");
Stage.Ins.run(scene);

/** Scrolls a list by a third of a row each frame, and begins again at its end. */
function scroll(name: string, count: number): () => void {
  const one = scene.find(name)!.getComponent(ScrollerListComponent)!;
  one.setItemComponent(Row);
  one.dataProvider = Array.from({ length: count }, (_, i) => `row ${i}`);
  Stage.Ins.step(1 / 60);
  // At this offset both the first and the last visible item are cut off, so no position needs more items.
  one.scrollerView.offsetY = 95;
  Stage.Ins.step(1 / 60);
  const items = new Set(one.content.children);
  return () => {
    const { scrollerView: view } = one;
    view.offsetY = (view.offsetY + 35) % view.getMaxScrollOffset().y;
    Stage.Ins.step(1 / 60);
    if (one.content.children.some((item) => !items.has(item))) throw new Error("the list made an item after its first screenful");
  };
}

export const name = "a frame of scrolling a list of 10,000 entries, against one of 100";
export const maxRatio = 1.2;
export const ours = scroll("long", 10_000);
export const peer = scroll("short", 100);
