import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import type { IPoolInstance } from "@/extension/pool/PoolMgr";

/** Highest number that is shown exactly. */
const MAX_NUMBER = 99;
/** Pixels between a dot and the edges of its button. */
const INSET = 8;

/** Position of a dot on its node, and whether it shows a number. By default it's in the upper right corner of a button. */
export interface NoticeOptions {
  x?: number;
  y?: number;
  scale?: number;
  showNum?: boolean;
}

/** Position on gear that a hero wears: its upper right corner shows the level. */
export const WORN_GEAR_DOT: NoticeOptions = { x: -52, y: 52 };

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

  /** A dot that has become grey with its button isn't used again: it would stay grey elsewhere. */
  recover(): void {
    if (!this.node.isValid) return;
    if (this.node.getComponent(GameSprite)!.material) this.node.destroy();
    else this.node.removeFromParent();
  }

  show(parent: Node, count: number, options: NoticeOptions): void {
    const { node, label } = this;
    const isButton = !!parent.getComponent(GameButton);
    const corner = isButton ? { x: parent.width / 2 - INSET, y: parent.height / 2 - INSET } : { x: 0, y: 0 };
    const { x = corner.x, y = corner.y, scale = 1, showNum = false } = options;
    if (node.parent !== parent) parent.addChild(node);
    node.setPosition(x, y);
    node.scale = scale;
    label.node.active = showNum;
    label.string = count > MAX_NUMBER ? `${MAX_NUMBER}+` : String(count);
  }

  private create(): Node {
    const node = new Node(NoticeImg.NodeName);
    node.attach(Object.assign(new GameSprite(), { source: "resources/new_ui/common/common/red_dot" }));
    const labelNode = new Node(NoticeImg.NodeLabelName);
    this.label = Object.assign(new GameLabel(), { fontSize: 20, bold: true });
    labelNode.attach(this.label);
    node.addChild(labelNode);
    return node;
  }
}
