import { BaseItemType } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSpine } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import type { BaseItemRenderData } from "../../common/entites/BaseItemRenderData";
import type { IEntityDataLoader } from "../../common/entites/entities";
import type { ResourseBarItemComponent } from "../../common/ResourceBarComponent";

/** A wish of the live stream: an item with what the player holds of it. */
@RefClass
export class ActViewLiveStreamBagItem extends BaseComponent<IEntityDataLoader> {
  icon: GameSprite | null = null;
  frame: GameSprite | null = null;
  itemName: GameLabel | null = null;
  touchEnable = false;
  chooseSpine: GameSpine | null = null;
  resourceBar: ResourseBarItemComponent | null = null;
  num: GameLabel | null = null;
  bg_item: GameSprite | null = null;
  private item: IEntityDataLoader | undefined;
  private isEnabled = false;

  override onEnable(): void {
    this.isEnabled = true;
    this.updateNode();
  }

  override onDisable(): void {
    this.isEnabled = false;
  }

  override setData(item: IEntityDataLoader): void {
    super.setData(item);
    this.item = item;
    this.updateNode();
  }

  reset(): void {
    this.item = undefined;
    this._update();
  }

  updateNode(): void {
    if (this.isEnabled) this._update();
  }

  decorateIcon(look?: BaseItemRenderData | null): void {
    if (this.icon) this.icon.source = look?.icon ?? "";
  }

  _update(): void {
    const { item, frame, itemName, num, chooseSpine } = this;
    const look = item?.getItemRenderData(BaseItemType.Normal);
    this.decorateIcon(look);
    if (frame) frame.source = look?.frame ?? "";
    if (itemName) itemName.string = look?.name ?? "";
    if (num) num.string = look?.num ? NumberFormatUtils.formatNumStyle1(look.num) : "";
    if (chooseSpine) chooseSpine.node.active = false;
  }
}
