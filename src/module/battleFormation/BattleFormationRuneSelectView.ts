import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { bind } from "@/extension/view/ResBase";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { runeColourTabs } from "../rune/runeColourTabs";
import { type RuneRow, RuneSelectView } from "../rune/RuneSelectView";
import { isAllWorn } from "./teamGear";

interface RuneSelectData {
  teamId: number;
  /** The type of runes that is shown first; each has a colour. */
  type: number;
  /** Uuids of the hero's runes in the team, one per copy. */
  worn: readonly string[];
}

/** Chooses a rune for one team. Other heroes' runes are offered too: they keep them in other teams. */
@RefClass
export class BattleFormationRuneSelectView extends bind(RuneSelectView, { colorTabs: TabBarComponent }) {
  static override readonly demo = { teamId: 1, type: 1, worn: [] };

  override skinName = "rune/prefabs/battleFormationRuneSelectView";
  private teamId = 0;
  private worn: readonly string[] = [];

  override updateView({ teamId, type, worn }: RuneSelectData): void {
    this.teamId = teamId;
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

  protected override get runeRows(): RuneRow[] {
    return ranked(super.runeRows, ({ rune }) => [Number(isAllWorn(this.teamId, rune))]);
  }
}
