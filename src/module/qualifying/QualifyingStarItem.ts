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
    this.change({ animation: "ui_paiweisaidwxx_1", active: true }, done);
  }

  doDownAnim(done?: () => void): void {
    this.change({ animation: "ui_paiweisaidwxx_2", active: false }, done);
  }

  private change({ animation, active }: { animation: string; active: boolean }, done?: () => void): void {
    showOnce(this.ui.starEffect, animation, () => {
      this.data = { ...this.data, active };
      done?.();
    });
  }
}
