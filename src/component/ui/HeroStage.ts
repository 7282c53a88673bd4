import { COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { parseColor } from "@/engine/color";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";

const BLUE_SKY = 0x5d8fe0;
/** Background colours by quality. */
const SKIES: Readonly<Record<number, number>> = {
  2: 0x5fae7c, 3: BLUE_SKY, 4: 0x8a6ae0, 5: 0xd98845, 6: 0xcf5468, 7: 0xd9ab3f, 8: 0x6c6486,
};

/** Light behind a hero, in the colour of its quality. */
@RefClass
export class HeroStage extends bind(BaseComponent, { light: GameSpine, burst: GameSpine }) {
  /** Background that is tinted as well. */
  sky: Node | null = null;

  override onEnable(): void {
    this.ui.light.repeat("shines");
  }

  set color(quality: number) {
    const { light, burst } = this.ui;
    const color = parseColor(COLOR_2_FONT_COLOR[quality] ?? "#ffffff");
    light.node.color = color;
    burst.node.color = color;
    if (this.sky) this.sky.color = SKIES[quality] ?? BLUE_SKY;
  }

  /** Plays a burst of light. */
  cheer(): void {
    this.ui.burst.restart("cheers");
  }
}
