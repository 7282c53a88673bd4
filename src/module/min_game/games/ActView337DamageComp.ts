import { ease } from "@/engine/ease";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";

/** A number that shows the damage of a hit once; kept in an `EffectPool`. */
@RefClass
export class ActView337DamageComp extends bind(BaseComponent, { lb_damage: GameLabel }) {
  play(damage: number, done: () => void): void {
    const { node, ui: { lb_damage } } = this;
    lb_damage.string = `-${damage}`;
    Object.assign(node, { opacity: 255, scale: 0.5 });
    tween(node).to(0.15, { scaleX: 1.15, scaleY: 1.15 }, { ease: ease.outBack })
      .to(0.5, { y: node.y + 70 })
      .to(0.2, { opacity: 0 })
      .call(done)
      .start();
  }
}
