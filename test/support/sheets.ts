import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { Node } from "@/engine/Node";
import { makePrefab, type NodeData } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { UIMgr } from "@/core/manager/UIMgr";
import { TooltipMgr } from "@/core/tooltip/TooltipMgr";
import { UILayerType } from "@/extension/view/ViewEnums";

/** Widgets by caption: a prefab's data, and code for states that data can't express. */
export type Sheet = Record<string, NodeData | [NodeData, (node: Node) => void]>;

const all = import.meta.glob<Sheet>("../sheets/*.ts", { import: "default" });
const GAP = 16;

export const sheets = (): string[] => Object.keys(all).map((path) => path.split("/").at(-1)!.replace(".ts", ""));

/** Shows a sheet of widgets above all screens. `until` is used to wait for its models. */
export async function showSheet(name: string, until?: (holds: () => boolean) => Promise<unknown>): Promise<Node> {
  const { size } = Stage.Ins;
  TooltipMgr.Ins.hide();
  const board = (
    await makePrefab({
      size: [size.width, size.height],
      color: "#4f559f",
      GameSprite: { fit: true, source: "resources/ui/common_unpack/bg/white_rect" },
    })
  ).instantiate(name);
  UIMgr.Ins.getLayer(UILayerType.Tooltip).addChild(board);
  let [x, y, high] = [GAP, GAP, 0];
  for (const [caption, entry] of Object.entries(await all[`../sheets/${name}.ts`]!())) {
    const [data, setUp] = [entry].flat() as [NodeData, ((node: Node) => void)?];
    const node = (await makePrefab(data)).instantiate(caption);
    const label = Object.assign(new Node(), { anchorY: 1, width: 0 });
    board.addChild(node);
    board.addChild(label);
    Object.assign(label.addComponent(GameLabel), { string: caption, fontSize: 15 });
    setUp?.(node);
    const width = Math.max(node.width, label.width);
    if (x + width > size.width) [x, y, high] = [GAP, y + high + GAP * 2, 0];
    const middle = x + width / 2 - size.width / 2;
    node.setPosition(middle + (node.anchorX - 0.5) * node.width, size.height / 2 - y - (1 - node.anchorY) * node.height);
    label.setPosition(middle, size.height / 2 - y - node.height - 2);
    x += width + GAP;
    high = Math.max(high, node.height + label.height);
  }
  const isThere = ({ source, isLoaded, node }: GameSpine): boolean => !source || isLoaded || !node.activeInHierarchy;
  await until?.(() => board.getComponentsInChildren(GameSpine).every(isThere));
  return board;
}
