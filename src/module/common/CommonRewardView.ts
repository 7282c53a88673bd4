import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { RewardList } from "./entites/RewardList";

/** Shows what the player has received. */
@RefClass
export class CommonRewardView extends bind(BasePanel, { list: ScrollerListComponent }) {
  static override readonly demo = { entityList: new RewardList([1, 1, 100, 1, 2, 2000, 3, 30000001, 5, 3, 30000102, 1, 3, 30000201, 10]) };

  override skinName = "resources/prefabs/view/entites/common_reward_view";

  override updateView(data?: { entityList: RewardList }): void {
    if (!data) return;
    const { list } = this.ui;
    // Every reward comes in with a flourish, also when the panel is open already.
    list.hasPlayAnimation = false;
    list.dataProvider = data.entityList.cloneJsList();
    AudioMgr.Ins.playSound(AudioConfig.UI_Reward_Get);
  }
}
