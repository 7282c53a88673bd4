import { ListView } from "@/component/ui/list/ListView";
import { ScrollView } from "@/engine/components/ScrollView";
import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { LiveStreamLayout } from "@/module/activity/wishes/LiveStreamLayout";
import { LiveStreamList } from "@/module/activity/wishes/LiveStreamList";
import type { Sheet } from "../support/sheets";

const rewards = Array.from({ length: 9 }, (_, i) => ({
  type: 3, code: [30000001, 30000002, 30000101, 30000102, 30000201, 30000202, 30000203, 30000301, 30000302][i]!, num: i + 1,
}));
const templates: Record<string, NodeData> = {
  cell: {
    size: [110, 110], GameButton: {},
    LiveStreamBaseItem: { frame: { $: "frame.GameSprite" }, icon: { $: "icon.GameSprite" }, num: { $: "num.GameLabel" } },
    children: {
      all: {
        size: [180, 180], pin: "fit",
        children: {
          frame: { size: [180, 180], GameSprite: { fit: true } }, icon: { GameSprite: {} },
          num: { at: [50, -60], GameLabel: { style: "number", fontSize: 42 } },
        },
      },
    },
  },
};
const well = { GameSprite: { fit: true, source: "resources/new_ui/common/frame/well" } };

const arranged = (size: [number, number], view: object, content: object, layout: object): NodeData => ({
  size, ...well, templates, LiveStreamScrollView: view,
  children: { content: { ...content, LiveStreamLayout: { prefab: { $prefab: "cell" }, ...layout } } },
});

/** Shows the list after it has gone on so far. */
const after = (offset: number) => (node: Node): void => {
  const layout = node.find("content")!.getComponent(LiveStreamLayout)!;
  layout.data = rewards;
  layout.scrollTo(offset);
};

export default {
  "a loop of three, past its end": [
    arranged([400, 360], {}, { anchor: [0.5, 1], at: [0, 180] }, {
      column: 3, spacing: { x: 12, y: 12 }, paddingLeft: 8, paddingRight: 8, headerLoop: true, footerLoop: true,
    }),
    after(427),
  ],
  "from the right, with an end": [
    arranged([400, 130], { horizontal: true, vertical: false }, { anchor: [0, 0.5], at: [-200, 0] }, {
      startAxis: 0, direction: 1, spacing: { x: 12, y: 0 }, paddingTop: 10, paddingBottom: 10, paddingRight: 10,
    }),
    after(0),
  ],
  "the chosen one in the middle": [
    {
      size: [620, 150], ...well, templates, ScrollView: { horizontal: true, vertical: false },
      ListView: { itemPrefab: { $prefab: "cell" } },
      LiveStreamList: { list: { $: ".ListView" }, scrollView: { $: ".ScrollView" } },
      children: { content: { anchor: [0, 0.5], at: [-310, 0], row: { gap: 4, pad: [255, 0] } } },
    },
    (node) => {
      const list = node.getComponent(ListView)!;
      list.dataProvider = rewards;
      list.content.updateLayout();
      node.getComponent(ScrollView)!.arrange();
      node.getComponent(LiveStreamList)!._doChangeAnim(3);
    },
  ],
} satisfies Sheet;
