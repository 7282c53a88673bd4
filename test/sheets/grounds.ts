import type { NodeData } from "@/engine/Prefab";
import { textStyles } from "@/extension/game/textStyles";
import type { Sheet } from "../support/sheets";

/** What texts stand on. */
const grounds = [
  "resources/new_ui/common/frame/panel",
  "resources/new_ui/common/frame/well",
  "resources/new_ui/common/frame/row",
  "resources/new_ui/common/common_frame/common_img_liebiaoliang",
  "resources/new_ui/common/common_frame/common_img_denglukuang02",
  "shop/new_ui/card",
  "shop/new_ui/card_special",
  "task/new_ui/ui/cjrw_img_landi",
  "mail/new_ui/renwu_img_list1",
];

const texts = Object.keys(textStyles).map((style): [string, NodeData] => [
  style, { size: [150, 32], GameLabel: { style, fontSize: 20, string: `${style} 1,234`, overflow: "shrink" } },
]);
const on = (source: string): NodeData => ({
  size: [200, 400], GameSprite: { fit: true, source }, col: 2, children: Object.fromEntries(texts),
});

export default Object.fromEntries(grounds.map((source) => [source.split("/").at(-1)!, on(source)])) as Sheet;
