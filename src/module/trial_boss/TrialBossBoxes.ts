import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameLabel } from "@/extension/game/GameLabel";
import { EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { sideOf } from "@/rules/battle/entityId";
import { BattleBaseWidget, type DamageNotice } from "../battle/component/BattleBaseWidget";
import type { BattleData } from "../battle/vos/BattleData";
import { bossOf } from "./bossOf";

const FLIGHT = { start: { x: 280, y: 160 }, end: { x: 290, y: 0 } };

/** For each target that the damage reaches, a box pops out of the boss and flies to the counter. */
@RefClass
export class TrialBossBoxes extends BattleBaseWidget {
  boxPrefab: Prefab | null = null;
  num: GameLabel | null = null;
  /** Boxes in flight. */
  private readonly boxes = new Set<Node>();
  /** Damage dealt so far. */
  private hurt = 0;
  private reachedTargets = 0;
  private feature = Feature.TrialBoss;

  override onEnter(): void {
    this.clearBoxes();
    this.hurt = 0;
    this.reachedTargets = 0;
    this.draw();
  }

  override onBattleDataChanged({ battleType }: BattleData): void {
    this.feature = battleType === BattleType.EBattleTypeServerBoss ? Feature.ServerBoss : Feature.TrialBoss;
  }

  override onExit(): void {
    this.clearBoxes();
  }

  override onDamaged(...[_key, _sourceId, targetId, _effectId, _skillId, change]: DamageNotice): void {
    if (change >= 0 || sideOf(targetId) !== Side.EBattleSideDefence) return;
    this.hurt -= change;
    while (this.hurt >= (bossOf(this.feature).targets[this.reachedTargets]?.target ?? Infinity)) {
      this.reachedTargets++;
      this.popBox();
    }
  }

  private popBox(): void {
    const box = this.boxPrefab!.instantiate();
    this.node.addChild(box);
    this.boxes.add(box);
    Object.assign(box, FLIGHT.start, { scaleX: 0, scaleY: 0 });
    const land = (): void => {
      this.boxes.delete(box);
      box.destroy();
      this.draw();
    };
    tween(box).to(0.3, { scaleX: 1.3, scaleY: 1.3 }).delay(0.2).to(0.5, { ...FLIGHT.end, scaleX: 0.6, scaleY: 0.6 }).call(land).start();
  }

  private draw(): void {
    if (this.num) this.num.string = `x${this.reachedTargets - this.boxes.size}`;
  }

  private clearBoxes(): void {
    for (const box of this.boxes) {
      stopTweens(box);
      box.destroy();
    }
    this.boxes.clear();
  }
}
