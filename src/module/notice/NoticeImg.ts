import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import type { IPoolInstance } from "@/extension/pool/PoolMgr";

const HIGHEST = 99;
const INSET = 8;

/** Position of a dot on its node, and whether it shows a number. By default it's in the upper right corner of a button. */
export interface NoticeOptions {
  x?: number;
  y?: number;
  scale?: number;
  showNum?: boolean;
}

/** The picture of a red dot. */
export class NoticeImg implements IPoolInstance {
  static readonly NodeName = "notice_img_obj";
  static readonly NodeLabelName = "notice_label_obj";

  node = this.create();
  private declare label: GameLabel;

  /** Creates a new node if the old one was destroyed together with its parent. */
  impl(): void {
    if (!this.node.isValid) this.node = this.create();
  }

  recover(): void {
    if (this.node.isValid) this.node.removeFromParent();
  }

  show(on: Node, count: number, options: NoticeOptions): void {
    const { node, label } = this;
    const corner = on.getComponent(GameButton) ? { x: on.width / 2 - INSET, y: on.height / 2 - INSET } : { x: 0, y: 0 };
    const { x = corner.x, y = corner.y, scale = 1, showNum = false } = options;
    if (node.parent !== on) on.addChild(node);
    node.setPosition(x, y);
    node.scale = scale;
    label.node.active = showNum;
    label.string = count > HIGHEST ? `${HIGHEST}+` : String(count);
  }

  private create(): Node {
    const node = new Node(NoticeImg.NodeName);
    node.attach(Object.assign(new GameSprite(), { source: "resources/new_ui/common/common/red_dot" }));
    const number = new Node(NoticeImg.NodeLabelName);
    this.label = Object.assign(new GameLabel(), { fontSize: 20, bold: true });
    number.attach(this.label);
    node.addChild(number);
    return node;
  }
}
