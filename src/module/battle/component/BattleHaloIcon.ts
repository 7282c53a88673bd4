import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSpine } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";

export interface HaloData {
  icon: string;
  /** Path of the glowing model behind the icon. */
  effect?: string;
}

/** A team's halo; hidden for teams without one. */
@RefClass
export class BattleHaloIcon extends BaseComponent<HaloData | undefined> {
  icon: GameSprite | null = null;
  effect: GameSpine | null = null;

  override setData(halo: HaloData | undefined): void {
    super.setData(halo);
    this.node.active = !!halo;
    if (this.icon) this.icon.source = halo?.icon ?? "";
    if (!this.effect) return;
    this.effect.source = halo?.effect ?? "";
    this.effect.repeat("effect");
  }
}
