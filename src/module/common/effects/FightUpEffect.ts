import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { PrefabEffectBase } from "./PrefabEffectBase";
import { SpinningDigits } from "./SpinningDigits";

export interface FightChange {
  add: number;
  total: number;
}

const COLORS = { gain: 0x36ffac, loss: 0xff8d86 };

/** Shows that the team's power has risen or fallen. */
@RefClass
export class FightUpEffect extends bind(PrefabEffectBase<FightChange>, {
  bg: Node,
  fightUpEffect: GameSpine,
  fightUpEffect1: GameSpine,
  fightUpEffect2: GameSpine,
  lb_title: GameLabel,
  totalFightNums: SpinningDigits,
  changeFightNum: GameLabel,
}) {
  /** Sum of the changes shown so far. */
  private sum = 0;

  override playEffect({ add, total }: FightChange, done: () => void): void {
    const { bg, fightUpEffect, fightUpEffect1, fightUpEffect2, lb_title, totalFightNums, changeFightNum } = this.ui;
    const isFirst = !this.sum;
    this.sum += add;
    // The changes cancel out, as when a hero leaves and returns.
    if (!this.sum) return done();
    lb_title.string = this.sum > 0 ? i18n("战力提升") : i18n("战力下降");
    stopTweens(this.node);
    this.node.opacity = 255;
    changeFightNum.node.color = this.sum > 0 ? COLORS.gain : COLORS.loss;
    changeFightNum.string = this.sum > 0 ? `+${this.sum}` : String(this.sum);
    totalFightNums.data = total;
    if (isFirst) {
      this.place();
      const { node: title } = lb_title;
      const { y } = title;
      // It comes from below the banner.
      Object.assign(title, { opacity: 0, scale: 0, y: -(this.node.height + title.height) / 2 });
      tween(title).to(0.1, { opacity: 255, y, scaleX: 1, scaleY: 1 }).start();
      bg.scaleY = 0;
      tween(bg).to(0.15, { scaleY: 1 }).start();
      fightUpEffect2.restart("ui_diban");
    }
    fightUpEffect1.node.active = false;
    playOnce(fightUpEffect, "ui_zhanlitisheng", () => {
      playOnce(fightUpEffect1, "ui_guangmang", () => {
        tween(this.node).to(0.35, { opacity: 0 }).call(done).start();
      });
    });
  }
}

function playOnce(spine: GameSpine, action: string, onEnd: () => void): void {
  spine.node.active = true;
  spine.restart(action);
  spine.setCompleteListener(() => {
    spine.setCompleteListener();
    onEnd();
  });
}
