import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RuneLO } from "@/config/equip";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { ATTR_CHOICE_LEVEL } from "@/rules/activity/replacement";
import { openScreen } from "../../common/openScreen";
import { RuneModule } from "../../rune/RuneModule";
import { runeColourTabs } from "../../rune/runeColourTabs";
import { type RuneRow, RuneSelectView } from "../../rune/RuneSelectView";
import { ActView338AttrSelectPanel } from "./ActView338AttrSelectPanel";
import { RuneChoice, type RuneChoiceFields } from "./RuneChoice";

/** Whether to choose the rune to give, or the one to get. */
export enum RuneSelect_Type { Put_On, Select }

/** Lists the runes that can be exchanged, or the kinds to get for one. */
@RefClass
export class ActView338RuneSelect extends bind(RuneSelectView, { colorTabs: TabBarComponent }) {
  static override readonly demo = { type: 0, runeSelectType: RuneSelect_Type.Put_On };

  override skinName = "activity/prefabs/views/338/ActView338RuneSelect";
  private isTarget = false;

  override updateView({ runeSelectType }: { type: number; runeSelectType: RuneSelect_Type }): void {
    this.isTarget = runeSelectType === RuneSelect_Type.Select;
    super.updateView({ type: 0 });
  }

  override initScreeningNode(): void {
    const { colorTabs } = this.ui;
    colorTabs.data = runeColourTabs();
    colorTabs.onItemSelectCallback = (index) => {
      this._curIndex = index;
      this.updateRuneList();
    };
    colorTabs.setIndex(0);
  }

  /** The first tab shows all colours. */
  override filterTypeFunc({ type }: RuneLO): boolean {
    return !this._curIndex || type === this._curIndex;
  }

  protected override get runeRows(): RuneRow[] {
    const rows = this.isTarget ? this.targets : this.origins;
    return rows.filter(({ rune }) => this.filterTypeFunc(RuneLO.get(rune.code!)!));
  }

  private get origins(): RuneRow[] {
    const freeRunes = [...RuneModule.Ins.runeList].filter((rune) => this.isFree(rune) && RuneLO.get(rune.code ?? 0));
    const levelOf = ({ code = 0 }: Rune): number => RuneLO.get(code)!.level;
    freeRunes.sort((a, b) => levelOf(b) - levelOf(a) || a.code! - b.code!);
    return freeRunes.map((rune) => ({
      rune, count: i18n`拥有：${rune.num}`, choose: () => this.applyChoice({ actOriginRuneUuid: rune.uuid! }),
    }));
  }

  private get targets(): RuneRow[] {
    const { code: originCode = 0 } = RuneModule.Ins.getRuneByUuid(RuneChoice.Ins.actOriginRuneUuid) ?? {};
    const origin = RuneLO.get(originCode);
    if (!origin) return [];
    const hasChosenAttr = origin.level >= ATTR_CHOICE_LEVEL;
    const targets = RuneLO.rows.filter(({ code, level }) => level === origin.level && code !== originCode);
    return targets.map(({ code }) => ({
      rune: { code }, count: "", isRecipe: hasChosenAttr,
      choose: () => {
        if (hasChosenAttr) openScreen(ActView338AttrSelectPanel, { runeCode: code });
        else this.applyChoice({ actTargetRuneCode: code });
      },
    }));
  }

  private applyChoice(choice: RuneChoiceFields): void {
    RuneChoice.Ins.change(choice);
    this.close();
  }
}
