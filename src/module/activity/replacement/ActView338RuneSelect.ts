import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RuneLO } from "@/config/equip";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { CHOSEN_FROM } from "@/rules/activity/replacement";
import { openScreen } from "../../common/openScreen";
import { RuneModule } from "../../rune/RuneModule";
import { runeColourTabs } from "../../rune/runeColourTabs";
import { type RuneRow, RuneSelectView } from "../../rune/RuneSelectView";
import { ActView338AttrSelectPanel } from "./ActView338AttrSelectPanel";
import { RuneChoice } from "./RuneChoice";

export enum RuneSelect_Item_Type { Rune, Drawing }
/** Whether to choose the rune to give, or the one to get. */
export enum RuneSelect_Type { Put_On, Select }

interface Open {
  itemType: RuneSelect_Item_Type;
  runeSelectType: RuneSelect_Type;
}

/** Lists the runes that can be exchanged, or the kinds to get for one. */
@RefClass
export class ActView338RuneSelect extends bind(RuneSelectView, { colorTabs: TabBarComponent }) {
  static override readonly demo = { type: 0, itemType: RuneSelect_Item_Type.Rune, runeSelectType: RuneSelect_Type.Put_On };

  override skinName = "activity/prefabs/views/338/ActView338RuneSelect";
  private isTarget = false;

  override updateView({ runeSelectType }: Pick<Open, "runeSelectType"> & { type: number }): void {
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

  protected override updateRuneList(): void {
    const rows = this.isTarget ? this.targets : this.origins;
    this.ui.runeList.dataProvider = rows.filter(({ rune }) => this.filterTypeFunc(RuneLO.get(rune.code!)!));
  }

  private get origins(): RuneRow[] {
    const free = [...RuneModule.Ins.runeList].filter((rune) => this.isFree(rune) && RuneLO.get(rune.code ?? 0));
    const level = ({ code = 0 }: Rune): number => RuneLO.get(code)!.level;
    return free.sort((a, b) => level(b) - level(a) || a.code! - b.code!).map((rune) => ({
      rune, count: i18n`拥有：${rune.num}`, choose: () => this.take({ actOriginRuneUuid: rune.uuid! }),
    }));
  }

  private get targets(): RuneRow[] {
    const { code: own = 0 } = RuneModule.Ins.getRuneByUuid(RuneChoice.Ins.actOriginRuneUuid) ?? {};
    const level = RuneLO.get(own)?.level;
    return RuneLO.rows.filter((row) => row.level === level && row.code !== own).map(({ code }) => ({
      rune: { code }, count: "", isRecipe: level! >= CHOSEN_FROM,
      choose: () => {
        if (level! >= CHOSEN_FROM) openScreen(ActView338AttrSelectPanel, { runeCode: code });
        else this.take({ actTargetRuneCode: code });
      },
    }));
  }

  private take(choice: Parameters<RuneChoice["take"]>[0]): void {
    RuneChoice.Ins.take(choice);
    this.close();
  }
}
