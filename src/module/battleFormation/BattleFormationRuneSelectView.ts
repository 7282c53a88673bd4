import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { runeColourTabs } from "../rune/runeColourTabs";
import { RuneSelectView } from "../rune/RuneSelectView";

interface RuneSelectData {
  /** The type of runes that is shown first; each has a colour. */
  type: number;
  /** Uuids of the hero's runes in the team, one per copy. */
  worn: readonly string[];
}

/** Chooses a rune for one team. Other heroes' runes are offered too: they keep them in other teams. */
@RefClass
export class BattleFormationRuneSelectView extends bind(RuneSelectView, { colorTabs: TabBarComponent }) {
  static override readonly demo = { type: 1, worn: [] };

  override skinName = "rune/prefabs/battleFormationRuneSelectView";
  private worn: readonly string[] = [];

  override updateView({ type, worn }: RuneSelectData): void {
    this.worn = worn;
    const { colorTabs } = this.ui;
    const [_all, ...colours] = runeColourTabs();
    colorTabs.data = colours;
    colorTabs.setIndex(type, false);
    colorTabs.onItemSelectCallback = (index) => {
      this._curIndex = index;
      this.updateRuneList();
    };
    super.updateView({ type });
  }

  protected override isFree({ uuid, num = 0 }: Rune): boolean {
    const wornCopies = this.worn.filter((wornUuid) => wornUuid === uuid).length;
    return wornCopies < num;
  }
}
