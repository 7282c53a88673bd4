import { type Tween, tween } from "@/engine/Tween";
import type { Node } from "@/engine/Node";
import { ins } from "@/extension/basecore/state";
import { EBuffType_Battle_Enum as Buff } from "@/proxy/proto/BattleProto";
import { BaseBattleExpressionBuff, type IBattleExpressionBuff } from "./BaseBattleExpressionBuff";

/** Stealth: makes its fighter translucent. */
export class BattleExpressionBuff54 extends BaseBattleExpressionBuff {
  private fading: Tween<Node> | undefined;

  protected play(entity: Node): void {
    this.fading = tween(entity).to(0.25, { opacity: 95 }).start();
  }

  protected stop(entity: Node): void {
    this.fading?.stop();
    entity.opacity = 255;
  }
}

/** Creates the expressions of buffs. */
export class BattleExpressionBuffMgr {
  static get Ins(): BattleExpressionBuffMgr {
    return ins(BattleExpressionBuffMgr);
  }

  private readonly classes = new Map<Buff, new () => IBattleExpressionBuff>([[Buff.Stealth, BattleExpressionBuff54]]);

  containsExpress(type: Buff): boolean {
    return this.classes.has(type);
  }

  /** Returns a new instance every time. */
  getExpress(type: Buff): IBattleExpressionBuff | undefined {
    const cls = this.classes.get(type);
    return cls && new cls();
  }
}
