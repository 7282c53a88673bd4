import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import type { entryInfo_GameDef_S2C as Entry, Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { entriesOf } from "@/rules/treasures";
import { openScreen, openThen, stillHere } from "../common/openScreen";
import { countCopies } from "../common/stacks";
import { GuildModule } from "../guild/GuildModule";
import { SkillItemComponent } from "../heroSkill/SkillItemComponent";
import { demoTreasure } from "./demoTreasure";
import { MagicalBigItem } from "./MagicalBigItem";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalModule, MagicalModuleEventType as Event } from "./MagicalModule";
import { MagicalUpStarEffectView } from "./MagicalUpStarEffectView";
import { type EntryCell, MagicalUpStarSubViewAttrItem, type StarRow } from "./MagicalUpStarItems";
import { MagicalUpStarItemSelectPanel } from "./MagicalUpStarItemSelectPanel";
import { MagicalUtil } from "./MagicalUtil";
import { entryRow, iconOf, nameOf, type TreasureRow, valueOf } from "./treasureRows";

const CARD_COLORS = { enough: 0xffffff, short: 0x999999 };
const VALUE_COLORS = { rises: 0xfcf914, stays: 0xffffff };

/** Upgrades the entries of a treasure one by one; the last of them also raises its star. */
@RefClass
export class MagicalUpStarSubView extends bind(BaseView, {
  magicalBigItem: MagicalBigItem,
  attrItem1: MagicalUpStarSubViewAttrItem,
  attrItem2: MagicalUpStarSubViewAttrItem,
  attrItem3: MagicalUpStarSubViewAttrItem,
  attrItem4: MagicalUpStarSubViewAttrItem,
  randomAttrGroup: Node,
  leftIcon: GameSprite,
  leftSkill: SkillItemComponent,
  leftAttrName: GameLabel,
  leftAttrValue: GameLabel,
  rightIcon: GameSprite,
  rightSkill: SkillItemComponent,
  rightAttrName: GameLabel,
  rightAttrValue: GameLabel,
  rightMaxStarImg: Node,
  rightMaxJumpBtn: GameButton,
  upStarAttrList: ListView,
  notMaxStarGroup: Node,
  selectMaigcalItem: GameButton,
  itemBg: GameSprite,
  itemIcon: GameSprite,
  iconName: GameLabel,
  addImg: Node,
  expBar: commonProgressBar,
  upStarBtn: CommonButtonComponent,
  infoTips: Node,
  closeTipsNode: GameButton,
  randomAttrList: ListView,
  line_spine: GameSpine,
  item_spine: GameSpine,
}) {
  static override readonly demo = demoTreasure;

  override skinName = "magical/prefabs/subViews/magicalUpStarSubView";
  private uuid = "";
  private _curIndex = -1;
  private cells: EntryCell[] = [];
  /** Copies chosen for the next upgrade. */
  private _chooseNumMap: ReadonlySet<string> = new Set();
  /** Updates are held back until an animation has ended. */
  private _blockRefresh = false;
  private isRaising = false;

  override addEvents(): void {
    const { upStarBtn, selectMaigcalItem, closeTipsNode, rightMaxJumpBtn } = this.ui;
    this.listen(MagicalModule.Ins, Event.MagicalListUpdate, this.draw);
    this.onPress(upStarBtn, this._onUpStarBtnClick);
    this.onPress(selectMaigcalItem, this._onSelectItemClick);
    this.onPress(closeTipsNode, () => this.showTip());
    this.onPress(rightMaxJumpBtn, () => {
      UIMgr.Ins.close("MagicalTrainPanel");
      openScreen("TransformMainView", { treasure: MagicalModule.Ins.getMagical(this.uuid) });
    });
  }

  override updateView({ magicalInfo }: { magicalInfo: Magical }): void {
    this.uuid = magicalInfo.uuid ?? "";
    this._chooseNumMap = new Set();
    this._blockRefresh = this.isRaising = false;
    for (const { node } of [this.ui.line_spine, this.ui.item_spine]) node.active = false;
    this.showTip();
    this.draw();
  }

  private get _curMagicalInfo(): Magical {
    return MagicalModule.Ins.getMagical(this.uuid) ?? {};
  }

  private get selected(): EntryCell | undefined {
    return this.cells[this._curIndex];
  }

  /** Number of treasures for the selected entry's next level. */
  private get need(): number {
    const { pos = 0, info } = this.selected ?? {};
    return MagicalUtil.getMagicalUpStarCostNum(pos, (info?.level ?? 0) + 1);
  }

  /** Whether the selected entry has a next level, which may be free. */
  private get hasNextLevel(): boolean {
    const { selected } = this;
    return !!selected && !!MagicalUtil.getMagicalUpStarPosCfg(selected.pos, (selected.info.level ?? 0) + 1);
  }

  private draw(): void {
    if (this._blockRefresh) return;
    this._updateMagicalInfo();
    this._updateMagicalAttrs();
    this._updateCurSelectAttrState();
  }

  private _updateMagicalInfo(): void {
    const { magicalBigItem, itemBg, itemIcon, iconName } = this.ui;
    const loader = MagicalDataLoader.of(this._curMagicalInfo);
    const { frame, icon } = loader.getItemRenderData(0);
    magicalBigItem.data = { magicalInfo: this._curMagicalInfo };
    itemBg.source = frame;
    itemIcon.source = icon;
    UIUtils.showName(iconName, { name: i18n("同品质神器"), color: loader.color });
  }

  /** Attributes before skills; selects the first entry that can be upgraded. */
  private _updateMagicalAttrs(): void {
    const treasure = this._curMagicalInfo;
    const { starLevel = 0 } = treasure;
    const entries = entriesOf(treasure).map(([pos, info]) => ({ pos, info, actived: (info.level ?? 0) > starLevel }));
    const isSkill = ({ info }: { info: Entry }): boolean => !!entryRow(info)?.skillId;
    const sorted = [...entries.filter((cell) => !isSkill(cell)), ...entries.filter(isSkill)];
    this._curIndex = sorted.findIndex(({ info }) => MagicalUtil.isMagicalCanUpStar(treasure, info));
    const onClickItem = (pos: number): void => this._onMagicalAttrItemClick(pos);
    this.cells = sorted.map((cell, i) => ({ ...cell, selected: i === this._curIndex, onClickItem }));
    const { attrItem1, attrItem2, attrItem3, attrItem4 } = this.ui;
    [attrItem1, attrItem2, attrItem3, attrItem4].forEach((item, i) => {
      const cell = this.cells[i];
      item.node.active = !!cell;
      if (cell) item.data = cell;
    });
  }

  private _onMagicalAttrItemClick(pos: number): void {
    const row = entryRow(this.cells.find((cell) => cell.pos === pos)!.info);
    if (row) this.showTip(row);
  }

  private showTip(row?: TreasureRow): void {
    const { infoTips, closeTipsNode, randomAttrList } = this.ui;
    infoTips.active = closeTipsNode.node.active = !!row;
    randomAttrList.dataProvider = row ? [row] : [];
  }

  private _updateCurSelectAttrState(): void {
    const { selected, ui } = this;
    const { pos = 0, info = {} } = selected ?? {};
    const { level = 0 } = info;
    const [risingType, value] = MagicalUtil.getMagicalUpStarAttr(pos, level)[0] ?? [0, 0];
    const [, nextValue] = MagicalUtil.getMagicalUpStarAttr(pos, level + 1)[0] ?? [risingType, value];
    const gain = risingType ? nextValue - value : 0;
    const totals = [...MagicalUtil.getMagicalUpStarTotalAttrs(this._curMagicalInfo)];
    if (gain > 0 && !totals.some(([type]) => type === risingType)) totals.push([risingType, 0]);
    ui.upStarAttrList.dataProvider = totals.map(([type, leftValue]): StarRow => {
      const rises = type === risingType;
      const rightValueTxtColor = rises ? VALUE_COLORS.rises : VALUE_COLORS.stays;
      return { type, leftValue, rightValue: leftValue + (rises ? gain : 0), rightValueTxtColor };
    });
    const now = entryRow(info);
    const next = entryRow({ ...info, level: level + 1 });
    ui.randomAttrGroup.active = !!now;
    this.showEntry(now, ui.leftIcon, ui.leftSkill, ui.leftAttrName, ui.leftAttrValue);
    this.showEntry(next ?? now, ui.rightIcon, ui.rightSkill, ui.rightAttrName, ui.rightAttrValue);
    const isTop = !!selected && !this.hasNextLevel;
    ui.rightMaxStarImg.active = isTop;
    ui.rightMaxJumpBtn.node.active = isTop && GuildModule.Ins.isJoinGuild && MagicalModule.Ins.checkIsOpenTransform();
    this._updateNotMaxGroup();
    ui.upStarBtn.node.active = this.hasNextLevel;
    ui.upStarBtn.string = this._isUpStarClick ? i18n("升 星") : i18n("进 阶");
  }

  private showEntry(row: TreasureRow = {}, icon: GameSprite, skill: SkillItemComponent, name: GameLabel, value: GameLabel): void {
    const { skillId: code } = row;
    icon.source = code ? "" : iconOf(row);
    skill.node.active = !!code;
    skill.data = { code };
    name.string = nameOf(row);
    value.string = valueOf(row);
  }

  private _updateNotMaxGroup(): void {
    const { notMaxStarGroup, expBar, addImg, itemBg, itemIcon } = this.ui;
    const { need, _chooseNumMap: { size } } = this;
    notMaxStarGroup.active = this.hasNextLevel;
    expBar.init(size, need);
    const isShort = size < need;
    UIUtils.showPlus(addImg, isShort);
    itemBg.node.color = itemIcon.node.color = isShort ? CARD_COLORS.short : CARD_COLORS.enough;
  }

  /** Whether the next upgrade also raises the treasure's star. */
  private get _isUpStarClick(): boolean {
    return this.cells.filter(({ actived }) => !actived).length === 1;
  }

  private _onSelectItemClick(): void {
    if (this.isRaising) return;
    openScreen(MagicalUpStarItemSelectPanel, {
      chooseMap: this._chooseNumMap,
      magicalCode: this._curMagicalInfo.code ?? 0,
      needNum: this.need,
      excludeUuid: this.uuid,
      onMapUpdate: (chosen: ReadonlySet<string>) => {
        this._chooseNumMap = chosen;
        this._updateNotMaxGroup();
      },
    });
  }

  private _onUpStarBtnClick(): void {
    const { selected, isRaising, need } = this;
    if (!selected || isRaising) return;
    if ((selected.info.level ?? 0) !== (this._curMagicalInfo.starLevel ?? 0)) return PopMgr.Ins.show(i18n("该词条已经升星"));
    if (this._chooseNumMap.size < need) return this._onSelectItemClick();
    const { line_spine, item_spine } = this.ui;
    this.isRaising = true;
    const isHere = stillHere();
    this.undo(showOnce(line_spine, "ui_sx_01", () => {
      this.undo(showOnce(item_spine, "ui_sx_02", () => this.raise(selected.pos, isHere)));
    }));
  }

  private raise(pos: number, isHere: () => boolean): void {
    const previousStar = this._curMagicalInfo.starLevel ?? 0;
    const uuidInfo = countCopies(this._chooseNumMap);
    this._chooseNumMap = new Set();
    this._updateNotMaxGroup();
    this._blockRefresh = this._isUpStarClick;
    const refresh = (): void => {
      this._blockRefresh = false;
      if (this.root.activeInHierarchy) this.draw();
    };
    const onRaised = (): void => {
      const hasNewStar = (this._curMagicalInfo.starLevel ?? 0) > previousStar;
      PopMgr.Ins.show(hasNewStar ? i18n("升星成功") : i18n("进阶成功"));
      if (hasNewStar && this.root.activeInHierarchy && isHere()) openThen(MagicalUpStarEffectView, undefined, refresh);
      else refresh();
    };
    MagicalProxy.Ins.UpStarMagicalRequest({ uuid: this.uuid, pos, uuidInfo }, [onRaised]).whenEnded((outcome) => {
      this.isRaising = false;
      if (outcome !== Outcome.Reply) refresh();
    });
  }
}
