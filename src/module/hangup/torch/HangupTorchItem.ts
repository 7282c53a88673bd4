import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { BaseEntityDataLoader } from "../../common/entites/BaseEntityDataLoader";
import { HangupPathUtils } from "../HangupPathUtils";

export interface HangupTorchItemData {
  /** The dish's key. */
  id: number;
  info: BaseEntityDataLoader | null | undefined;
  isChoose: boolean;
  isUsing: boolean;
}

/** Pictures of bowls by the dish's quality. */
const BOWLS = ["", "xiaowan2", "xiaowan", "wan1", "wan4", "wan2", "wan3"];

/** A dish that the torch can be fed with. */
@RefClass
export class HangupTorchItem extends bind(BaseComponent<HangupTorchItemData | undefined>, {
  icon: GameSprite,
  frame: GameSprite,
  num: GameLabel,
  itemName: GameLabel,
  img_select: Node,
  img_using: Node,
}) {
  get loader(): BaseEntityDataLoader | null | undefined {
    return this.data?.info;
  }

  override setData(data: HangupTorchItemData | undefined): void {
    super.setData(data);
    const { icon, frame, num, itemName, img_select, img_using } = this.ui;
    const { loader } = this;
    const bowl = BOWLS[loader?.color ?? 0];
    icon.source = loader?.icon ?? "";
    frame.source = bowl ? HangupPathUtils.getPath(`ui_gsd/gsd_img_${bowl}`) : "";
    num.string = loader ? String(loader.hasNum) : "";
    itemName.string = loader?.name ?? "";
    img_select.active = !!data?.isChoose;
    img_using.active = !!data?.isUsing;
  }

  reset(): void {
    this.data = undefined;
  }
}
