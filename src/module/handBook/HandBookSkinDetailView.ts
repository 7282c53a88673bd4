import { HeroDermaLO } from "@/config/hero";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { shownOnly, type SummonerSkinState as State } from "../common/SummonerSkinState";
import { HeroModule } from "../hero/HeroModule";
import { HeroSkinPanel } from "../hero_derma/HeroSkinPanel";
import type { Look } from "../hero_derma/SkinPanel";

/** The skins of a hero, whether or not the player has it. */
@RefClass
export class HandBookSkinDetailView extends HeroSkinPanel {
  static override readonly demo = () => ({ skinCode: 1101 });

  private subType = 0;

  override updateView({ skinCode = 0 }: { heroUuid?: string; skinCode?: number } = {}): void {
    this.subType = HeroDermaLO.get(skinCode)?.subType ?? 0;
    const { looks } = this;
    this.showEntries(looks, looks.filter(({ avatar }) => avatar.code === skinCode));
  }

  protected override get hero(): Hero {
    return HeroModule.Ins.getHeroBySubType(this.subType) ?? { code: HeroModule.Ins.getSomeHeroBySubType(this.subType)?.code };
  }

  /** Skins can't be bought or worn here. */
  protected override stateOf(look: Look): State {
    return shownOnly(super.stateOf(look));
  }

  protected override showChosen(look: Look, state: State): void {
    super.showChosen(look, state);
    this.ui.operateBtn.node.active = false;
  }
}
