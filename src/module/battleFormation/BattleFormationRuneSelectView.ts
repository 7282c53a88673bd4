import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { RuneSelectView } from "../rune/RuneSelectView";

interface Open {
  type: number;
  /** What the hero wears in the team, by copy. */
  worn: readonly string[];
}

/** The runes for a position in one team: those of other heroes too, who keep them elsewhere. */
@RefClass
export class BattleFormationRuneSelectView extends RuneSelectView {
  static override readonly demo = { type: 1, worn: [] };

  private worn: readonly string[] = [];

  override updateView({ type, worn }: Open): void {
    this.worn = worn;
    super.updateView({ type });
  }

  protected override isFree({ uuid, num = 0 }: Rune): boolean {
    return this.worn.filter((one) => one === uuid).length < num;
  }
}
