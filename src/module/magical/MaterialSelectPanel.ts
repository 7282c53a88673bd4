import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { IEntityDataLoader } from "../common/entites/entities";
import type { TreasureRow } from "./treasureRows";

export interface MaterialChoice {
  /** Copies that are already chosen. */
  chooseMap: ReadonlySet<string>;
  needNum: number;
  onMapUpdate(chosen: ReadonlySet<string>): void;
}

/** A single copy from a stack. */
export interface Material {
  copy: string;
  loader: IEntityDataLoader & { readonly name: string };
  attrs: readonly TreasureRow[];
  /** Why it can't be chosen. */
  lock?: string;
  /** Message for who tries to choose it nevertheless. By default that reason. */
  refusal?: string;
}

interface Candidate extends Material {
  isChosen: boolean;
  toggle(): void;
}

@RefClass
export class MagicalUpStarItemSelectPanelItem extends bind(BaseComponent<Candidate>, {
  baseItemNode: BaseItem,
  chosenMark: Node,
  itemName: GameLabel,
  attrList: ListView,
  selectBtn: CommonButtonComponent,
  lockBtn: GameButton,
  descTxt: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this.ui.selectBtn, () => this.data.toggle());
    this.onPress(this.ui.lockBtn, () => PopMgr.Ins.show(this.data.refusal ?? this.data.lock));
  }

  override setData(candidate: Candidate): void {
    super.setData(candidate);
    const { loader, attrs, isChosen, lock = "" } = candidate;
    const { baseItemNode, chosenMark, itemName, attrList, selectBtn, lockBtn, descTxt } = this.ui;
    baseItemNode.isShowNumLabel = false;
    baseItemNode.loader = loader;
    UIUtils.setBlack(baseItemNode.node, isChosen || !!lock, 0.6);
    chosenMark.active = isChosen;
    UIUtils.showName(itemName, loader);
    attrList.dataProvider = attrs.filter(({ skillId }) => !skillId).slice(0, 2);
    selectBtn.node.active = !lock;
    selectBtn.string = isChosen ? i18n("取 消") : i18n("选 择");
    selectBtn.color = isChosen ? BTN_COLOR.SMALL_GREEN : BTN_COLOR.SMALL_YELLOW;
    lockBtn.node.active = !!lock;
    descTxt.string = lock;
  }
}

/** Chooses the items to use up. */
export abstract class MaterialSelectPanel<C extends MaterialChoice> extends bind(BasePanel, {
  list: ScrollerListComponent,
  numLabel: GameLabel,
}) {
  override skinName = "magical/prefabs/magicalUpStarItemSelectPanel";
  protected choice!: C;

  protected abstract materials(choice: C): Material[];

  protected count({ chooseMap, needNum }: C): string {
    return i18n`已选择${chooseMap.size}/${needNum}`;
  }

  override updateView(choice: C): void {
    this.choice = choice;
    this.ui.numLabel.string = this.count(choice);
    this.ui.list.replaceAll(this.materials(choice).map((material): Candidate => {
      const { copy } = material;
      return { ...material, isChosen: choice.chooseMap.has(copy), toggle: () => this.toggle(copy) };
    }));
  }

  private toggle(copy: string): void {
    const { choice } = this;
    const { chooseMap, needNum } = choice;
    const chosen = new Set(chooseMap);
    if (!chosen.delete(copy)) {
      if (chosen.size >= needNum) return PopMgr.Ins.show(i18n("已选满"));
      chosen.add(copy);
    }
    this.choose({ ...choice, chooseMap: chosen });
  }

  /** Reports the choice, and closes once it's complete. */
  protected choose(choice: C): void {
    const { chooseMap, needNum, onMapUpdate } = choice;
    const isFull = chooseMap.size === needNum && chooseMap.size > this.choice.chooseMap.size;
    onMapUpdate(chooseMap);
    if (isFull) this.close();
    else this.updateView(choice);
  }
}
