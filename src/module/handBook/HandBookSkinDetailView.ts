import { HeroDermaLO } from "@/config/hero";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroModule } from "../hero/HeroModule";
import { HeroSkinPanel } from "../hero_derma/HeroSkinPanel";

/** The skins of a hero, whether or not the player has it. */
@RefClass
export class HandBookSkinDetailView extends HeroSkinPanel {
  static override readonly demo = () => ({ skinCode: 1101 });

  protected override readonly onlyShows = true;
  private subType = 0;

  override updateView({ skinCode = 0 }: { heroUuid?: string; skinCode?: number } = {}): void {
    this.subType = HeroDermaLO.get(skinCode)?.subType ?? 0;
    this.chosen = skinCode;
    this.draw();
  }

  protected override get hero(): Hero {
    return HeroModule.Ins.getHeroBySubType(this.subType) ?? { code: HeroModule.Ins.getSomeHeroBySubType(this.subType)?.code };
  }
}
