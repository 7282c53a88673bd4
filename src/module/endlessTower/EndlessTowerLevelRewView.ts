import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { REWARD_STATUS } from "@/rules/rewardStatus";
import type { RewardRow } from "../activity/Act363GrowViewItem";
import { EndlessTowerEventType, EndlessTowerModule } from "./EndlessTowerModule";

/** The rewards for floors that have been reached. */
@RefClass
export class EndlessTowerLevelRewView extends bind(BasePanel, { list: ScrollerListComponent }) {
  override skinName = "endlessTower/prefab/endlessTowerLevelRewView";

  override addEvents(): void {
    this.listen(EndlessTowerModule.Ins, EndlessTowerEventType.updateAchievement, this.updateView);
  }

  override updateView(): void {
    const rows = Array.from(EndlessTowerModule.Ins.getAllAchievement(), ([id, rewards]): RewardRow => ({
      id, rewards, state: this.stateOf(id), titleTxt: i18n`通关${id}层`, limitTxt: "", onClick: (floor) => this.claim(floor),
    }));
    this.ui.list.replaceAll(rows.sort((a, b) => a.state - b.state || a.id - b.id));
  }

  private stateOf(floor: number): REWARD_STATUS {
    const tower = EndlessTowerModule.Ins;
    if (floor > tower.level) return REWARD_STATUS.UNAVAILABLE;
    return tower.isAchievementTaken(floor) ? REWARD_STATUS.RECEIVED : REWARD_STATUS.AVAILABLE;
  }

  private claim(id: number): void {
    const state = this.stateOf(id);
    if (state === REWARD_STATUS.AVAILABLE) EndlessTowerProxy.Ins.EndlessTowerAchievementRequest({ id });
    else PopMgr.Ins.show(i18n(state === REWARD_STATUS.RECEIVED ? "已领取" : "未通过该关卡"));
  }
}
