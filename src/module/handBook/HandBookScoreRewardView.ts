import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import type { HeroStarHandbookLO } from "@/config/hero";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HandBookModule } from "./HandBookModule";

interface Tier {
  row: HeroStarHandbookLO;
  score: number;
}

@RefClass
export class HandBookScoreRewardViewItem extends bind(BaseComponent<Tier>, {
  progress: commonProgressBar,
  rewards: ListView,
  taken: GameLabel,
}) {
  override setData({ row, score }: Tier): void {
    const { progress, rewards, taken } = this.ui;
    progress.init(Math.min(score, row.score), row.score);
    rewards.dataProvider = [...row.rewards.entites];
    taken.node.active = score >= row.score;
    taken.string = HandBookModule.Ins.isClaimed(row) ? i18n("已获得奖励") : i18n("点宝箱领取");
  }
}

/** All rewards for the score. */
@RefClass
export class HandBookScoreRewardView extends bind(BasePanel, { lb_score: GameLabel, list: ListView, btn_sure: GameButton }) {
  override skinName = "handBook/prefabs/handBookScoreRewardView";

  override addEvents(): void {
    this.onPress(this.ui.btn_sure, this.close);
  }

  override updateView(): void {
    const { score, tiers } = HandBookModule.Ins;
    this.ui.lb_score.string = i18n`积分：${score}`;
    const claimed = tiers.filter((row) => HandBookModule.Ins.isClaimed(row));
    const unclaimed = tiers.filter((row) => !claimed.includes(row));
    this.ui.list.dataProvider = [...unclaimed, ...claimed].map((row): Tier => ({ row, score }));
  }
}
