import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ItemSelecter } from "@/component/ui/item/ItemSelecter";
import { MultOptGroup } from "@/component/ui/MultOptGroup";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { TabData } from "@/component/ui/TabBarItemComponent";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { Toggle } from "@/engine/components/Toggle";
import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import type { Sheet } from "../support/sheets";

const common = (name: string, more: NodeData = {}): NodeData => ({ use: `resources/prefabs/common/${name}`, ...more });

const tabs = (data: Omit<TabData, "index">[], selected = 0): [NodeData, (node: Node) => void] => [
  common("tab_bar"),
  (node) => {
    const bar = node.getComponent(TabBarComponent)!;
    bar.setData(data.map((tab, index) => ({ ...tab, index })));
    bar.setIndex(selected);
  },
];

const bar = (current: number, maximum: number, more: NodeData = {}): [NodeData, (node: Node) => void] => [
  common("progress_bar", { size: [220, 36], ...more }),
  (node) => node.getComponent(commonProgressBar)!.init(current, maximum),
];

NoticeMgr.Ins.registerCB(1, () => 3);
NoticeMgr.Ins.updateNotice(1);

export default {
  tabs: tabs([{ text: "全部" }, { text: "战士", notice: 1, noticeParams: { scale: 0.8 } }, { text: "法师" }], 0),
  "with icons": tabs(
    [
      { icon: "resources/new_ui/common/tab/common_btn_zhanshi" },
      { icon: "resources/new_ui/common/tab/common_btn_fashi", needFlowEffect: true },
    ],
    1,
  ),
  empty: bar(0, 10),
  "a little": bar(1, 50),
  half: bar(5, 10),
  full: bar(10, 10),
  percent: bar(45, 60, { commonProgressBar: { percentDecimals: 0 } }),
  "ladder 1, 5, 20, 50 at 12": [
    {
      size: [330, 36],
      GameSprite: { fit: true, source: "resources/new_ui/common/progress_bar/track" },
      UnequalProgressBar: { progress: { $: "fill.ProgressBar" } },
      children: {
        fill: {
          size: [0, 28],
          pin: { left: 4, right: 4, verticalCenter: 1 },
          ProgressBar: { shortest: 24 },
          children: { bar: { size: [0, 28], GameSprite: { fit: true, source: "resources/new_ui/common/progress_bar/yellow" } } },
        },
      },
    },
    (node) => Object.assign(node.getComponent(UnequalProgressBar)!, { sections: [1, 5, 20, 50], maxValue: 50, curValue: 12 }),
  ],
  "number picker": [
    common("mult_opt_group"),
    (node) => Object.assign(node.getComponent(MultOptGroup)!, { max: 99, num: 12, decorateTipsFunc: (num: number) => `共需 ${num * 50} 钻石` }),
  ],
  input: common("input", { EditBox: { string: "旺财大将军" } }),
  "empty input": common("input", { size: [240, 64], set: { placeholder: { GameLabel: { string: "请输入昵称" } } } }),
  off: common("toggle"),
  on: [common("toggle"), (node) => (node.getComponent(Toggle)!.isChecked = true)],
  ...Object.fromEntries(
    [false, true].map((isSelect) => [
      isSelect ? "chosen" : "to choose",
      [
        common("item_selecter", { size: [120, 120] }),
        (node: Node) => (node.getComponent(ItemSelecter)!.data = { type: 3, code: 30000101, num: 5, selectEnable: true, isSelect }),
      ],
    ]),
  ),
} satisfies Sheet;
