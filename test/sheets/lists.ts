import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { Sheet } from "../support/sheets";

interface Reward {
  type: number;
  code: number;
  num: number;
}

@RefClass
class SheetRow extends bind(ListItemRenderComponent<Reward[]>, { lb_title: GameLabel, rewards: ListView }) {
  override setData(rewards: Reward[]): void {
    super.setData(rewards);
    this.ui.lb_title.string = `第${this.index + 1}天`;
    this.ui.rewards.dataProvider = rewards;
  }
}

const rewards = (from: number, count: number): Reward[] =>
  Array.from({ length: count }, (_, i) => ({
    type: 3,
    code: [30000001, 30000002, 30000101, 30000102, 30000201, 30000202, 30000203, 30000301, 30000302][(from + i) % 9]!,
    num: (from + 1) * 10 ** (i % 4),
  }));

const templates: Record<string, NodeData> = {
  cell: { use: "resources/prefabs/common/item" },
  row: {
    use: "resources/prefabs/common/row",
    children: {
      lb_title: { at: [-200, 0], size: [150, 60], GameLabel: { style: "heading", overflow: "shrink" } },
      rewards: { at: [-110, 0], anchor: [0, 0.5], row: 10, ListView: { itemPrefab: { $prefab: "cell" }, itemPrefabScale: 0.52 } },
    },
  },
};
const list = (settings: object, size: [number, number], content: NodeData, view: object = {}): NodeData => ({
  size,
  templates,
  GameSprite: { fit: true, source: "resources/new_ui/common/frame/well" },
  ScrollView: view,
  ScrollerListComponent: settings,
  children: { content },
});
const fill = (entries: unknown[], index = 0, itemClass: new () => BaseItem | SheetRow = BaseItem) => (node: Node): void => {
  const one = node.getComponent(ScrollerListComponent)!;
  one.setItemComponent(itemClass);
  one.dataProvider = entries;
  if (index) one.scrollToIndex(index);
};

export default {
  "rows, scrolled to the 50th of 1,000": [
    list({ itemPrefab: { $prefab: "row" } }, [620, 420], { anchor: [0.5, 1], at: [0, 210], col: { gap: 10, pad: [10, 10] } }),
    fill(Array.from({ length: 1000 }, (_, i) => rewards(i, 1 + (i % 4))), 49, SheetRow),
  ],
  "a grid": [
    list({ itemPrefab: { $prefab: "cell" }, itemPrefabScale: 0.6 }, [620, 260], {
      anchor: [0.5, 1],
      at: [0, 130],
      width: 620,
      grid: { gap: 12, pad: 12, justify: "center" },
    }),
    fill(rewards(0, 200)),
  ],
  "a row that is centred": [
    list(
      { itemPrefab: { $prefab: "cell" }, itemPrefabScale: 0.6, autoFitCenter: true },
      [620, 130],
      { anchor: [0, 0.5], at: [-310, 0], row: 12 },
      { horizontal: true, vertical: false },
    ),
    fill(rewards(3, 3)),
  ],
  "the middle larger": [
    {
      ...list(
        { itemPrefab: { $prefab: "cell" }, itemPrefabScale: 0.7 },
        [620, 150],
        { anchor: [0, 0.5], at: [-310, 0], row: -30 },
        { horizontal: true, vertical: false },
      ),
      SLCHelperScale: { threshold: 250, minScale: 0.5, needSortChild: true },
    },
    fill(rewards(0, 20), 3),
  ],
} satisfies Sheet;
