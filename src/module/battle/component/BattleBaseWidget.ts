import type { Node } from "@/engine/Node";
import type { List } from "@/extension/basecore/List";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { BattleData } from "../vos/BattleData";
import type { BattleEntityData } from "../vos/BattleEntityData";
import type { BattleTeamData } from "../vos/BattleTeamData";
import { BattleHUD } from "./BattleHUD";
import type { BattleWidgetEvents } from "./BattleWidgetEvents";

/** An entity's effect on another. `status` has bits by `EEffectStatus_Battle_Enum`; `buffType` is the buff behind it, 0 for a skill. */
export type DamageNotice = [
  key: number, entityId: number, targetId: number, effectId: number, skillId: number, change: number, status: number, buffType: number,
];

/** A widget that shows part of a battle. One of its parent nodes must also contain the BattleHUD. */
export abstract class BattleBaseWidget extends BaseComponent {
  protected hud: BattleHUD | undefined;

  get isEnable(): boolean {
    return this.enabledInHierarchy;
  }

  get timeScale(): number {
    return this.hud?.timeScale ?? 1;
  }

  override onEnable(): void {
    let node: Node | null = this.node;
    while (node && !this.hud) {
      this.hud = node.getComponentInChildren(BattleHUD) ?? undefined;
      node = node.parent;
    }
    this.hud?.addBattleWidget(this);
  }

  override onDisable(): void {
    this.hud?.removeBattleWidget(this);
  }

  /** Called when it starts to follow a battle. */
  onEnter(): void {}
  onBattleDataChanged(_battle: BattleData): void {}
  onTeamInfoChanged(_teams: List<BattleTeamData>): void {}
  onEntitiesDataChanged(_entities: List<BattleEntityData>): void {}
  onDamaged(..._notice: DamageNotice): void {}
  onEntityEvent(_event: BattleWidgetEvents, _entity: BattleEntityData): void {}
  onBattleEnd(): void {}
  /** Returns to the state before any battle. */
  reset(): void {}
  /** Drops what it shows. */
  clear(): void {}
  /** Called when it stops following the battle. */
  onExit(): void {}
}
