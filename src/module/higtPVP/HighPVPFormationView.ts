import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FormationHost } from "../hero/FormationHost";
import type { FormationCell } from "../hero/items/HeroFormationViewHeroItemComponent";
import { EliminationArenaModule } from "./EliminationArenaModule";
import { HighPVPFormationSelecter } from "./HighPVPFormationSelecter";

/** The team that fights in the tournament. */
@RefClass
export class HighPVPFormationView extends bind(FormationHost, { fightNum: GameLabel }) {
  override skinName = "highPVP/prefab/highPVPFormationView";
  override isOpaque = true;
  protected declare selecter: HighPVPFormationSelecter;

  override addEvents(): void {
    super.addEvents();
    this.every(1, () => {
      if (!EliminationArenaModule.Ins.isLocked) return;
      PopMgr.Ins.show(i18n("已锁阵"));
      this.close();
    });
  }

  override updateView(): void {
    this.showTeam(new HighPVPFormationSelecter());
  }

  protected override updateHeroList(): void {
    super.updateHeroList();
    this.ui.fightNum.string = this.selecter.getFightCap();
  }

  /** Heroes aren't taken off in the list, only on the board. */
  protected override onSelect(cell: FormationCell): void {
    if (this.selecter.getTeamId(cell.hero.uuid)) PopMgr.Ins.show(i18n("已上阵"));
    else super.onSelect(cell);
  }
}
