import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { RuneCombineLO, type RuneCost, RuneLO } from "@/config/equip";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { firstTime } from "@/extension/basecore/firstTime";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import {
  type CombineRune_Rune_C2S as Combine, type CombineRuneR_Rune_S2C, RuneCombineCostType_Rune_Enum as CostType,
} from "@/proxy/proto/RuneProto";
import { isReplyAbout } from "@/proxy/proxy";
import { RuneProxy } from "@/proxy/proxy/RuneProxy";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { attrRows } from "../common/attributes";
import { EntityActionType } from "../common/entites/EntityActionType";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { EntityDataParser, rewardPorts } from "../common/entites/EntityDataParser";
import { openScreen } from "../common/openScreen";
import { HeroRuneDataLoader } from "./RuneEntity";
import { RuneModule, RuneModuleEventType } from "./RuneModule";

const COLORS = { enough: 0xffffff, short: 0xe60000 };
const SLOTS = [0, 1, 2];

interface Slot {
  cost?: RuneCost;
  /** Code of the rune chosen for this slot. */
  selectedRuneCode: number;
  /** Number of the same runes that earlier slots use. */
  usedBefore: number;
  choose(): void;
}

/** A slot for a rune that the recipe needs. */
@RefClass
export class RuneCombineCostItemComp extends bind(BaseComponent<Slot>, {
  item: BaseItem,
  emptyIcon: Node,
  addImg: Node,
  lb_have: GameLabel,
  lb_need: GameLabel,
  changeRuneBtn: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(slot: Slot): void {
    super.setData(slot);
    const { item, emptyIcon, addImg, lb_have, lb_need, changeRuneBtn } = this.ui;
    this.getComponent(GameButton)!.enabled = !!slot.cost;
    const [kind, [, fixedCode = 0, neededNum = 0] = []] = slot.cost ?? [];
    const isFree = (kind as CostType) === CostType.TypeLevel;
    const code = isFree ? slot.selectedRuneCode : fixedCode;
    const heldNum = Math.max(0, RuneModule.Ins.getBagRuneNumByCode(code) - slot.usedBefore);
    item.node.active = !!code;
    emptyIcon.active = !code;
    UIUtils.showPlus(addImg, isFree);
    if (code) item.data = HeroRuneDataLoader.of({ code });
    lb_have.string = code ? `${heldNum}` : "";
    lb_have.node.color = heldNum >= neededNum ? COLORS.enough : COLORS.short;
    lb_need.string = code ? `/${neededNum}` : "";
    changeRuneBtn.active = isFree && !!code;
  }
}

interface Choice {
  id: number;
  selected: boolean;
  attrType: number;
  attrValue: number;
  onClick(): void;
}

/** An attribute that the new rune can have. */
@RefClass
export class RuneCombineCustomAttrItem extends bind(BaseComponent<Choice>, {
  selectBg: GameButton,
  selectImg: Node,
  attr: HeroAttrItemComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.selectBg, () => this.data.onClick());
  }

  override setData(choice: Choice): void {
    super.setData(choice);
    this.ui.selectImg.active = choice.selected;
    this.ui.selectBg.enabled = !choice.selected;
    this.ui.attr.data = { type: choice.attrType, value: choice.attrValue, valuePrefix: "+" };
  }
}

