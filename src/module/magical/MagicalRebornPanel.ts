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

/** A cell with the space beside it. */
const CELL = 130;

/** Something that comes back. */
@RefClass
export class MagicalRebornPanelItem extends bind(BaseComponent<{ itemData: Reward }>, { item: BaseItem }) {
  override setData(data: { itemData: Reward }): void {
    super.setData(data);
    const { type = 0, code = 0, num = 0 } = data.itemData;
    this.ui.item.data = { type, code, num };
  }
}

/** Resets a treasure, once the player has seen what that gives back. */
@RefClass
export class MagicalRebornPanel extends bind(BasePanel, {
  rewardList: ScrollerListComponent,
  cancelBtn: GameButton,
  confirmBtn: GameButton,
}) {
  static override readonly demo = demoTreasure;

  override skinName = "magical/prefabs/magicalRebornPanel";
  /** The treasure whose returns the player has seen. */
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

  /** Few rewards stand in the middle. */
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
