import type { Triple } from "@/config/table";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { HangUpCompetitionProxy } from "@/proxy/proxy/HangUpCompetitionProxy";
import { PassedRewardsView } from "../common/PassedRewardsView";
import { TournamentModule, TournamentModuleEventType } from "./TournamentModule";

/** The rewards for sections that have been passed in this week's race. */
@RefClass
export class TournameLevelRewardView extends PassedRewardsView {
  override addEvents(): void {
    this.listen(TournamentModule.Ins, TournamentModuleEventType.ChallengeInfoUpdate, this.updateView);
  }

  protected get rewards(): Iterable<readonly [id: number, rewards: readonly Triple[]]> {
    return Object.entries(TournamentModule.Ins.level_rewardObj).map(([id, rewards]) => [Number(id), rewards] as const);
  }

  protected get lastPassed(): number {
    return TournamentModule.Ins.challengeInfo?.record ?? 0;
  }

  protected isClaimed(section: number): boolean {
    return !!TournamentModule.Ins.challengeInfo?.targeted?.contains(section);
  }

  protected titleOf(section: number): string {
    return i18n`关卡数通过${section}`;
  }

  protected claim(id: number): void {
    HangUpCompetitionProxy.Ins.GetAchievementRewardsRequest({ id });
  }
}
