import { ListView } from "@/component/ui/list/ListView";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Undo } from "@/extension/basecore/Undo";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "./entites/entities";
import { EntityActionType } from "./entites/EntityActionType";
import { EntityDataLoader } from "./entites/EntityDataLoader";
import { getResourceBarWay, type ResourceBarWay } from "./ResourceBarConfig";

export interface ResourceBarData {
  /** The entities to show. `add` shows a "+" to get more; `price`, or another number, replaces the amount held. */
  data: readonly (readonly [type: number, code: number, add?: boolean, price?: number])[];
  gap?: number;
  /** Costs as triples. Amounts that don't cover them are red. */
  costs?: readonly (readonly number[])[];
}

interface ResourceBarCell {
  type: number;
  code: number;
  add: boolean;
  need: number;
  price?: number;
  /** Returns the action of a tap, if any. */
  detailFunc(): (() => void) | undefined;
}

const elements = { spriteIcon: GameSprite, labelNum: GameLabel, buttonAdd: GameButton, red_dot: Node };

/** Amount that the player holds of one entity. */
@RefClass
export class ResourseBarItemComponent extends bind(BaseComponent<ResourceBarCell>, elements) {
  notEnoughColor = 0xff8d86;
  private readonly watching = new Undo();

  override onEnable(): void {
    this.onPress(this, () => this.onTap((loader) => loader.showDetails(EntityActionType.Detial, this.node.worldRect)));
    this.onPress(this.ui.buttonAdd, () => this.onTap((loader) => loader.showGetWay()));
    if (this.data) this.watch();
  }

  override onDisable(): void {
    this.watching.run();
  }

  override setData(cell: ResourceBarCell): void {
    super.setData(cell);
    this.ui.buttonAdd.node.active = cell.add;
    this.ui.spriteIcon.source = this.loader?.icon ?? "";
    this.watch();
  }

  private get loader() {
    return EntityDataLoader.Ins.getDataLoaderByTypeCode(this.data.type, this.data.code);
  }

  private get behaviour(): ResourceBarWay {
    return getResourceBarWay(this.data.type, this.data.code);
  }

  private watch(): void {
    this.watching.run();
    if (this.enabledInHierarchy) {
      const showNum = (): void => this.showNum();
      const stopNum = this.loader?.watchHeldNum(showNum);
      const stopDot = this.behaviour.watch?.(showNum);
      if (stopNum) this.watching.add(stopNum);
      if (stopDot) this.watching.add(stopDot);
    }
    this.showNum();
  }

  private showNum(): void {
    const held = this.loader?.hasNum ?? 0;
    const { price, need } = this.data;
    this.ui.red_dot.active = price === undefined && !!this.behaviour.hasDot?.();
    this.ui.labelNum.string = NumberFormatUtils.formatNumStyle1(price ?? held);
    this.ui.labelNum.node.color = held < need ? this.notEnoughColor : 0xffffff;
  }

  private onTap(showInfo: (loader: IEntityDataLoader) => void): void {
    const { loader } = this;
    const openDetail = this.data.detailFunc();
    if (openDetail) openDetail();
    else if (loader) showInfo(loader);
  }
}

/** Amounts of the currencies and items that a screen uses. */
@RefClass
export class ResourceBarComponent extends BaseComponent<ResourceBarData> {
  override setData(bar: ResourceBarData): void {
    super.setData(bar);
    const list = this.getComponent(ListView)!;
    if (bar.gap !== undefined) list.content.spacingX = bar.gap;
    list.dataProvider = bar.data.map(([type, code, add = false, price]): ResourceBarCell => {
      const cost = bar.costs?.find(([costType, costCode]) => costType === type && costCode === code);
      const need = cost?.[2] ?? price ?? 0;
      return { type, code, add, need, price, detailFunc: () => this.getDetialFun(type, code) };
    });
  }

  getDetialFun(type: number, code: number): (() => void) | undefined {
    const { isOpen, openDetail } = getResourceBarWay(type, code);
    return isOpen && !isOpen() ? undefined : openDetail;
  }
}
