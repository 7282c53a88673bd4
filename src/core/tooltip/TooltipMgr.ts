import type { Rect } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { ins } from "@/extension/basecore/state";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { UIMgr, ViewClass } from "../manager/UIMgr";
import { BaseView } from "../view/BaseView";

export interface TooltipData {
  text: string;
  title?: string;
  /** What the tip explains. The tip appears beside it, or without it in the middle of the screen. */
  target?: Node | Rect;
}

/** Base of the view that shows all tips. It stays open between them. */
export abstract class BaseTooltipView extends BaseView {
  override isBlockInputEvents = false;
  override isPlayDefaultCloseSound = false;

  abstract showTip(data: TooltipData): void;
  abstract hideTip(): void;
}

/** Shows one short explanation at a time. */
export class TooltipMgr {
  static get Ins(): TooltipMgr {
    return ins(TooltipMgr);
  }

  private viewClass: ViewClass<BaseTooltipView> | undefined;
  private views: UIMgr | undefined;
  private view: BaseTooltipView | undefined;

  init(view: ViewClass<BaseTooltipView>, views: UIMgr): void {
    this.viewClass = view;
    this.views = views;
  }

  show(data: TooltipData): void {
    const { viewClass, views } = this;
    if (!viewClass || !views) return;
    this.view = views.getView(viewClass) ?? views.open(viewClass, UILayerType.PopTip);
    this.view.showTip(data);
  }

  hide(): void {
    this.view?.hideTip();
  }
}
