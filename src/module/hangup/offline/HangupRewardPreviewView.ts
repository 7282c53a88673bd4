import { ListView } from "@/component/ui/list/ListView";
import { HangUpLO } from "@/config/hangup";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "../../common/entites/BaseEntityDataLoader";
import { RewardList } from "../../common/entites/RewardList";
import { HangUpModule } from "../HangUpModule";

interface Goal {
  section: number;
  rewards: IEntityData[];
}

/** Number of goals on display. */
const MAX_GOALS = 4;

/** Row with the reward for reaching a section. */
@RefClass
export class HangupRewardPreviewItem extends bind(BaseComponent<Goal>, { lb_section: GameLabel, lb_left: GameLabel, rewards: ListView }) {
  override setData(goal: Goal): void {
    super.setData(goal);
    const { lb_section, lb_left, rewards } = this.ui;
    const remaining = goal.section - (HangUpModule.Ins.challengeInfo?.record ?? 0);
    lb_section.string = i18n`第${goal.section}关`;
    lb_left.string = remaining > 0 ? i18n`还差${remaining}关` : i18n("可领取");
    rewards.dataProvider = goal.rewards;
  }
}

/** The next achievements of the idle stages. */
@RefClass
export class HangupRewardPreviewView extends bind(BasePanel, { list: ListView }) {
  override skinName = "hangup/prefabs/view/hangupRewardPreviewView";
  override isBlockInputEvents = false;

  override updateView(): void {
    const firstSection = HangUpModule.Ins.getNextRewardSectionID();
    const goals = HangUpLO.rows.filter(({ id, achieveRewards }) => id >= firstSection && achieveRewards.length);
    this.ui.list.dataProvider = goals.slice(0, MAX_GOALS).map(({ id, achieveRewards }): Goal => {
      return { section: id, rewards: new RewardList(achieveRewards.flat()).entites.getArray() };
    });
  }
}
