import { BaseItemType, COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameRichText } from "@/extension/game/GameRichText";
import type { GameSprite } from "@/extension/game/GameSprite";
import type { IPoolInstance } from "@/extension/pool/PoolMgr";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import type { IEntityDataLoader } from "@/module/common/entites/entities";

/** An entity's icon, with its name and count in the colour of its quality. */
@RefClass
export class RewardItem extends BaseComponent<IEntityData | null> implements IPoolInstance {
  icon: GameSprite | null = null;
  text: GameRichText | null = null;
  itemType = BaseItemType.Normal;
  index = 0;
  private _nodeEnable = false;
  private _loader: IEntityDataLoader | null = null;

  override get data(): IEntityData | null {
    return this._loader?.entity ?? null;
  }

  override set data(entity: IEntityData | null) {
    this.loader = (entity && EntityDataLoader.Ins.getDataLoader(entity)) ?? null;
  }

  get loader(): IEntityDataLoader | null {
    return this._loader;
  }

  set loader(loader: IEntityDataLoader | null) {
    this._loader = loader;
    this._update();
  }

  reset(): void {
    this.loader = null;
  }

  override onEnable(): void {
    this.impl();
  }

  override onDisable(): void {
    this._nodeEnable = false;
  }

  impl(): void {
    this._nodeEnable = true;
    this._update();
  }

  recover(): void {
    this._nodeEnable = false;
    this.reset();
  }

  private _update(): void {
    if (!this._nodeEnable) return;
    const { icon, text, _loader: loader } = this;
    if (icon) icon.source = loader?.icon ?? "";
    if (!text) return;
    const count = loader && NumberFormatUtils.formatNumStyle1(loader.num, loader.num < 0 ? "" : "x");
    text.string = loader ? `<color=${COLOR_2_FONT_COLOR[loader.color]}> ${loader.name} ${count}</color>` : "";
  }
}
