import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import type { Triple } from "@/config/table";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { REWARD_STATUS } from "@/rules/rewardStatus";
import type { RewardRow } from "../activity/Act363GrowViewItem";

/** The rewards for passing floors or sections, those to be claimed first. */
export abstract class PassedRewardsView extends bind(BasePanel, { list: ScrollerListComponent }) {
  override skinName = "endlessTower/prefab/endlessTowerLevelRewView";

  protected abstract get rewards(): Iterable<readonly [id: number, rewards: readonly Triple[]]>;
  /** Id of the last one passed. */
  protected abstract get lastPassed(): number;
  protected abstract isClaimed(id: number): boolean;
  protected abstract titleOf(id: number): string;
  protected abstract claim(id: number): void;

  override updateView(): void {
    const rows = Array.from(this.rewards, ([id, rewards]): RewardRow => ({
      id, rewards: [...rewards], state: this.stateOf(id), titleTxt: this.titleOf(id), limitTxt: "", onClick: () => this.onClaim(id),
    }));
    this.ui.list.replaceAll(rows.sort((a, b) => a.state - b.state || a.id - b.id));
  }

  private stateOf(id: number): REWARD_STATUS {
    if (id > this.lastPassed) return REWARD_STATUS.UNAVAILABLE;
    return this.isClaimed(id) ? REWARD_STATUS.RECEIVED : REWARD_STATUS.AVAILABLE;
  }

  private onClaim(id: number): void {
    const state = this.stateOf(id);
    if (state === REWARD_STATUS.AVAILABLE) this.claim(id);
    else PopMgr.Ins.show(i18n(state === REWARD_STATUS.RECEIVED ? "已领取" : "未通过该关卡"));
  }
}
