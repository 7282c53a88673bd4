import { ins } from "@/extension/basecore/state";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { UIMgr, ViewClass } from "../manager/UIMgr";

/** Short notices that float over whatever is on screen. */
export class PopMgr {
  static get Ins(): PopMgr {
    return ins(PopMgr);
  }

  private view: ViewClass | undefined;
  private views: UIMgr | undefined;
  /** Notices held back until `release`. */
  private held: unknown[] | undefined;

  init(view: ViewClass, views: UIMgr): void {
    this.view = view;
    this.views = views;
  }

  show(text: string | null | undefined): void {
    if (text) this.send(text);
  }

  /** Shows a notice in the middle of the screen. */
  addMidMsg(text: string | null | undefined): void {
    if (text) this.send({ middle: text });
  }

  /** Shows a reward with its name, icon and amount. */
  addRewardMsg(entity: { name: string; icon: string; num: number }): void {
    this.send({ entity });
  }

  /** Keeps notices back until `release`. */
  hold(): void {
    this.held ??= [];
  }

  release(): void {
    const { held = [] } = this;
    this.held = undefined;
    for (const message of held) this.send(message);
  }

  private send(message: unknown): void {
    if (this.held) {
      this.held.push(message);
      return;
    }
    if (!this.view || !this.views) return;
    if (!this.views.isOpen(this.view)) this.views.open(this.view, UILayerType.GM);
    this.views.updateView(this.view, message);
  }
}
