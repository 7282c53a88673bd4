import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { bossOf } from "./bossOf";

/** Seconds that the bar takes to empty for the next target, and to fill. */
const PRO_BAR_ROLLBACK_DT = 0.2;
const PRO_BAR_DO_DT = 0.4;

export interface TrialBossChallSuccViewVo {
  module: Feature;
  /** Damage dealt to the boss. */
  hurt: number;
}

/** The result of a battle. The bar fills once for every target reached. */
@RefClass
export class TrialBossChallSuccView extends bind(BasePanel, {
  hurt_lb: GameLabel,
  target_lb: GameLabel,
  best_lb: GameLabel,
  pro_bar: ProgressBar,
  sure_btn: CommonButtonComponent,
}) {
  static override readonly demo: TrialBossChallSuccViewVo = { module: Feature.TrialBoss, hurt: 70_000 };
  override skinName = "trial_boss/prefabs/view/trial_boss_chall_succ_view";

  override addEvents(): void {
    this.onPress(this.ui.sure_btn, () => this.close());
    this.undo(() => stopTweens(this.ui.pro_bar));
  }

  override initRunData({ module, hurt }: TrialBossChallSuccViewVo): void {
    const { hurt_lb, target_lb, best_lb, pro_bar } = this.ui;
    const { targets, info } = bossOf(module);
    const showReached = (count: number): void => {
      target_lb.string = i18n`已达成目标：${count}/${targets.length}`;
    };
    const { formatNumStyle1 } = NumberFormatUtils;
    hurt_lb.string = formatNumStyle1(hurt);
    best_lb.string = i18n`最高伤害：${formatNumStyle1(info?.maxHurt ?? 0)}`;
    const reachedCount = targets.filter(({ target }) => target <= hurt).length;
    const lastTarget = targets[reachedCount - 1]?.target ?? 0;
    const nextTarget = targets[reachedCount]?.target;
    showReached(0);
    pro_bar.progress = 0;
    const animation = tween(pro_bar);
    for (let count = 1; count <= reachedCount; count++) {
      animation.to(PRO_BAR_DO_DT, { progress: 1 }).call(() => showReached(count));
      if (count < targets.length) animation.to(PRO_BAR_ROLLBACK_DT, { progress: 0 });
    }
    if (nextTarget) animation.to(PRO_BAR_DO_DT, { progress: (hurt - lastTarget) / (nextTarget - lastTarget) });
    animation.start();
  }
}
