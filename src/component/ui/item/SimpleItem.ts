import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";

/** An entity as an icon with its count. */
@RefClass
export class SimpleItem extends BaseComponent<IEntityData | null> {
  icon: GameSprite | null = null;
  num: GameLabel | null = null;

  override onLoad(): void {
    if (this.icon) this.icon.genMipmaps = true;
  }

  override setData(entity: IEntityData | null): void {
    super.setData(entity);
    const loader = entity && EntityDataLoader.Ins.getDataLoader(entity);
    if (this.icon) this.icon.source = loader?.icon ?? "";
    if (this.num) this.num.string = loader ? NumberFormatUtils.formatNumStyle1(loader.num) : "";
  }
}
