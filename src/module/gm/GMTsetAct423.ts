import { BasePanel } from "@/core/view/BasePanel";
import { copy } from "@/engine/copy";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { Lantern, touchLantern } from "@/rules/lanterns";
import { json } from "./command";

const CELL = { width: 118, height: 123 };
const PICTURES = { [Lantern.Lit]: 1, [Lantern.Dark]: 2, [Lantern.Blocked]: 3 };

/** Parses a typed board. Returns undefined unless it's a square. */
export function parseBoard(typed: string): Lantern[][] | undefined {
  const grid = json<Lantern[][]>(typed);
  const isSquare = Array.isArray(grid) && grid.length > 0 && grid.every((row) => Array.isArray(row) && row.length === grid.length);
  return isSquare ? grid : undefined;
}

@RefClass
export class GMTsetAct423Item extends BaseComponent<Lantern> {
  override setData(state: Lantern): void {
    super.setData(state);
    this.getComponent(GameSprite)!.source = `activity/new_ui/423/auto/yxdh_img_dl${PICTURES[state] ?? PICTURES[Lantern.Blocked]}`;
  }
}

/** Tries out a level of the lantern riddle. Column 1 stands at the right. */
@RefClass
export class GMTsetAct423 extends bind(BasePanel, {
  lanternLayer: Node,
  lanternItem: GMTsetAct423Item,
  btn_refresh: GameButton,
  closeBtn: GameButton,
}) {
  static override readonly demo = ["[[0,1,0],[0,0,2],[1,0,0]]"];
  override skinName = "gm/prefabs/gm_testAct423";
  private initialBoard: Lantern[] = [];
  private lanterns: GMTsetAct423Item[] = [];

  override init(): void {
    this.ui.lanternItem.node.removeFromParent();
  }

  override destroy(): void {
    this.ui.lanternItem.node.destroy();
  }

  override addEvents(): void {
    this.onPress(this.ui.btn_refresh, () => this.show(this.initialBoard));
    this.onPress(this.ui.closeBtn, this.close);
  }

  override updateView([typed]: [string]): void {
    const { lanternLayer, lanternItem } = this.ui;
    const grid = parseBoard(typed)!;
    const middle = (grid.length - 1) / 2;
    for (const { node } of this.lanterns) node.destroy();
    this.initialBoard = grid.flat();
    this.lanterns = this.initialBoard.map((_state, i) => {
      const node = copy(lanternItem.node);
      lanternLayer.addChild(node);
      const column = i % grid.length;
      const row = Math.floor(i / grid.length);
      node.setPosition((middle - column) * CELL.width, (middle - row) * CELL.height);
      node.on(NodeEvent.TouchEnd, () => this.switchLantern(i));
      return node.getComponent(GMTsetAct423Item)!;
    });
    this.show(this.initialBoard);
  }

  private switchLantern(index: number): void {
    const cells = this.lanterns.map(({ data }) => data);
    if (cells[index] === Lantern.Dark) this.show(touchLantern(cells, index));
  }

  private show(cells: readonly Lantern[]): void {
    for (const [i, state] of cells.entries()) this.lanterns[i]!.data = state;
  }
}
