import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";

export interface StarData {
  /** The star has been won. */
  active: boolean;
  y: number;
}

/** A place for a star of the ranked season. */
@RefClass
export class QualifyingStarItem extends bind(BaseComponent<StarData>, { starImg: GameSprite, starEffect: GameSpine }) {
  override setData(star: StarData): void {
    super.setData(star);
    const { starImg, starEffect } = this.ui;
    this.node.y = star.y;
    starImg.source = `resources/new_ui/common/star/common_img_xingxing${star.active ? "" : "4"}_01`;
    starEffect.node.active = false;
  }

  doUpAnim(done?: () => void): void {
    this.change(1, true, done);
  }

  doDownAnim(done?: () => void): void {
    this.change(2, false, done);
  }

  private change(step: number, active: boolean, done?: () => void): void {
    showOnce(this.ui.starEffect, `ui_paiweisaidwxx_${step}`, () => {
      this.data = { ...this.data, active };
      done?.();
    });
  }
}
