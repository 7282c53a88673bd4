import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { MagicalLO } from "@/config/equip";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { LongTouchButtonComponent, LongTouchEventType } from "@/extension/components/LongTouchButtonComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { ownRows } from "@/rules/rows";
import { addExp, isMaterial } from "@/rules/treasures";
import { askFirst } from "../common/CommonTipsDialog";
import { changesByType } from "../hero/items/HeroUpgradeAttrItem";
import { demoTreasure } from "./demoTreasure";
import { MagicalBigItem } from "./MagicalBigItem";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalModule, MagicalModuleEventType as Event } from "./MagicalModule";
import { MagicalUtil } from "./MagicalUtil";

/** Most kinds of materials that can be used at once. */
const MAX_KINDS = 100;

/** Experience that one copy gives. */
const expOf = (treasure: Magical | undefined): number => MagicalLO.get(treasure?.code ?? 0)?.exp ?? 0;

interface Food {
  treasure: Magical;
  chosen: number;
  onChooseNumUpdate(treasure: Magical, change: number): void;
}

/** A material for feeding a treasure: a tap adds one, holding it adds more and more. */
@RefClass
export class MagicalUpLevelSubViewItem extends bind(BaseComponent<Food>, {
  baseItemNode: BaseItem,
  chooseNum: GameLabel,
  minusBtn: GameButton,
  lockImg: Node,
}) {
  override onEnable(): void {
    const longTouch = this.getComponent(LongTouchButtonComponent) ?? this.node.addComponent(LongTouchButtonComponent);
    this.onPress(this, () => {
      if (!longTouch.isLongTouch) this.choose(1);
    });
    const { OnLongTouchStart, OnTouching } = LongTouchEventType;
    this.listen(longTouch, [OnLongTouchStart, OnTouching], () => this.choose(1));
    this.onPress(this.ui.minusBtn, () => this.choose(-1));
  }

  override setData(food: Food): void {
    super.setData(food);
    const { baseItemNode, chooseNum, minusBtn, lockImg } = this.ui;
    baseItemNode.isShowNumLabel = (food.treasure.num ?? 1) > 1;
    baseItemNode.loader = MagicalDataLoader.of(food.treasure);
    chooseNum.string = food.chosen ? `${food.chosen}` : "";
    minusBtn.node.active = food.chosen > 0;
    lockImg.active = !isMaterial(food.treasure);
  }

  private choose(change: number): void {
    this.data.onChooseNumUpdate(this.data.treasure, change);
  }
}

