import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { FishEquipLO, FishingAttrDescLO, FishingAttrPoolLO } from "@/config/fishing";
import { TaskLO } from "@/config/task";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR, COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import type { Triple } from "@/config/table";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import {
  EFishingEquipRefreshUseType_Fishing_Enum as PaidBy, type FishEquipInfo_Fishing_S2C as Equip,
  type FishEquipRefreshAttrInfo_Fishing_S2C as Roll,
} from "@/proxy/proto/FishingProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { fisherAttrs, gearLevel } from "@/rules/fishing";
import { ownRows } from "@/rules/rows";
import { CommonModule } from "../../common/CommonModule";
import { CommonTipsAnswer } from "../../common/CommonTipsDialog";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ResourceBarComponent } from "../../common/ResourceBarComponent";
import type { FishAttr } from "../component/FishAttrItemComponent";
import { FISH_COLOR_CONFIG } from "../FishingEnum";
import { FishingEventType, FishingModule, GEAR_DOTS } from "../FishingModule";

/** Seconds from the start of the light effect until new attributes appear. */
const UNVEIL_SECONDS = 0.5;
/** Number of attributes in the first line, after its title. */
const FIRST_LINE_ATTRS = 4;

/** Returns how a rolled attribute shows: in its colour, the `poolId`. */
function attrOf({ type = 0, value = 0, code = 0 }: Roll): FishAttr {
  const color = COLOR_2_FONT_COLOR[FishingAttrPoolLO.get(code)?.poolId ?? 0];
  return { type, value, toFixed: 2, valueTxtColor: color, typeTxtColor: color };
}

/** Price of rolling new attributes: shells (`Money`) or whetstones (`Item`). */
const rollPrice = (paidBy: "Money" | "Item"): readonly Triple[] =>
  ConfigMgr.getConstJson<Triple[]>(`FishingRefreshAttr${paidBy}`) ?? [];

