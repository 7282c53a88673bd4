import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import { BaseItem } from "./BaseItem";

/** The mark of what has been taken. */
export const TICK = "resources/new_ui/common/common_frame/cjrw_img_gou";

export interface MarkedItem {
  vo: IEntityData;
  /** The mark's picture, such as a tick or a lock, and whether it shows. */
  choseSource?: string;
  chosen?: boolean;
  setBlack?: boolean;
  /** Name of the light animation around it. */
  effect?: string;
}

/** An entity with a mark: it has been taken, or is locked. */
@RefClass
export class SelectFilterItemDataComponent extends bind(BaseComponent<MarkedItem>, {
  vo: BaseItem, chosenImg: GameSprite, light: GameSpine,
}) {
  override setData(cell: MarkedItem): void {
    super.setData(cell);
    const { vo, chosenImg, light } = this.ui;
    vo.data = cell.vo;
    UIUtils.setBlack(vo.node, !!cell.setBlack, 0.6);
    chosenImg.source = cell.choseSource ?? "";
    chosenImg.node.active = !!cell.chosen;
    light.node.active = !!cell.effect;
    if (!cell.effect) return;
    light.source = `resources/spine/new_ui/${cell.effect}/${cell.effect}`;
    light.repeat(cell.effect);
  }
}
