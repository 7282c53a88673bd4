import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import type { RewardList } from "../entites/RewardList";
import { PrefabEffectBase } from "./PrefabEffectBase";
import { SpinningDigits } from "./SpinningDigits";

const SECONDS = { fade: 0.16, stay: 1.1 };

export interface LevelNews {
  level: number;
  rewards: RewardList;
}

/** Celebrates a new level, over whatever the player does. */
@RefClass
export class LevelUpEffect extends bind(PrefabEffectBase<LevelNews>, {
  words: Node, spine: GameSpine, levelUpNum: SpinningDigits, lb_rewards: GameLabel,
}) {
  override playEffect({ level, rewards }: LevelNews, done: () => void): void {
    const { words, spine, levelUpNum, lb_rewards } = this.ui;
    // The words fade in and out with the ribbon.
    const showWords = (): void => {
      tween(words)
        .delay(SECONDS.fade)
        .to(SECONDS.fade, { opacity: 255 })
        .delay(SECONDS.stay)
        .to(SECONDS.fade, { opacity: 0 })
        .start();
    };
    stopTweens(words);
    words.opacity = 0;
    if (spine.isLoaded) showWords();
    spine.setLoadCompletedHandle(showWords);
    this.place();
    levelUpNum.data = level;
    lb_rewards.string = rewards.cloneJsList().map(({ name, num }) => `${name} +${num}`).join("  ");
    spine.restart("common_tyz_tishengxji");
    spine.setCompleteListener(done);
  }
}
