import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ItemLO } from "@/config/item";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { entriesOf } from "@/rules/treasures";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { askFirst } from "../common/CommonTipsDialog";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { demoTreasure } from "./demoTreasure";
import { MagicalBigItem } from "./MagicalBigItem";
import { MagicalModule, MagicalModuleEventType as Event } from "./MagicalModule";
import { entryRow, nameOf, type TreasureRow, valueOf } from "./treasureRows";

const SEAL: number = ItemType.EPropTypeMagicalEngrave;

interface EntryCell {
  pos: number;
  now?: TreasureRow;
  /** The entry after engraving the chosen seal. */
  next?: TreasureRow;
  selected: boolean;
  choose(): void;
}

/** An entry before and after engraving. */
@RefClass
export class MagicalEngraveSubViewAttrItem extends bind(BaseComponent<EntryCell>, {
  attrName: GameLabel,
  attrLeftValue: GameLabel,
  attrRightValue: GameLabel,
  arrow: Node,
  updateEffect: GameSpine,
  selectImg: Node,
}) {
  override onEnable(): void {
    this.ui.updateEffect.node.active = false;
    this.onPress(this, () => this.data.choose());
  }

  override setData(cell: EntryCell): void {
    super.setData(cell);
    const { now, next, selected } = cell;
    const { attrName, attrLeftValue, attrRightValue, arrow, selectImg } = this.ui;
    attrName.string = now ? nameOf(now) : i18n("无");
    attrLeftValue.string = now ? valueOf(now) : "";
    attrRightValue.string = selected && next ? `${nameOf(next)} ${valueOf(next)}` : "";
    arrow.active = selected && !!next;
    selectImg.active = selected;
  }

  celebrate(): void {
    const { updateEffect } = this.ui;
    this.undo(showOnce(updateEffect, "ui_sjcg"));
  }
}

interface Seal {
  code: number;
  selected: boolean;
  choose(): void;
}

@RefClass
export class MagicalEngraveSubViewSkillItem extends bind(BaseComponent<Seal>, { item: BaseItem, selectImg: Node }) {
  override onEnable(): void {
    this.onPress(this, () => this.data.choose());
  }

  override setData(seal: Seal): void {
    super.setData(seal);
    const { item, selectImg } = this.ui;
    item.isShowNameLabel = true;
    item.data = { type: Entity.EEntityTypeItem, code: seal.code, num: BagModule.Ins.getItemNumByID(seal.code) };
    selectImg.active = seal.selected;
  }
}

/** Engraves a seal on a treasure's entry. */
@RefClass
export class MagicalEngraveSubView extends bind(BaseView, {
  magicalBigItem: MagicalBigItem,
  entryList: ListView,
  itemList: ListView,
  emptyTips: Node,
  engraveBtn: CommonButtonComponent,
  effect: GameSpine,
}) {
  static override readonly demo = demoTreasure;

  override skinName = "magical/prefabs/subViews/magicalEngraveSubView";
  private uuid = "";
  private _targetPos: number | undefined;
  private _curItemCode = 0;
  private _isInAnim = false;
  private _blockRefresh = false;

  override initRunData(): void {
    this.ui.effect.node.active = false;
    this._isInAnim = this._blockRefresh = false;
  }

  override addEvents(): void {
    this.listen(MagicalModule.Ins, Event.MagicalListUpdate, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.onPress(this.ui.engraveBtn, this._onEngraveBtnClick);
  }

  override updateView({ magicalInfo }: { magicalInfo: Magical }): void {
    this.uuid = magicalInfo.uuid ?? "";
    this._targetPos = undefined;
    this._curItemCode = 0;
    this.draw();
  }

  private draw(): void {
    if (this._blockRefresh) return;
    const magicalInfo = MagicalModule.Ins.getMagical(this.uuid) ?? {};
    const { magicalBigItem, entryList, itemList, emptyTips } = this.ui;
    const seals = BagModule.Ins.allItems.getArray().map(({ code }) => code).filter((code) => ItemLO.get(code)?.type === SEAL);
    if (!seals.includes(this._curItemCode)) this._curItemCode = 0;
    const sealEntryId = this.sealEntryId;
    magicalBigItem.data = { magicalInfo };
    entryList.dataProvider = entriesOf(magicalInfo).map(([pos, info]): EntryCell => ({
      pos,
      now: entryRow(info),
      next: sealEntryId ? entryRow({ id: sealEntryId, level: info.level, isShow: true }) : undefined,
      selected: pos === this._targetPos,
      choose: () => this.choose({ pos }),
    }));
    itemList.dataProvider = seals.map((code): Seal => {
      return { code, selected: code === this._curItemCode, choose: () => this.choose({ code }) };
    });
    emptyTips.active = !seals.length;
  }

  /** Id of the entry that the chosen seal makes; 0 without a seal, or if the table doesn't tell. */
  private get sealEntryId(): number {
    const effect = Json.parse(ItemLO.get(this._curItemCode)?.effect) as { entry?: number } | null;
    return effect?.entry ?? 0;
  }

  private choose({ pos = this._targetPos, code = this._curItemCode }): void {
    this._targetPos = pos;
    this._curItemCode = code;
    this.draw();
  }

  private _onEngraveBtnClick(): void {
    const { uuid, _targetPos: pos, _curItemCode: itemCode } = this;
    if (this._isInAnim || this._blockRefresh) return;
    if (pos === undefined) return PopMgr.Ins.show(i18n("请先选择要刻印的词条"));
    if (!itemCode || !EntityDataLoader.Ins.checkEnough([[Entity.EEntityTypeItem, itemCode, 1]], true)) return;
    const entry = MagicalModule.Ins.getMagical(uuid)?.entry?.getValue(pos);
    if (entry?.id === this.sealEntryId) return PopMgr.Ins.show(i18n("该词条已刻有此刻印"));
    const commonTips = i18n("刻印后，重置将不会返还消耗的材料，请确认是否继续？");
    askFirst({ commonTips, cb: true, source: "MagicalEngraveTips" }, () => this.engrave({ uuid, itemCode, pos }));
  }

  private engrave(request: { uuid: string; itemCode: number; pos: number }): void {
    this._blockRefresh = true;
    MagicalProxy.Ins.EngraveMagicalRequest(request).whenEnded((outcome) => {
      this._blockRefresh = false;
      if (!this.root.activeInHierarchy) return;
      this.draw();
      if (outcome === Outcome.Reply) this._doAnim(request.pos);
    });
  }

  private _doAnim(pos: number): void {
    const { entryList, effect } = this.ui;
    this._isInAnim = true;
    const index = entryList.dataProvider.findIndex((cell: EntryCell) => cell.pos === pos);
    entryList.getItemCompByIndex<MagicalEngraveSubViewAttrItem>(index)?.celebrate();
    this.undo(showOnce(effect, "ui_kycg", () => {
      this._isInAnim = false;
    }));
  }
}
