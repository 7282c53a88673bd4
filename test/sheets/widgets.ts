import { CircleProgressBar } from "@/component/ui/CircleProgressBar";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { DelayDoWhileComponent } from "@/component/ui/DelayDoWhileComponent";
import { ItemSelecter } from "@/component/ui/item/ItemSelecter";
import { MultOptGroup } from "@/component/ui/MultOptGroup";
import { SimpleAttrComponent } from "@/component/ui/SimpleAttrComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { TabData } from "@/component/ui/TabBarItemComponent";
import { UnequalProgressBar } from "@/component/ui/UnequalProgressBar";
import { Toggle } from "@/engine/components/Toggle";
import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { GameLabel } from "@/extension/game/GameLabel";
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

const circle = (value: number, settings: object = {}): [NodeData, (node: Node) => void] => [
  common("circle_progress_bar", { CircleProgressBar: { radius: 80, ...settings } }),
  (node) => Object.assign(node.getComponent(CircleProgressBar)!, { data: { max: 100 }, curValue: value, lbFun: () => `${value}%` }),
];

/** A red dot for three things. */
const DOT = 1;
NoticeMgr.Ins.registerCB(DOT, () => 3);
NoticeMgr.Ins.updateNotice(DOT);

export default {
  tabs: tabs([{ text: "全部" }, { text: "战士", notice: DOT, noticeParams: { scale: 0.8 } }, { text: "法师" }], 0),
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
  "circle 30 %": circle(30),
  "80 %, the other way": circle(80, { clockwiseTurn: 1 }),
  "a gauge at 50 %": circle(50, { startAngle: 60, endAngle: 300 }),
  "counts to 5 after a second": [
    { size: [120, 44], GameLabel: { string: "0", fontSize: 36 }, DelayDoWhileComponent: { delay: 1, interval: 0.3 } },
    (node) => {
      const label = node.getComponent(GameLabel)!;
      node.getComponent(DelayDoWhileComponent)!.run(() => Number((label.string = String(Number(label.string) + 1))) < 5);
    },
  ],
  "attribute of a field": [
    {
      row: 8,
      SimpleAttrComponent: { valueKey: "best" },
      children: {
        iconSprite: { size: [32, 32], GameSprite: { fit: true } },
        attrName: { GameLabel: { style: "text" } },
        attrValue: { GameLabel: { style: "number" } },
      },
    },
    (node) => (node.getComponent(SimpleAttrComponent)!.data = { type: 1, appendTxt: "：", best: 123_400, valueTxtColor: 0x9df27a }),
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
