import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical, SReward_GameDef_S2C as Reward } from "@/proxy/proto/GameDefProto";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { demoTreasure } from "./demoTreasure";

/** Width of a cell and its gap, in pixels. */
const CELL = 130;

/** A refunded item. */
@RefClass
export class MagicalRebornPanelItem extends bind(BaseComponent<{ itemData: Reward }>, { item: BaseItem }) {
  override setData(data: { itemData: Reward }): void {
    super.setData(data);
    const { type = 0, code = 0, num = 0 } = data.itemData;
    this.ui.item.data = { type, code, num };
  }
}

/** Shows what resetting a treasure refunds, then resets it. */
@RefClass
export class MagicalRebornPanel extends bind(BasePanel, {
  rewardList: ScrollerListComponent,
  cancelBtn: GameButton,
  confirmBtn: GameButton,
}) {
  static override readonly demo = demoTreasure;

  override skinName = "magical/prefabs/magicalRebornPanel";
  /** Uuid of the treasure whose refund is shown. */
  private uuid = "";
  private maxWidth = 0;

  override init(): void {
    this.maxWidth = this.ui.rewardList.node.width;
  }

  override addEvents(): void {
    this.onPress(this.ui.cancelBtn, this.close);
    this.onPress(this.ui.confirmBtn, this._onClickConfirmBtn);
  }

  override updateView({ magicalInfo }: { magicalInfo: Magical }): void {
    const { uuid = "" } = magicalInfo;
    this.uuid = "";
    this.ui.rewardList.replaceAll([]);
    MagicalProxy.Ins.RollbackMagicalPreviewRequest({ uuid }, [
      ({ clientRewardPreview }) => {
        this.uuid = uuid;
        this._updateRewrdList([...(clientRewardPreview?.rewards ?? [])]);
      },
    ]);
  }

  /** Few rewards are centred. */
  private _updateRewrdList(rewards: Reward[]): void {
    if (!rewards.length || !this.root.activeInHierarchy) return;
    const { rewardList } = this.ui;
    rewardList.node.width = Math.min(this.maxWidth, CELL * rewards.length);
    rewardList.replaceAll(rewards.map((itemData) => ({ itemData })));
  }

  private _onClickConfirmBtn(): void {
    if (!this.uuid) return;
    MagicalProxy.Ins.RollbackMagicalRequest({ uuid: this.uuid });
    this.close();
  }
}
