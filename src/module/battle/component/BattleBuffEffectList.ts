import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { Node } from "@/engine/Node";
import type { IBattleExpressionBuff } from "../expression/BaseBattleExpressionBuff";
import { BattleExpressionBuffMgr } from "../expression/BattleExpressionBuffMgr";
import type { BuffData } from "../vos/BattleEntityData";

/** What buffs show on a fighter for as long as they last: one of a kind, however many there are. */
@RefClass
export class BattleBuffEffectList extends BaseComponent {
  topNode: Node | null = null;
  hitNode: Node | null = null;
  backNode: Node | null = null;
  rootNode: Node | null = null;
  bottomNode: Node | null = null;
  hitOnModel: Node | null = null;
  private readonly _buffExpression = new Map<number, IBattleExpressionBuff>();

  updateList(buffs: readonly BuffData[], _dermaCode = 0, _flipX = false): void {
    if (!this.rootNode) return;
    const types = new Set(buffs.map(({ type }) => type));
    for (const [type, expression] of this._buffExpression) {
      if (types.has(type)) continue;
      this._buffExpression.delete(type);
      expression.reset();
    }
    for (const type of types) {
      if (this._buffExpression.has(type) || !BattleExpressionBuffMgr.Ins.containsExpress(type)) continue;
      const expression = BattleExpressionBuffMgr.Ins.getExpress(type)!;
      this._buffExpression.set(type, expression);
      expression.initAndPlay(this.node);
    }
  }

  setTimeScale(_scale: number): void {}

  reset(): void {
    this.updateList([]);
  }
}
