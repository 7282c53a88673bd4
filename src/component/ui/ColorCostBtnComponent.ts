import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { MathLabel } from "@/extension/game/MathLabel";
import type { IEntityData } from "@/module/common/entites/BaseEntityDataLoader";
import { EntityDataLoader } from "@/module/common/entites/EntityDataLoader";
import { CommonButtonComponent } from "./CommonButtonComponent";

const STRIPS: Partial<Record<BTN_COLOR, string>> = {
  [BTN_COLOR.GREEN]: "common_bth_anlvdi",
  [BTN_COLOR.YELLOW]: "common_bth_anhuangdi",
  [BTN_COLOR.GRAY]: "common_bth_anhuidi",
  [BTN_COLOR.PURPLE]: "common_bth_anzidi",
  [BTN_COLOR.BLUE]: "common_bth_anlandi",
};

/** A button that says what its action costs; the amount warns when the player holds less. */
@RefClass
export class ColorCostBtnComponent extends CommonButtonComponent {
  /** The strip with the price. */
  costNode: Node | null = null;
  costIcon: GameSprite | null = null;
  costNum: GameLabel | null = null;
  costBg: GameSprite | null = null;
  notEnoughColor = 0xff0000;
  /** The caption stays where it is, with a price and without. */
  fixStyle = false;
  private _cost: IEntityData | null | undefined;

  get cost(): IEntityData | null | undefined {
    return this._cost;
  }

  set cost(cost: IEntityData | null | undefined) {
    const { costNode, costBg, costIcon, label } = this;
    if (!costNode) return;
    this._cost = cost;
    costNode.active = !!cost;
    if (costBg) costBg.node.active = !!cost;
    if (label && !this.fixStyle) label.node.y = cost ? -6 : 4;
    if (!cost) return;
    const { type, code, num = 0 } = cost;
    const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code);
    if (costIcon) costIcon.source = loader?.icon ?? "";
    this.showPrice(num, (loader?.heldNum ?? 0) >= num);
  }

  protected override _onColorChange(): void {
    const strip = STRIPS[this.color];
    if (this.costBg && strip) this.costBg.source = ResPathUtils.getCommonTexturePath(`btn/${strip}`);
  }

  private showPrice(num: number, isEnough: boolean): void {
    const { costNum, label, notEnoughColor } = this;
    if (!costNum) return;
    const prefix = label ? "x" : "";
    if (num <= 0) costNum.string = "";
    else if (costNum instanceof MathLabel) NumberFormatUtils.formatNumStyleToMathValue(num, costNum, prefix);
    else costNum.string = NumberFormatUtils.formatNumStyle1(num, prefix);
    costNum.node.color = isEnough ? 0xffffff : notEnoughColor;
  }
}
