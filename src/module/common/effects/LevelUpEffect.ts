import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import type { RewardList } from "../entites/RewardList";
import { PrefabEffectBase } from "./PrefabEffectBase";
import { SpinningDigits } from "./SpinningDigits";

export interface LevelNews {
  level: number;
  rewards: RewardList;
}

/** Celebrates a new level, over whatever the player does. */
@RefClass
export class LevelUpEffect extends bind(PrefabEffectBase<LevelNews>, {
  all: Node, spine: GameSpine, levelUpNum: SpinningDigits, lb_rewards: GameLabel,
}) {
  override playEffect({ level, rewards }: LevelNews, done: () => void): void {
    const { all, spine, levelUpNum, lb_rewards } = this.ui;
    // Its words wait for the ribbon.
    all.opacity = spine.isLoaded ? 255 : 0;
    spine.setLoadCompletedHandle(() => (all.opacity = 255));
    this.place();
    levelUpNum.data = level;
    lb_rewards.string = rewards.cloneJsList().map(({ name, num }) => `${name} +${num}`).join("  ");
    spine.play("common_tyz_tishengxji", false, true);
    spine.setCompleteListener(done);
  }
}
