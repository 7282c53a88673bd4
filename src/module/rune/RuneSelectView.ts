import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { RuneLO } from "@/config/equip";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { attrRows } from "../common/attributes";
import { openScreen } from "../common/openScreen";
import { baseAttrs, chosenAttrs } from "./runeAttrs";
import { HeroRuneDataLoader } from "./RuneEntity";
import { RuneLevelFilter } from "./RuneLevelFilter";
import { RuneModule, RuneModuleEventType } from "./RuneModule";

export interface RuneRow {
  rune: Rune;
  /** How many there are, or can be made. */
  count: string;
  /** Grey if it can't be made; undefined keeps the background. */
  isUnavailable?: boolean;
  /** Shows a button for the attributes to choose from. */
  isRecipe?: boolean;
  choose(): void;
}

/** A rune to choose. */
@RefClass
export class RuneShowItemComp extends bind(BaseComponent<RuneRow>, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_haveNum: GameLabel,
  attrList: ListView,
  btn_Node: CommonButtonComponent,
  customAttrDetailBtn: GameButton,
}) {
  override onEnable(): void {
    const { btn_Node, customAttrDetailBtn } = this.ui;
    this.onPress(btn_Node, () => this.data.choose());
    this.onPress(customAttrDetailBtn, () => {
      const { code } = this.data.rune;
      openScreen("RuneCombineCustomAttrPreviewView", { code: code!, posInfo: customAttrDetailBtn.node.worldRect }, UILayerType.Tooltip);
    });
  }

  override setData(row: RuneRow | undefined): void {
    if (!row) return;
    super.setData(row);
    const { item, lb_name, lb_haveNum, attrList, btn_Node, customAttrDetailBtn } = this.ui;
    const loader = HeroRuneDataLoader.of(row.rune);
    item.isShowNumLabel = false;
    item.data = loader;
    UIUtils.showName(lb_name, loader);
    lb_haveNum.string = row.count;
    customAttrDetailBtn.node.active = !!row.isRecipe;
    if (row.isUnavailable !== undefined) {
      const frame = row.isUnavailable ? "common_img_liebiao2" : "common_img_liebiaoliang";
      this.getComponent(GameSprite)!.source = ResPathUtils.getCommonTexturePath(`common_frame/${frame}`);
    }
    btn_Node.color = row.isUnavailable ? BTN_COLOR.SMALL_GREY : BTN_COLOR.SMALL_YELLOW;
    attrList.dataProvider = [...attrRows(baseAttrs(row.rune)), ...attrRows(chosenAttrs(row.rune), { showAttrIcon: true })];
  }
}

/** The runes that fit a position, by level. */
@RefClass
export class RuneSelectView extends bind(BasePanel, { levels: RuneLevelFilter, runeList: ScrollerListComponent }) {
  static override readonly demo = { type: 1 };

  override skinName = "rune/prefabs/runeSelectView";
  protected _curIndex = 0;
  protected _curLevelIndex = 0;

  override addEvents(): void {
    const { RuneListUpdate, RunePutAndDown, RunePutDownEvent } = RuneModuleEventType;
    this.listen(RuneModule.Ins, [RuneListUpdate, RunePutAndDown, RunePutDownEvent], () => this.ui.runeList.replaceAll(this.runeRows));
    this.listen(RuneModule.Ins, RuneModuleEventType.CloseView, () => this.close());
  }

  override updateView({ type }: { type: number }): void {
    this._curIndex = type;
    this.initScreeningNode();
  }

  /** A tab for each level, and one for all. */
  initScreeningNode(): void {
    const levels = RuneModule.Ins.runeColorArray;
    this.ui.levels.data = { texts: [...levels.map(String), "All"], index: levels.length, choose: (index) => this.updateTapLevel(index) };
    this.updateTapLevel(levels.length);
  }

  filterTypeFunc(row: RuneLO): boolean {
    return row.type === this._curIndex;
  }

  protected isFree({ heroUuid }: Rune): boolean {
    return !heroUuid;
  }

  updateTapLevel(index: number): void {
    this._curLevelIndex = index;
    this.updateRuneList();
  }

  /** Shows the runes that fit a new choice, from the start. */
  protected updateRuneList(): void {
    this.ui.runeList.dataProvider = this.runeRows;
  }

  protected get runeRows(): RuneRow[] {
    const level = RuneModule.Ins.runeColorArray[this._curLevelIndex];
    const rows: (RuneRow & { level: number })[] = [];
    for (const rune of RuneModule.Ins.runeList) {
      const config = RuneLO.get(rune.code ?? 0);
      if (!config || !this.isFree(rune) || !this.filterTypeFunc(config)) continue;
      if (level && config.level !== level) continue;
      rows.push({ rune, level: config.level, count: i18n`拥有：${rune.num}`, choose: () => this.choose(rune) });
    }
    return rows.sort((a, b) => b.level - a.level || a.rune.code! - b.rune.code!);
  }

  protected choose({ uuid }: Rune): void {
    RuneModule.Ins.dispatchEvent(RuneModuleEventType.chooseRuneEvent, uuid);
    this.close();
  }
}
