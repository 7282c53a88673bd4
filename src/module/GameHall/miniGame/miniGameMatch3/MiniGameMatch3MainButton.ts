import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { GameHallModule } from "../../GameHallModule";
import { ITEM_TYPE } from "./MiniGameMatch3GameData";

/** A prop under the board. */
@RefClass
export class MiniGameMatch3MainButton extends bind(GameButton, { lbNum: GameLabel, spAdd: Node, garyComp: GrayEffect }) {
  itemType = ITEM_TYPE.GetOut;

  get canClick(): boolean {
    return !this.ui.garyComp.enabled;
  }

  updateItem(): void {
    const { lbNum, spAdd, garyComp } = this.ui;
    const { miniGameMatch3GameData: data } = GameHallModule.Ins;
    const count = data.getItemCountByType(this.itemType);
    const canGetMore = count <= 0 && data.getItemRequestCountByType(this.itemType) > 0;
    lbNum.string = count > 0 ? `${count}` : "";
    spAdd.active = canGetMore;
    garyComp.enabled = count <= 0 && !canGetMore;
    this.enabled = this.canClick;
  }
}
