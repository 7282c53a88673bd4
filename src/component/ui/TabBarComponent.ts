import { copy } from "@/engine/copy";
import { Layout } from "@/engine/components/Layout";
import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BaseTabBarItem, type TabData } from "./TabBarItemComponent";

const SLIDE_SECONDS = 0.2;

type OnSelect = (index: number, tab?: TabData) => void;

/** A strip of tabs, one of which is selected. Its node's layout arranges them. */
@RefClass
export class TabBarComponent extends BaseComponent<readonly TabData[]> {
  /** Index for no tab. */
  static readonly NONE = -9999;

  /** Template of a tab: a prefab, or a child of the screen. */
  tabItemPrefab: Prefab | null = null;
  tabItemNode: Node | null = null;
  /** Marker that slides to the selected tab. The tabs' indexes must be their positions then. */
  selectNode: Node | null = null;
  /** Setting it neither redraws nor calls back. */
  currentIndex = TabBarComponent.NONE;
  onItemSelectCallback: OnSelect | null = null;
  /** Whether a tap on the selected tab deselects it. */
  canDisselect = false;

  override onLoad(): void {
    this.tabItemNode?.removeFromParent();
  }

  override onDestroy(): void {
    this.tabItemNode?.destroy();
    this._clearTween();
  }

  override setData(tabs: readonly TabData[]): void {
    super.setData(tabs);
    const { node, tabItemNode } = this;
    tabItemNode?.removeFromParent();
    for (const spare of node.children.slice(tabs.length)) spare.destroy();
    while (node.children.length < tabs.length) node.addChild(this.createItem());
    this.updateItemsWithoutRemove();
  }

  setIndex(index: number, notify = true): void {
    this.onItemSelected(index, notify);
  }

  onItemSelected(index: number, notify: boolean): void {
    this.currentIndex = this.canDisselect && index === this.currentIndex ? TabBarComponent.NONE : index;
    this.updateItemsWithoutRemove();
    const { currentIndex, data = [] } = this;
    const selectedTabs = data.filter((tab) => tab.index === currentIndex);
    if (notify) this.onItemSelectCallback?.(currentIndex, selectedTabs[0]);
    selectedTabs.find((tab) => tab.onClick)?.onClick!(currentIndex);
    if (this.selectNode && currentIndex !== TabBarComponent.NONE) this.scheduleOnce(this.slide);
  }

  /** Redraws all tabs in place. */
  updateItemsWithoutRemove(): void {
    this.data?.forEach((tab, i) => {
      tab.isSelected = tab.index === this.currentIndex;
      const item = this.node.children[i]?.getComponent(BaseTabBarItem);
      if (item) item.data = tab;
    });
  }

  _clearTween(): void {
    if (this.selectNode) stopTweens(this.selectNode);
  }

  private createItem(): Node {
    const { tabItemNode, tabItemPrefab } = this;
    const node = tabItemNode ? copy(tabItemNode) : tabItemPrefab?.instantiate();
    if (!node) throw new Error(`${this.node.name} has no template for its tabs`);
    node.active = true;
    const item = node.getComponent(BaseTabBarItem);
    if (item) item.onTap = () => this.onItemSelected(item.data.index, true);
    return node;
  }

  private slide(): void {
    const { selectNode, node, currentIndex } = this;
    this.getComponent(Layout)?.updateLayout();
    const tab = node.children[currentIndex];
    if (!tab || !selectNode?.parent) return;
    const { x, y } = selectNode.parent.toLocal(tab.toWorld());
    this._clearTween();
    tween(selectNode).to(SLIDE_SECONDS, { x, y }, { ease: ease.outCubic }).start();
  }
}
