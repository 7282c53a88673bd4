import { BaseView } from "@/core/view/BaseView";
import type { Prefab } from "@/engine/Prefab";
import { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { PoolMgr } from "@/extension/pool/PoolMgr";
import { bind } from "@/extension/view/ResBase";
import { PopMsgSubView, PopViewEventType } from "./PopMsgSubView";

/** A floating line above the middle, a line in the middle, or an item. */
type Message = string | { middle: string } | { entity: { name: string; icon: string; num: number } };

/** Holds the lines' prefab. */
@RefClass
export class PopMsgLines extends Component {
  line: Prefab | null = null;
}

/** Base of notice views, which let touches through and can't be closed. */
export class BasePopView extends BaseView {
  override isBlockInputEvents = false;
  override isPlayDefaultCloseSound = false;

  override close(): void {}
}

/** The floating notices; the newest is at the bottom. */
@RefClass
export class PopMsgView extends bind(BasePopView, { lines: PopMsgLines, middle: Node }) {
  static readonly Distance = 30;
  override skinName = "resources/prefabs/view/pop/popMsgView";
  private readonly shown: PopMsgSubView[] = [];

  override updateView(message?: Message): void {
    if (!message) return;
    if (typeof message === "string") this.addLine(message, this.ui.lines.node);
    else if ("middle" in message) this.addLine(message.middle, this.ui.middle);
    else this.addLine(`${message.entity.name} x${message.entity.num}`, this.ui.lines.node, message.entity.icon);
  }

  private addLine(text: string, parent: Node, icon?: string): void {
    // A repeated text restarts its line instead of adding another one.
    const sameLine = this.shown.find(({ info, root }) => info === text && root.parent === parent);
    if (sameLine && icon === undefined) return sameLine.play(text);
    const line = PoolMgr.Ins.impl(PopMsgSubView);
    if (!line.isInit) line.init(this.ui.lines.line!.instantiate());
    parent.addChild(line.root);
    line.root.y = 0;
    line.addListener(PopViewEventType.Complete, this.onComplete, this);
    this.shown.push(line);
    line.play(text, icon);
    this.arrange(parent);
  }

  /** Places the lines at equal distances, whatever their height. */
  private arrange(parent: Node): void {
    const newestFirst = this.shown.filter(({ root }) => root.parent === parent).reverse();
    let y = 0;
    let lineBelow: PopMsgSubView | undefined;
    for (const line of newestFirst) {
      if (lineBelow) {
        y += (lineBelow.height + line.height) / 2 + PopMsgView.Distance;
        line.moveTo(y);
      }
      lineBelow = line;
    }
  }

  private onComplete(_event: number, [line]: EventArgs): void {
    this.shown.splice(this.shown.indexOf(line), 1);
    PoolMgr.Ins.recover(line);
  }
}
