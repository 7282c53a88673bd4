import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";
import { PromotionState } from "./QualifyingEnum";

/** A battle of a promotion series. */
@RefClass
export class QualifyingMainViewPromotionItem extends bind(BaseComponent<{ state: PromotionState }>, {
  stateImg: GameSprite,
  stateEffect: GameSpine,
}) {
  override setData(battle: { state: PromotionState }): void {
    super.setData(battle);
    const { stateImg, stateEffect } = this.ui;
    stateImg.source = `qualifying/ui/sea/pws_img_liubian${battle.state === PromotionState.WaitBattle ? 2 : 1}`;
    UIUtils.setGrey(stateImg.node, battle.state === PromotionState.Fail);
    stateEffect.node.active = false;
  }

  doWinAnim(done?: () => void): void {
    this.showResult("ui_paiweisaihz1", PromotionState.Succ, done);
  }

  doFailAnim(done?: () => void): void {
    this.showResult("ui_paiweisaihz2", PromotionState.Fail, done);
  }

  private showResult(animation: string, state: PromotionState, done?: () => void): void {
    showOnce(this.ui.stateEffect, animation, () => {
      this.data = { state };
      done?.();
    });
  }
}
