import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { type FormationCell, HeroFormationViewHeroItemComponent } from "../hero/items/HeroFormationViewHeroItemComponent";
import { CanyonModule } from "./CanyonModule";

/** A hero in a formation's list, grey after falling in the canyon. */
@RefClass
export class CanyonFormationHeroItemItem extends HeroFormationViewHeroItemComponent {
  override setData(cell: FormationCell): void {
    super.setData(cell);
    UIUtils.setGrey(this.node, CanyonModule.Ins.hasFallen(cell.hero.uuid));
  }
}