/** Makes a better rune from three others, with an attribute of the player's choice. */
@RefClass
export class RuneCombineView extends bind(BasePanel, {
  combineItemGp: GameButton,
  combineItem: BaseItem,
  combineItemAddImg: Node,
  choosedEffect: GameSpine,
  combineItemNum: GameLabel,
  selectRuneBtn: GameButton,
  costRuneItem1: RuneCombineCostItemComp,
  costRuneItem2: RuneCombineCostItemComp,
  costRuneItem3: RuneCombineCostItemComp,
  basicAttrList: ListView,
  EmptyTips: Node,
  customAttrList: ListView,
  customEmptyTips: Node,
  costItemGp: GameButton,
  costItemIcon: GameSprite,
  costItemCurNum: GameLabel,
  costItemNeedNum: GameLabel,
  combineBtn: CommonButtonComponent,
  combineSuccEffect: GameSpine,
}) {
  static override readonly demo = { code: 70000104 };

  override skinName = "rune/prefabs/runeCombineView";
  private _curSelectRuneCode = 0;
  private _curSelectAttrId = -1;
  /** From a press to the end of the effect. */
  private _callCombine = false;
  private readonly _selectCostRuneInfoDic = new Map<number, { uuid: string; code: number }>();

  override addEvents(): void {
    const { combineItemGp, selectRuneBtn, costItemGp, combineBtn } = this.ui;
    const openPicker = (): void => openScreen("RuneCombineSelectView", { confirmCb: (code: number) => this._updateCurRuneCode(code) });
    for (const button of [combineItemGp, selectRuneBtn]) this.onPress(button, openPicker);
    this.onPress(costItemGp, () => this.material?.showDetails(EntityActionType.Detial, costItemGp.node.worldRect));
    this.onPress(combineBtn, this._onCombineBtnClick);
    this.listen(RuneModule.Ins, RuneModuleEventType.CombineRuneRResponse, (_event, [reply]) => {
      if (isReplyAbout<Combine>({ code: this._curSelectRuneCode })) this._onCombineRuneRResponse(reply as CombineRuneR_Rune_S2C);
      else this._callCombine = false;
    });
    this.listen(RuneModule.Ins, RuneModuleEventType.RuneListUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
  }

  override updateView({ code = 0 } = {}): void {
    this._callCombine = false;
    this.ui.combineSuccEffect.node.active = false;
    this._updateCurRuneCode(code);
  }

  private get recipe(): RuneCombineLO | null {
    return RuneCombineLO.get(this._curSelectRuneCode);
  }

  private get material(): ReturnType<EntityDataLoader["getDataLoader"]> {
    const [cost] = this.recipe?.costs ?? [];
    if (!cost) return undefined;
    const [type, code, num] = cost;
    return EntityDataLoader.Ins.getDataLoader({ type, code, num });
  }

  private _updateCurRuneCode(code: number): void {
    this._curSelectRuneCode = code;
    this._curSelectAttrId = -1;
    this._initSelectUuidDic();
    UIUtils.showPlus(this.ui.combineItemAddImg, !code);
    this.draw();
  }

  /** Slots for a named rune are filled from the first stack with one left. */
  private _initSelectUuidDic(): void {
    this._selectCostRuneInfoDic.clear();
    this.recipe?.costsRune?.forEach(([kind, [, code]], slot) => {
      if ((kind as CostType) !== CostType.Code) return;
      const usedNums = this.countUsedByOtherSlots(slot);
      const stack = [...RuneModule.Ins.runeList].find((rune) => {
        if (rune.heroUuid || rune.code !== code) return false;
        return (rune.num ?? 0) > (usedNums.get(rune.uuid ?? "") ?? 0);
      });
      if (stack) this._selectCostRuneInfoDic.set(slot, { uuid: stack.uuid ?? "", code });
    });
  }

  /** Returns how many runes the other slots use, by stack. */
  private countUsedByOtherSlots(slot: number): Map<string, number> {
    const usedNums = new Map<string, number>();
    for (const [usedBy, { uuid }] of this._selectCostRuneInfoDic) {
      if (usedBy !== slot) usedNums.set(uuid, (usedNums.get(uuid) ?? 0) + 1);
    }
    return usedNums;
  }

  private draw(): void {
    const { ui, recipe, material } = this;
    const code = this._curSelectRuneCode;
    ui.combineItem.node.active = !!code;
    ui.choosedEffect.node.active = !!code;
    ui.selectRuneBtn.node.active = !!code;
    if (code) {
      ui.choosedEffect.repeat("ui_fuwentubiao_faguang");
      ui.combineItem.data = HeroRuneDataLoader.of({ code });
    }
    ui.combineItemNum.string = code ? `x${RuneModule.Ins.calculateCompoundNum(code)}` : "";
    ui.basicAttrList.dataProvider = attrRows(RuneLO.get(code)?.attr ?? []);
    ui.EmptyTips.active = ui.customEmptyTips.active = !code;
    ui.customAttrList.dataProvider = (recipe?.attrs ?? []).map(([id, attrType, attrValue]): Choice => {
      return { id, selected: id === this._curSelectAttrId, attrType, attrValue, onClick: () => this.chooseAttr(id) };
    });
    this._updateCostRuneItems();
    ui.costItemGp.node.active = ui.combineBtn.node.active = !!material;
    if (!material) return;
    ui.costItemIcon.source = material.icon;
    ui.costItemCurNum.string = `${material.hasNum}`;
    ui.costItemCurNum.node.color = material.hasNum >= material.num ? COLORS.enough : COLORS.short;
    ui.costItemNeedNum.string = `/${material.num}`;
    ui.combineBtn.color = material.hasNum ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  }

  private _updateCostRuneItems(): void {
    const { costRuneItem1, costRuneItem2, costRuneItem3 } = this.ui;
    const codes = SLOTS.map((slot) => this._selectCostRuneInfoDic.get(slot)?.code ?? 0);
    [costRuneItem1, costRuneItem2, costRuneItem3].forEach((cell, slot) => {
      const cost = this.recipe?.costsRune?.[slot];
      const selectedRuneCode = codes[slot]!;
      const usedBefore = codes.slice(0, slot).filter((code) => code === selectedRuneCode).length;
      const choose = (): void => {
        if (cost) this._selectCostRune(slot, cost);
      };
      cell.data = { cost, selectedRuneCode, usedBefore, choose };
    });
  }

  private _selectCostRune(slot: number, cost: RuneCost): void {
    const [kind, [, code]] = cost;
    if ((kind as CostType) === CostType.Code) return openScreen("RuneDetailView", { code });
    const confirmCb = (uuid: string): void => {
      const rune = RuneModule.Ins.getRuneByUuid(uuid);
      if (rune) this._selectCostRuneInfoDic.set(slot, { uuid, code: rune.code ?? 0 });
      this._updateCostRuneItems();
    };
    const data = { costCondition: cost, selectedRuneMap: this.countUsedByOtherSlots(slot), confirmCb };
    openScreen("RuneCombineCostRuneSelectView", data);
  }

  private chooseAttr(id: number): void {
    this._curSelectAttrId = id;
    this.draw();
  }

  private _onCombineBtnClick(): void {
    const code = this._curSelectRuneCode;
    if (!code) return PopMgr.Ins.show(i18n("请先选择要合成的符文"));
    if (this._callCombine) return;
    if (this._curSelectAttrId === -1) return PopMgr.Ins.show(i18n("尚未选择属性，无法合成"));
    if (!RuneModule.Ins.calculateCompoundNum(code)) return PopMgr.Ins.show(i18n("材料不足"));
    const costs = SLOTS.flatMap((slot) => this._selectCostRuneInfoDic.get(slot)?.uuid ?? []);
    const heldNumOf = (uuid: string): number => RuneModule.Ins.getRuneByUuid(uuid)?.num ?? 0;
    const neededNumOf = (uuid: string): number => costs.filter((cost) => cost === uuid).length;
    const hasEnough = costs.every((uuid) => heldNumOf(uuid) >= neededNumOf(uuid));
    if (costs.length < SLOTS.length || !hasEnough) return PopMgr.Ins.show(i18n("所选材料不足"));
    this._callCombine = true;
    RuneProxy.Ins.CombineRuneRequest({ code, costs, chosenAttr: this._curSelectAttrId }).whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) this._callCombine = false;
    });
  }

  /** Shows the new rune after the effect, or when the screen is closed before. */
  private _onCombineRuneRResponse({ clientReward }: CombineRuneR_Rune_S2C): void {
    const serverReward = EntityDataParser.Ins.takeReward(clientReward);
    const { combineSuccEffect } = this.ui;
    const show = firstTime(() => {
      this._callCombine = false;
      combineSuccEffect.node.active = false;
      rewardPorts.show({ entityList: serverReward.rewardList, serverReward });
    });
    this._callCombine = true;
    combineSuccEffect.node.active = true;
    combineSuccEffect.source = "rune/spine_fwhc/ui_fuwen_huiju/ui_fuwen_huiju";
    this.undo(playOnce(combineSuccEffect, "ui_fuwen_huiju", show));
    this.undo(show);
  }
}
