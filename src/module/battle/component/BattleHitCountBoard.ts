import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSpine } from "@/extension/game/GameSpine";
import { BattleBaseWidget, type DamageNotice } from "./BattleBaseWidget";

const STEP = 0.06;

/** Counts a skill's hits as they land. */
@RefClass
export class BattleHitCountBoard extends BattleBaseWidget {
  hit_label: GameLabel | null = null;
  hit_node: Node | null = null;
  hit_burst: GameSpine | null = null;
  private _entityID = 0;
  private _skillID = 0;
  private _hitNum = 0;
  /** Keys of the hits counted so far. */
  private readonly _mask = new Set<number>();
  private pulse: Tween<Node> | undefined;

  override onEnable(): void {
    super.onEnable();
    if (this.hud) this.hud.hitCountBoard = this;
  }

  override onEnter(): void {
    this.setRecordHit(0, 0);
    this._mask.clear();
  }

  setRecordHit(entityId: number, skillId = 0): void {
    if (!entityId || entityId !== this._entityID) {
      this._hitNum = 0;
      this._mask.clear();
      this.node.opacity = 0;
      this.pulse?.stop();
      if (this.hit_node) this.hit_node.scale = 1;
    }
    this._entityID = entityId;
    this._skillID = skillId;
  }

  override onDamaged(...[key, entityId, _targetId, _effectId, skillId, change]: DamageNotice): void {
    const { _entityID, _mask, hit_node } = this;
    if (!_entityID || entityId !== _entityID || change >= 0 || skillId !== this._skillID || _mask.has(key)) return;
    _mask.add(key);
    this._hitNum++;
    this.node.opacity = 255;
    if (this.hit_label) this.hit_label.string = String(this._hitNum);
    this.hit_burst?.restart("ui_lianji");
    if (!hit_node) return;
    this.pulse?.stop();
    this.pulse = tween(hit_node);
    for (const scale of [1.3, 0.8, 1.1, 1]) this.pulse.to(STEP, { scaleX: scale, scaleY: scale }, { ease: ease.outBack });
    this.pulse.start();
  }
}
