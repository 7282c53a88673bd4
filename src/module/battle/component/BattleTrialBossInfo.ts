import type { commonProgressBar } from "@/component/ui/commonProgressBar";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import type { Node } from "@/engine/Node";
import type { List } from "@/extension/basecore/List";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import type { BattleTeamData } from "../vos/BattleTeamData";
import { BattleBaseWidget } from "./BattleBaseWidget";

export interface TrialBossData {
  maxHp: number;
  curHp: number;
  maxAnger: number;
  curAnger: number;
}

/** Life and rage of the trial boss. */
@RefClass
export class BattleTrialBossInfo extends BattleBaseWidget {
  trial_boss_pro_bar: commonProgressBar | null = null;
  trial_boss_blood_lb: GameLabel | null = null;
  trial_boss_anger_pro_bar: commonProgressBar | null = null;
  trial_boss_box: Node | null = null;
  private shown: TrialBossData | undefined;

  override onEnter(): void {
    this.draw();
  }

  override setData(data: TrialBossData): void {
    this.shown = data;
    this.draw();
  }

  override onTeamInfoChanged(teams: List<BattleTeamData>): void {
    const boss = teams.get(1);
    if (boss) this.setData({ maxHp: boss.sumMaxHp, curHp: boss.sumHp, maxAnger: boss.sumMaxAnger, curAnger: boss.sumAnger });
  }

  override onEntitiesDataChanged(): void {
    this.draw();
  }

  private draw(): void {
    const { shown, trial_boss_pro_bar, trial_boss_anger_pro_bar, trial_boss_blood_lb } = this;
    if (!shown || !this.isEnable) return;
    trial_boss_pro_bar?.init(shown.curHp, shown.maxHp);
    trial_boss_anger_pro_bar?.init(shown.curAnger, shown.maxAnger);
    if (trial_boss_blood_lb) trial_boss_blood_lb.string = NumberFormatUtils.formatNumStyle1(shown.curHp) + i18n(" 血量");
  }
}
