import { GameLabel } from "@/extension/game/GameLabel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { CanyonHeroProxy } from "@/proxy/proxy/CanyonHeroProxy";
import { FormationHost } from "../hero/FormationHost";
import { CopiesSelecter } from "../hero/formationSelecter/CopiesSelecter";
import { CanyonEventType, CanyonModule } from "./CanyonModule";
import { demoRun } from "./demoRun";

/** The line-up of the run under way. */
@RefClass
export class CanyonFormationView extends bind(FormationHost, { formatTipsTxt: GameLabel }) {
  static override readonly demo = demoRun;
  override skinName = "canyon/prefabs/view/canyon_formation_view";
  override isOpaque = true;

  override addEvents(): void {
    super.addEvents();
    this.listen(CanyonModule.Ins, CanyonEventType.HeroListUpdate, this.onTeamUpdate);
  }

  override updateView(): void {
    this.ui.formatTipsTxt.string = i18n("长按狗将可查看详情，阵亡的狗将不能上阵");
    const canyon = CanyonModule.Ins;
    this.showTeam(new CopiesSelecter((uuid) => canyon.getHeroByUuid(uuid), () => canyon.heroList, CanyonHeroProxy.Ins, canyon.sentTeam));
  }
}
