import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { RuneSelectView } from "../rune/RuneSelectView";

interface RuneSelectData {
  type: number;
  /** Uuids of the hero's runes in the team, one per copy. */
  worn: readonly string[];
}

/** Chooses a rune for one team. Other heroes' runes are offered too: they keep them in other teams. */
@RefClass
export class BattleFormationRuneSelectView extends RuneSelectView {
  static override readonly demo = { type: 1, worn: [] };

  private worn: readonly string[] = [];

  override updateView({ type, worn }: RuneSelectData): void {
    this.worn = worn;
    super.updateView({ type });
  }

  protected override isFree({ uuid, num = 0 }: Rune): boolean {
    const wornCopies = this.worn.filter((wornUuid) => wornUuid === uuid).length;
    return wornCopies < num;
  }
}
