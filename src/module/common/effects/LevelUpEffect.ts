import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import { PrefabEffectBase } from "./PrefabEffectBase";
import { SpinningDigits } from "./SpinningDigits";

/** Celebrates a new level. */
@RefClass
export class LevelUpEffect extends bind(PrefabEffectBase<{ level: number }>, { spine: GameSpine, levelUpNum: SpinningDigits }) {
  override playEffect({ level }: { level: number }, done: () => void): void {
    const { spine, levelUpNum } = this.ui;
    levelUpNum.data = level;
    spine.play("common_tyz_tishengxji", false, true);
    spine.setCompleteListener(done);
  }
}
