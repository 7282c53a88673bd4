import { FishingGroundLO } from "@/config/fishing";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { ScrollView } from "@/engine/components/ScrollView";
import { copy } from "@/engine/copy";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { FishingGroundDataComponent } from "../component/FishingGroundDataComponent";
import { FishingEventType, FishingModule } from "../FishingModule";

/** Layout of the path in pixels: x of both sides, y of the first ground, and distance to the next. */
const PATH_LAYOUT = { left: 165, right: 400, first: 150.18, step: 240 };
const BOTTOM_MARGIN = 80;

/** The path of fishing grounds. */
@RefClass
export class FishingGroundView extends bind(BasePanel, { NewScrollView: ScrollView, node_content: Node, node_ground: Node }) {
  override skinName = "fishing/prefabs/fishingGroundView";
  private readonly _groundItemlist: Node[] = [];
  private height = 0;

  override init(): void {
    this.height = this.ui.node_content.height;
    this.ui.node_ground.removeFromParent();
  }

  override destroy(): void {
    this.ui.node_ground.destroy();
  }

  override addEvents(): void {
    this.listen(FishingModule.Ins, [FishingEventType.FishingInfoUpdate, FishingEventType.FishingLevelInfoUpdate], this._onRefreshInfo);
  }

  override initRunData(): void {
    const { node_content, node_ground, NewScrollView } = this.ui;
    const { sceneId = 1 } = FishingModule.Ins.fishingInfo ?? {};
    for (const node of this._groundItemlist.splice(0)) node.destroy();
    let currentDepth = 0;
    let pathHeight = 0;
    FishingGroundLO.store.foreach((id, row) => {
      const node = copy(node_ground);
      const depth = PATH_LAYOUT.first + PATH_LAYOUT.step * (id - 1);
      node_content.addChild(node);
      node.setPosition(id % 2 ? PATH_LAYOUT.left : PATH_LAYOUT.right, -depth);
      node.getComponent(FishingGroundDataComponent)!.data = row;
      node.getComponent(GameButton)!.addListener(BtnEventType.OnTouchTap, () => this.goToGround(row), this);
      if (id === sceneId) currentDepth = depth;
      pathHeight = Math.max(pathHeight, depth + node.height / 2 + BOTTOM_MARGIN);
      this._groundItemlist.push(node);
    });
    node_content.height = Math.max(this.height, pathHeight);
    // Scrolls the current ground to the middle, if possible.
    const y = currentDepth - NewScrollView.node.height / 2;
    if (y <= 0) return NewScrollView.scrollToTop();
    this.after(0.1, () => NewScrollView.scrollToOffset({ y }, 0.7));
  }

  override updateView(): void {
    for (const node of this._groundItemlist) node.getComponent(FishingGroundDataComponent)!.refresh();
  }

  _onRefreshInfo(): void {
    this.updateView();
  }

  private goToGround({ id, unlockLevel }: FishingGroundLO): void {
    const { fishingLevel = 1, sceneId } = FishingModule.Ins.fishingInfo ?? {};
    if (unlockLevel > fishingLevel) return PopMgr.Ins.show(i18n`渔夫${unlockLevel}级后解锁`);
    if (FishingModule.Ins.waitingFishing) return PopMgr.Ins.show(i18n("先把这一竿收回来吧"));
    if (id === sceneId) return this.close();
    const isThere = (): boolean => FishingModule.Ins.fishingInfo?.sceneId === id;
    this.whenDone(FishingProxy.Ins.FishingToGroundRequest({ sceneId: id }), isThere, () => this.close());
  }
}
