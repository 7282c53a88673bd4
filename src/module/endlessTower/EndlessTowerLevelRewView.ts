import type { Triple } from "@/config/table";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { PassedRewardsView } from "../common/PassedRewardsView";
import { EndlessTowerEventType, EndlessTowerModule } from "./EndlessTowerModule";

/** The rewards for floors that have been reached. */
@RefClass
export class EndlessTowerLevelRewView extends PassedRewardsView {
  override addEvents(): void {
    this.listen(EndlessTowerModule.Ins, EndlessTowerEventType.updateAchievement, this.updateView);
  }

  protected get rewards(): Iterable<readonly [id: number, rewards: readonly Triple[]]> {
    return EndlessTowerModule.Ins.getAllAchievement();
  }

  protected get lastPassed(): number {
    return EndlessTowerModule.Ins.level;
  }

  protected isClaimed(floor: number): boolean {
    return EndlessTowerModule.Ins.isAchievementClaimed(floor);
  }

  protected titleOf(floor: number): string {
    return i18n`通关${floor}层`;
  }

  protected claim(id: number): void {
    EndlessTowerProxy.Ins.EndlessTowerAchievementRequest({ id });
  }
}