/** Feeds a treasure to raise its level. */
@RefClass
export class MagicalUpLevelSubView extends bind(BaseView, {
  magicalBigItem: MagicalBigItem,
  levelLabel: GameLabel,
  expBar: commonProgressBar,
  attrList: ListView,
  materialList: ScrollerListComponent,
  upLevelBtn: CommonButtonComponent,
  effect: GameSpine,
}) {
  static override readonly demo = demoTreasure;

  override skinName = "magical/prefabs/subViews/magicalUpLevelSubView";
  private uuid = "";
  private readonly _chooseNumMap = new Map<string, number>();
  private _isInAnim = false;

  override initRunData(): void {
    this.ui.effect.node.active = false;
    this._isInAnim = false;
  }

  override addEvents(): void {
    this.listen(MagicalModule.Ins, Event.MagicalListUpdate, this.draw);
    this.onPress(this.ui.upLevelBtn, this._onUpLevelBtnClick);
  }

  override updateView({ magicalInfo }: { magicalInfo: Magical }): void {
    this.uuid = magicalInfo.uuid ?? "";
    this._chooseNumMap.clear();
    this.draw();
  }

  private get treasure(): Magical {
    return MagicalModule.Ins.getMagical(this.uuid) ?? {};
  }

  /** Treasures to feed with: materials first, then those of the lowest level that give the least experience. */
  private get food(): Magical[] {
    const isFood = (treasure: Magical): boolean => expOf(treasure) > 0 && !treasure.heroUuid && treasure.uuid !== this.uuid;
    return MagicalModule.Ins.treasures.filter(isFood).sort(
      (a, b) => Number(isMaterial(b)) - Number(isMaterial(a)) || (a.level ?? 0) - (b.level ?? 0) || expOf(a) - expOf(b),
    );
  }

  /** Level and experience after feeding the chosen materials. */
  private _getCurLevelShowInfo(): ReturnType<typeof addExp> {
    let exp = 0;
    for (const [uuid, num] of this._chooseNumMap) exp += num * expOf(MagicalModule.Ins.getMagical(uuid));
    return addExp(this.treasure, exp, ownRows);
  }

  private draw(): void {
    const { treasure } = this;
    const { code = 0 } = treasure;
    const currentLevel = treasure.level || 1;
    const { magicalBigItem, levelLabel, expBar, attrList, materialList, upLevelBtn } = this.ui;
    for (const [uuid, num] of this._chooseNumMap) {
      const { num: heldNum = 1 } = MagicalModule.Ins.getMagical(uuid) ?? { num: 0 };
      this._chooseNumMap.set(uuid, Math.min(num, heldNum));
    }
    const { level, exp } = this._getCurLevelShowInfo();
    const row = MagicalUtil.getMagicalUpLevelCfg(code, level);
    const next = MagicalUtil.getMagicalUpLevelCfg(code, Math.max(level, currentLevel + 1)) ?? row;
    magicalBigItem.data = { magicalInfo: treasure };
    levelLabel.string = level > currentLevel ? `${i18n`Lv.${currentLevel}`} → ${i18n`Lv.${level}`}` : i18n`Lv.${currentLevel}`;
    expBar.node.active = !!row?.exp;
    expBar.init(exp, row?.exp ?? 0);
    attrList.dataProvider = changesByType(MagicalUtil.getMagicalUpLevelCfg(code, currentLevel)?.attr, next?.attr);
    upLevelBtn.string = this.isFull ? i18n("已满级") : i18n("升 级");
    const onChooseNumUpdate = (material: Magical, change: number): void => this.choose(material, change);
    materialList.replaceAll(this.food.map((material): Food => {
      return { treasure: material, chosen: this._chooseNumMap.get(material.uuid ?? "") ?? 0, onChooseNumUpdate };
    }));
  }

  private get isFull(): boolean {
    const { code, level } = this.treasure;
    return !MagicalUtil.getMagicalUpLevelCfg(code, (level || 1) + 1);
  }

  private choose(material: Magical, change: number): void {
    const { uuid = "", num: heldNum = 1 } = material;
    const num = (this._chooseNumMap.get(uuid) ?? 0) + change;
    if (!isMaterial(material)) return PopMgr.Ins.show(i18n("不能消耗已培养过的神器"));
    if (change > 0 && this.isFull) return PopMgr.Ins.show(i18n("神器已满级"));
    if (num > heldNum || num < 0) return;
    if (num === 1 && change > 0 && this._checkMaxChooseNum()) return PopMgr.Ins.show(i18n`一次最多放入${MAX_KINDS}种材料`);
    this._chooseNumMap.set(uuid, num);
    this.draw();
  }

  private _checkMaxChooseNum(): boolean {
    return [...this._chooseNumMap.values()].filter((num) => num > 0).length >= MAX_KINDS;
  }

  private _onUpLevelBtnClick(): void {
    if (this._isInAnim) return;
    const uuidInfo = [...this._chooseNumMap].map(([uuid, num]) => ({ uuid, num })).filter(({ num }) => num > 0);
    if (!uuidInfo.length) return PopMgr.Ins.show(i18n("请放入升级道具"));
    const { effect } = this.ui;
    this._isInAnim = true;
    this.undo(showOnce(effect, "ui_sjcg", () => {
      this._isInAnim = false;
    }));
    const { lost } = this._getCurLevelShowInfo();
    if (!lost) return this._callUpLevel(uuidInfo);
    const commonTips = i18n`升满级后，经验会溢出并损失${lost}，是否继续升级？`;
    askFirst({ commonTips, cb: true, source: "MagicalUpLevelSubView" }, () => this._callUpLevel(uuidInfo));
  }

  private _callUpLevel(uuidInfo: { uuid: string; num: number }[]): void {
    this._chooseNumMap.clear();
    MagicalProxy.Ins.UpGradeMagicalRequest({ uuid: this.uuid, uuidInfo }).whenEnded(() => {
      if (this.root.activeInHierarchy) this.draw();
    });
  }
}
