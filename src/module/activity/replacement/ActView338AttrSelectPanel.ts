import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { RuneCombineLO, RuneLO } from "@/config/equip";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { attrRows } from "../../common/attributes";
import { HeroRuneDataLoader } from "../../rune/RuneEntity";
import { RuneModule, RuneModuleEventType } from "../../rune/RuneModule";
import { RuneChoice, type RuneChoiceFields } from "./RuneChoice";

/** Lets the player choose the new rune's attribute. */
@RefClass
export class ActView338AttrSelectPanel extends bind(BasePanel, {
  item: BaseItem, lb_num: GameLabel, basicAttrList: ListView, EmptyTips: Node, customAttrList: ListView, btn_confirm: CommonButtonComponent,
}) {
  static override readonly demo = { runeCode: 70000106 };

  override skinName = "activity/prefabs/views/338/ActView338AttrSelectPanel";
  private runeCode = 0;
  private chosenAttrId = 0;

  override addEvents(): void {
    this.onPress(this.ui.btn_confirm, this.confirm);
  }

  override updateView({ runeCode = 0 } = {}): void {
    this.runeCode = runeCode;
    const { item, lb_num, basicAttrList, EmptyTips, btn_confirm } = this.ui;
    const loader = runeCode ? HeroRuneDataLoader.of({ code: runeCode }) : null;
    item.isShowNumLabel = false;
    item._isShowRuneLabel = !loader?.effectAnim;
    item.loader = loader;
    lb_num.string = runeCode ? "x1" : "";
    basicAttrList.dataProvider = attrRows(RuneLO.get(runeCode)?.attr ?? []);
    EmptyTips.active = !runeCode;
    btn_confirm.node.active = !!runeCode;
    this.draw();
  }

  private draw(): void {
    const attrs = RuneCombineLO.get(this.runeCode)?.attrs ?? [];
    this.ui.customAttrList.dataProvider = attrs.map(([id, attrType, attrValue]) => ({
      id, attrType, attrValue, selected: id === this.chosenAttrId,
      onClick: () => {
        this.chosenAttrId = id;
        this.draw();
      },
    }));
  }

  private confirm(): void {
    if (!this.chosenAttrId) return PopMgr.Ins.show(i18n("尚未选择属性，无法置换"));
    this.applyChoice({ actSelectAttr: this.chosenAttrId, actTargetRuneCode: this.runeCode });
    this.close();
  }

  override onClose(): void {
    if (!this.chosenAttrId) this.applyChoice({ actTargetRuneCode: 0 });
    this.runeCode = 0;
    this.chosenAttrId = 0;
  }

  private applyChoice(choice: RuneChoiceFields): void {
    RuneChoice.Ins.change(choice);
    RuneModule.Ins.dispatchEvent(RuneModuleEventType.CloseView);
  }
}
