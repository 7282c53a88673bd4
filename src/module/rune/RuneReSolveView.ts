import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { TabData } from "@/component/ui/TabBarItemComponent";
import { RuneLO } from "@/config/equip";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type {
  DecomposePreview_Decompose_C2S as PreviewRequest, DecomposePreviewR_Decompose_S2C as Preview,
} from "@/proxy/proto/DecomposeProto";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { isReplyAbout } from "@/proxy/proxy";
import { DecomposeProxy } from "@/proxy/proxy/DecomposeProxy";
import { countOf } from "../common/stacks";
import { DecomposeModule, DecomposeModuleEventType } from "../decompose/DecomposeModule";
import { HeroRuneDataLoader } from "./RuneEntity";
import { RuneModule } from "./RuneModule";

type Part = Pick<Rune, "uuid" | "num">;

/** Decomposes runes, and shows beforehand what they give. */
abstract class ReSolvePanel extends bind(BasePanel, { list: ListView, btn_sure: CommonButtonComponent }) {
  protected abstract readonly chosen: Part[];
  /** The request has been sent: the same runes can't be decomposed again. */
  private isDecomposing = false;
  /** The runes whose returns are listed. */
  private previewed: { type: number; list: Part[] } | undefined;

  override addEvents(): void {
    const { DecomposeRResponse, DecomposePreviewResponse } = DecomposeModuleEventType;
    this.listen(DecomposeModule.Ins, DecomposePreviewResponse, (_event, [reply]) => {
      if (isReplyAbout<PreviewRequest>({ info: this.previewed })) this.ui.list.dataProvider = [...((reply as Preview).rewards ?? [])];
    });
    this.listen(DecomposeModule.Ins, DecomposeRResponse, this.updateRuneList);
    this.onPress(this.ui.btn_sure, () => {
      if (!this.chosen.length) return;
      const previousCount = countOf(RuneModule.Ins.runeList);
      const isDone = (): boolean => countOf(RuneModule.Ins.runeList) < previousCount;
      this.isDecomposing = true;
      const request = DecomposeProxy.Ins.DecomposeRequest({ info: this.info }).whenEnded(() => {
        this.isDecomposing = false;
      });
      this.whenDone(request, isDone, () => this.close());
    });
  }

  /** Updates the choice after a change. */
  protected abstract updateRuneList(): void;

  protected getPreInfo(): void {
    if (this.isDecomposing) return;
    const { info } = this;
    this.previewed = info;
    if (info.list.length) DecomposeProxy.Ins.DecomposePreviewRequest({ info });
    else this.ui.list.dataProvider = [];
  }

  private get info(): { type: number; list: Part[] } {
    return { type: Entity.EEntityTypeRune, list: this.chosen.map(({ uuid, num }) => ({ uuid, num })) };
  }
}

/** Decomposes runes of one stack. */
@RefClass
export class RuneReSolveView extends bind(ReSolvePanel, { item: BaseItem, lb_name: GameLabel, count: MultOptGroup }) {
  static override readonly demo = () => ({ rune: [...RuneModule.Ins.runeList].find(({ heroUuid }) => !heroUuid) });

  override skinName = "rune/prefabs/runeReSolveView";
  private rune: Rune = {};

  protected get chosen(): Part[] {
    return [{ uuid: this.rune.uuid, num: this.ui.count.num }];
  }

  override addEvents(): void {
    super.addEvents();
    this.listen(this.ui.count, MultOptGroupTypes.NumberChanged, this.getPreInfo);
  }

  override updateView({ rune }: { rune: Rune }): void {
    this.rune = rune;
    const { item, lb_name, count } = this.ui;
    const loader = HeroRuneDataLoader.of(rune);
    item.data = loader;
    lb_name.string = loader.name;
    count.max = rune.num!;
    count.num = 1;
    this.getPreInfo();
  }

  protected updateRuneList(): void {
    const rune = RuneModule.Ins.getRuneByUuid(this.rune.uuid);
    if (!rune) this.close();
    else if (rune.num !== this.ui.count.max) this.updateView({ rune });
  }
}

/** Highest level that can be decomposed in bulk. */
const LAST_LEVEL = 3;
/** Pictures of the rune types, by type. */
const COLOURS = ["", "hong", "lv", "lan"];

/** A tab for all runes, and one for each type. */
const runeTypeTabs = (): TabData[] => [
  { index: 0, text: "All" },
  ...RuneModule.Ins.getAllRuneType().map((type) => ({ index: type, text: "", icon: `rune/new_ui/fuwen_img_${COLOURS[type]}` })),
];

/** All runes of a colour and level. */
@RefClass
export class RuneAllReSolveView extends bind(ReSolvePanel, {
  colorTabs: TabBarComponent,
  levelTabs: TabBarComponent,
  lb_count: GameLabel,
}) {
  override skinName = "rune/prefabs/runeAllReSolveView";
  private _curColorIndex = 0;
  private _curLevelIndex = 0;

  protected get chosen(): Part[] {
    return [...RuneModule.Ins.runeList].filter(({ code = 0, heroUuid }) => {
      const row = RuneLO.get(code);
      return !heroUuid && !!row && this.filterLevelFunc(row.level) && this.filterColorFunc(row);
    });
  }

  override updateView(): void {
    const { colorTabs, levelTabs } = this.ui;
    this._curColorIndex = this._curLevelIndex = 0;
    colorTabs.data = runeTypeTabs();
    levelTabs.data = [0, 1, 2, LAST_LEVEL].map((index) => ({ index, text: index ? `${index}` : "All" }));
    for (const tabs of [colorTabs, levelTabs]) tabs.setIndex(0, false);
    colorTabs.onItemSelectCallback = (index) => this.filter(index, this._curLevelIndex);
    levelTabs.onItemSelectCallback = (index) => this.filter(this._curColorIndex, index);
    this.updateRuneList();
  }

  /** The first tab has all levels. */
  filterLevelFunc(level: number): boolean {
    return level <= LAST_LEVEL && (!this._curLevelIndex || level === this._curLevelIndex);
  }

  filterColorFunc({ type }: RuneLO): boolean {
    return !this._curColorIndex || type === this._curColorIndex;
  }

  private filter(color: number, level: number): void {
    if (color === this._curColorIndex && level === this._curLevelIndex) return;
    this._curColorIndex = color;
    this._curLevelIndex = level;
    this.updateRuneList();
  }

  protected updateRuneList(): void {
    const { lb_count, btn_sure } = this.ui;
    const count = countOf(this.chosen);
    lb_count.string = i18n`已选择${count}枚符文`;
    btn_sure.enabled = count > 0;
    btn_sure.color = count ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    this.getPreInfo();
  }
}
