import { Layout } from "@/engine/components/Layout";
import { Sprite } from "@/engine/components/Sprite";
import { Widget } from "@/engine/components/Widget";
import { EarlyTaps } from "@/engine/EarlyTaps";
import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { i18n } from "@/extension/language/i18n";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { PopMgr } from "../../popMessage/PopMgr";
import { BasePanel } from "../BasePanel";
import type { BaseView } from "../BaseView";

type PageClass<V extends BaseView = BaseView> = new () => V;

/** Stretches a page, and hides a panel's own frame. */
function fitPage(root: Node): void {
  const widget = root.getComponent(Widget) ?? root.addComponent(Widget);
  Object.assign(widget, { left: 0, right: 0, top: 0, bottom: 0, horizontalCenter: null, verticalCenter: null });
  // A panel that grows with its content would change the size back, again and again.
  const layout = root.getComponent(Layout);
  if (layout) layout.fitWidth = layout.fitHeight = false;
  const frame = root.getComponent(Sprite);
  if (frame) frame.enabled = false;
  const closeButton = root.find("btn_close");
  if (closeButton) closeButton.active = false;
}

/** Shows one of several pages within a screen. A page is created when it's first opened, and kept. */
@RefClass
export class ViewStackComponent extends BaseComponent {
  private readonly pages = new Map<PageClass, BaseView>();
  private page: BaseView | undefined;
  private runData: unknown;
  /** Whether the page's events are bound. */
  private isBound = false;

  /** Shows a page with the data. Returns it at once, even if it's still loading. */
  open<V extends BaseView>(cls: PageClass<V>, data?: unknown): V {
    const page = (this.pages.get(cls) as V | undefined) ?? new cls();
    this.pages.set(cls, page);
    this.runData = data;
    if (page !== this.page) this.hidePage();
    this.page = page;
    if (page.isInit) this.show();
    else if (page.loadId <= 0) this.load(page);
    return page;
  }

  isOpen(cls: PageClass): boolean {
    return !!this.page && this.pages.get(cls) === this.page;
  }

  /** Leaves the current page. Opening the same page again counts as a new opening. */
  leave(): void {
    this.hidePage();
    this.page = undefined;
  }

  dispose(): void {
    this.leave();
    for (const page of this.pages.values()) {
      if (!page.isInit) continue;
      page.onClose();
      page._free();
    }
    this.pages.clear();
  }

  override onEnable(): void {
    if (this.page?.isInit && !this.isBound) this.show();
  }

  override onDisable(): void {
    this.unbind();
  }

  override onDestroy(): void {
    this.dispose();
  }

  private load(page: BaseView): void {
    page.loadId = ResourceManager.sInstance.load(page.skinName, Prefab, (error, prefab) => {
      page.loadId = error ? -1 : 0;
      if (!prefab) {
        this.logError(`${page.name}: ${page.skinName}`, error);
        return PopMgr.Ins.show(i18n("界面打开失败，请检查网络后重试"));
      }
      page._build(prefab, this.node, page instanceof BasePanel ? fitPage : undefined);
      this.show();
    });
  }

  private show(): void {
    if (!this.enabledInHierarchy) return;
    const { page, runData, isBound: wasBound } = this;
    page!.root.active = true;
    page!.initRunData(runData);
    // The page may have opened another one.
    if (page !== this.page) return;
    this.isBound = true;
    if (!wasBound) {
      EarlyTaps.Ins.onScreenAppeared(page!.root);
      page!.addEvents();
    }
    page!.updateView(runData);
  }

  private hidePage(): void {
    const { page } = this;
    if (!page) return;
    ResourceManager.sInstance.stopLoad(page.loadId);
    page.loadId = 0;
    this.unbind();
    if (page.isInit) page.root.active = false;
  }

  private unbind(): void {
    if (!this.isBound) return;
    this.isBound = false;
    this.page!.unbind();
    this.page!.hide();
  }
}
