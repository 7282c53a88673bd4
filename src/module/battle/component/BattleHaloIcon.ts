import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSpine } from "@/extension/game/GameSpine";
import type { GameSprite } from "@/extension/game/GameSprite";

export interface HaloData {
  icon: string;
  /** A model that shines behind it. */
  effect?: string;
}

/** The halo that a team fights under; a team without one shows nothing. */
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