/** Rod, hook, line and float, with their levels and the attributes that can be rolled. */
@RefClass
export class FishingEquipUpgradeView extends bind(BasePanel, {
  tabs: TabBarComponent,
  img_equip: GameSprite,
  lb_equip: GameLabel,
  levelAttrs: ListView,
  lb_task: GameLabel,
  _btn_up: ColorCostBtnComponent,
  _btn_done: ColorCostBtnComponent,
  _currentAttrList: ListView,
  _newAttrList: ListView,
  _newAttrItemBg: Node,
  _newAttrItemBg2: Node,
  _refresh_effect_0: GameSpine,
  _refresh_effect_1: GameSpine,
  _refresh_effect_2: GameSpine,
  _refresh_effect_3: GameSpine,
  lb_notice: GameLabel,
  lb_all: GameLabel,
  resourceBar: ResourceBarComponent,
  _toggle_cost: Toggle,
  _btn_refresh_attr: ColorCostBtnComponent,
  _btn_save_attr: CommonButtonComponent,
}) {
  override skinName = "fishing/prefabs/fishingEquipUpgradeView";
  private code = 0;
  /** Whether a confirmation is open, or a roll under way. */
  private _onTipsOpen = false;
  private unveilTimer = 0;

  override addEvents(): void {
    const { tabs, _btn_up, _btn_done, _btn_refresh_attr, _btn_save_attr, _toggle_cost } = this.ui;
    this._onTipsOpen = false;
    tabs.onItemSelectCallback = (code) => this.choose(code);
    for (const button of [_btn_up, _btn_done]) this.onPress(button, this.upgrade);
    this.onPress(_btn_refresh_attr, this._refreshEquip);
    this.onPress(_btn_save_attr, this.save);
    this.listen(_toggle_cost.node, TOGGLE, this.updateCost);
    this.listen(FishingModule.Ins, FishingEventType.FishEquipInfoUpdate, this.updateLevel);
    this.onLateReply(() => this._updateRefreshPanel(false));
    this.undo(() => TimeMgr.Ins.remove(this.unveilTimer));
  }

  override updateView(): void {
    const prices = [...rollPrice("Money"), ...rollPrice("Item")];
    this.ui.resourceBar.setData({ data: prices.map(([type, code]) => [type, code]) });
    this.ui.tabs.data = FishEquipLO.rows.map(({ code, name }, i) => ({ index: code, text: name, notice: GEAR_DOTS[i] }));
    this.ui.tabs.setIndex(this.code || (FishEquipLO.rows[0]?.code ?? 0));
  }

  private get equip(): Equip {
    return FishingModule.Ins.fishEquipInfoList.getArray().find(({ code }) => code === this.code) ?? { code: this.code, level: 1 };
  }

  private choose(code: number): void {
    this.code = code;
    this.updateLevel();
    this._updateRefreshPanel(false);
    this.updateCost();
  }

  // The level

  private updateLevel(): void {
    const { level = 1 } = this.equip;
    const { img_equip, lb_equip, levelAttrs, lb_task, _btn_up, _btn_done } = this.ui;
    const { name = "", icon = "" } = FishEquipLO.get(this.code) ?? {};
    img_equip.source = ResPathUtils.getShuzhiPath(icon);
    lb_equip.string = i18n`${name} ${level}级`;
    const next = FishingModule.Ins.nextEquip(this.code);
    const attrs = gearLevel(this.code, level, ownRows)?.attr ?? [];
    levelAttrs.dataProvider = attrs.map(([type, value], i): FishAttr => {
      const [_type, nextValue = 0] = next?.attr?.[i] ?? [];
      const gain = nextValue - value;
      return {
        type,
        directValue: `${GeneralConfig.getFishingAttrValue(type, value)}%`,
        directValueSuffix: gain > 0 ? ` +${GeneralConfig.getFishingAttrValue(type, gain)}%` : "",
      };
    });
    const isReady = FishingModule.Ins.isTaskDone(next?.unlockTask ?? 0);
    if (!next) lb_task.string = i18n("已满级");
    else lb_task.string = isReady ? "" : i18n`需要${TaskLO.get(next.unlockTask)?.desc ?? ""}`;
    _btn_up.node.active = !!next && !next.unlockTask;
    _btn_done.node.active = !!next?.unlockTask;
    for (const button of [_btn_up, _btn_done]) button.cost = next?.costs;
    _btn_done.color = isReady ? BTN_COLOR.PURPLE : BTN_COLOR.GRAY;
    this._updateAllAttr();
  }

  /** Shows the fisher's total attributes, in two lines at most. */
  private _updateAllAttr(): void {
    const { fishingInfo, fishEquipInfoList: equips } = FishingModule.Ins;
    const attrs = [...fisherAttrs({ ...fishingInfo, equips }, ownRows)].filter(([type, value]) => value > 0 && FishingAttrDescLO.get(type));
    const texts = attrs.map(([type, value]) => `${FishingAttrDescLO.get(type)!.name} ${GeneralConfig.getFishingAttrValue(type, value)}%`);
    const firstLine = [i18n("全部属性"), ...texts.slice(0, FIRST_LINE_ATTRS)].join("  ");
    const secondLine = texts.slice(FIRST_LINE_ATTRS).join("  ");
    this.ui.lb_all.string = `${firstLine}\n${secondLine}`.trim();
  }

  private upgrade(): void {
    const next = FishingModule.Ins.nextEquip(this.code);
    if (!next) return;
    if (!FishingModule.Ins.isTaskDone(next.unlockTask)) return PopMgr.Ins.show(this.ui.lb_task.string);
    if (!EntityDataLoader.Ins.checkEnough(next.costs ?? [], true)) return;
    const playSound = (): void => AudioMgr.Ins.playSound(AudioConfig.UI_Leve_Up);
    FishingProxy.Ins.FishingEquipUpGradeRequest({ code: this.code }, [playSound]);
  }

  // Rolled attributes

  private get price(): readonly Triple[] {
    return rollPrice(this.ui._toggle_cost.isChecked ? "Money" : "Item");
  }

  private updateCost(): void {
    this.ui._btn_refresh_attr.cost = this.price;
  }

  /** Asks for confirmation if a rare attribute would be lost. */
  private _refreshEquip(): void {
    if (this._onTipsOpen) return;
    const pending = [...(this.equip.refreshAttr ?? [])];
    const isUnique = pending.some(({ type = 0 }) => !!FishingAttrDescLO.get(type)?.isUnique);
    const isHigh = pending.some(({ code = 0 }) => (FishingAttrPoolLO.get(code)?.color ?? 0) >= Color.EColorTypeOrange);
    if (!isUnique && !isHigh) return this.roll();
    this._onTipsOpen = true;
    const text = isUnique
      ? i18n("当前洗练属性包含<color=#f55908>唯一</color>属性，是否继续洗练")
      : i18n("当前洗练属性包含<color=#f55908>橙色及以上</color>属性，是否继续洗练");
    CommonModule.Ins.showCommonTip({
      commonTips: [{ text, style: { size: 28, textColor: "#ffffff" } }],
      clickBtnClose: true,
      // Only the question about unique attributes can't be silenced for the day.
      ...(!isUnique && { source: "FishingEquipUpgradeView", cb: true }),
      clickCB: ({ type }) => {
        if (type === CommonTipsAnswer.Confirm) this.roll();
        else this._onTipsOpen = false;
      },
    });
  }

  private roll(): void {
    if (!EntityDataLoader.Ins.checkEnough(this.price, true)) {
      this._onTipsOpen = false;
      return;
    }
    const { code } = this;
    const useType = this.ui._toggle_cost.isChecked ? PaidBy.Money : PaidBy.Item;
    this._onTipsOpen = true;
    FishingProxy.Ins.FishingEquipRefreshAttrRequest({ code, useType }, [() => this._onRefreshEquip(code)]).whenEnded(() => {
      this._onTipsOpen = false;
    });
  }

  /** The player may have selected another piece since the request. */
  private _onRefreshEquip(code: number): void {
    PopMgr.Ins.addMidMsg(i18n("洗练成功"));
    this._updateRefreshPanel(code === this.code);
  }

  private save(): void {
    if (!this.equip.refreshAttr?.length) return;
    FishingProxy.Ins.FishingEquipSaveAttrRequest({ code: this.code }, [() => this._updateRefreshPanel(false)]);
  }

  private _updateRefreshPanel(playsEffects: boolean): void {
    const { currentAttr, refreshAttr } = this.equip;
    const { _currentAttrList, _btn_save_attr, lb_notice } = this.ui;
    const newAttrs = [...(refreshAttr ?? [])];
    _currentAttrList.dataProvider = Array.from(currentAttr ?? [], attrOf);
    lb_notice.string = newAttrs.length ? "" : i18n("洗练后可保存新属性");
    _btn_save_attr.enabled = newAttrs.length > 0;
    _btn_save_attr.color = newAttrs.length ? BTN_COLOR.GREEN : BTN_COLOR.GRAY;
    const { _refresh_effect_0, _refresh_effect_1, _refresh_effect_2, _refresh_effect_3 } = this.ui;
    const effects = [_refresh_effect_0, _refresh_effect_1, _refresh_effect_2, _refresh_effect_3];
    for (const effect of effects) effect.node.active = false;
    TimeMgr.Ins.remove(this.unveilTimer);
    if (!playsEffects) return this.showNew(newAttrs);
    newAttrs.forEach(({ code = 0 }, i) => {
      effects[i]!.node.active = true;
      effects[i]!.restart(FISH_COLOR_CONFIG[FishingAttrPoolLO.get(code)?.poolId ?? 1]!.refreshAttrEffect);
    });
    this.unveilTimer = TimeMgr.Ins.callLater(UNVEIL_SECONDS, () => this.showNew(newAttrs));
  }

  private showNew(newAttrs: readonly Roll[]): void {
    const { _newAttrList, _newAttrItemBg, _newAttrItemBg2 } = this.ui;
    _newAttrList.dataProvider = newAttrs.map(attrOf);
    _newAttrItemBg.active = newAttrs.length > 0;
    _newAttrItemBg2.active = newAttrs.length > 2;
  }
}
