import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BattleEffectPool, type SkillEffect } from "../effect/BattleEffectPool";
import type { IBattleExpressionBuff } from "../expression/BaseBattleExpressionBuff";
import { BattleExpressionBuffMgr } from "../expression/BattleExpressionBuffMgr";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import type { BuffData } from "../vos/BattleEntityData";

type Looks = NonNullable<BuffData["config"]>;

/** Effects of a fighter's buffs: one per type, however many buffs of it there are. */
@RefClass
export class BattleBuffEffectList extends BaseComponent {
  topNode: Node | null = null;
  hitNode: Node | null = null;
  backNode: Node | null = null;
  rootNode: Node | null = null;
  bottomNode: Node | null = null;
  hitOnModel: Node | null = null;
  private readonly _buffs = new Map<number, SkillEffect>();
  private readonly _buffExpression = new Map<number, IBattleExpressionBuff>();
  private timeScale = 1;

  updateList(buffs: readonly BuffData[], dermaCode = 0, flipX = false): void {
    if (!this.rootNode) return;
    const types = new Map(buffs.map(({ type, config }) => [type, config]));
    this.updateEffects(types, dermaCode, flipX);
    for (const [type, expression] of this._buffExpression) {
      if (types.has(type)) continue;
      this._buffExpression.delete(type);
      expression.reset();
    }
    for (const type of types.keys()) {
      if (this._buffExpression.has(type) || !BattleExpressionBuffMgr.Ins.containsExpress(type)) continue;
      const expression = BattleExpressionBuffMgr.Ins.getExpress(type)!;
      this._buffExpression.set(type, expression);
      expression.initAndPlay(this.node);
    }
  }

  setTimeScale(scale: number): void {
    this.timeScale = scale;
    for (const effect of this._buffs.values()) effect.setTimeScale(scale);
  }

  reset(): void {
    this.updateList([]);
  }

  override onDestroy(): void {
    this.reset();
  }

  private updateEffects(types: ReadonlyMap<number, Looks | undefined>, dermaCode: number, flipX: boolean): void {
    for (const [type, effect] of this._buffs) {
      if (types.get(type)?.modelId) continue;
      this._buffs.delete(type);
      BattleEffectPool.Ins.put(effect);
    }
    for (const [type, config] of types) {
      if (!config?.modelId) continue;
      const skinRow = dermaCode > 0 ? config.derma?.find(([skin]) => skin === dermaCode) : undefined;
      const [_skin, model] = skinRow ?? [0, config.modelId];
      const path = BattlePathUtils.getSkillEffectPath(model);
      const shown = this._buffs.get(type);
      if ((shown?.resPath || shown?.pathWillLoad) === path) continue;
      if (shown) BattleEffectPool.Ins.put(shown);
      const effect = BattleEffectPool.Ins.get(path);
      this._buffs.set(type, effect);
      effect.flipX = flipX;
      effect.isLoop = true;
      effect.setTimeScale(this.timeScale);
      effect.Root.zIndex = config.effectlayer;
      this.anchorOf(config.effectPosition).addChild(effect.Root);
    }
  }

  private anchorOf(position: number): Node {
    const { topNode, hitNode, backNode, rootNode, bottomNode, hitOnModel } = this;
    return [topNode, hitNode, backNode, rootNode, bottomNode, hitOnModel][position] ?? rootNode!;
  }
}
