import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { awaitBattle } from "../battle/afterBattle";
import { FriendModule } from "../friend/FriendModule";
import { findPlayer } from "../player/findPlayer";
import { FriendPetModule } from "./FriendPetModule";
import { Opponent } from "./Opponent";
import { showEnergyCost } from "./showEnergyCost";

/** Confirms the fight against the player's master for freedom. */
@RefClass
export class FriendPetRebalPanel extends bind(BasePanel, { opponent: Opponent, challengeBtn: ColorCostBtnComponent }) {
  override skinName = "friendPet/prefabs/friendPetRebalPanel";

  override addEvents(): void {
    this.onPress(this.ui.challengeBtn, () => {
      if (!FriendModule.Ins.isPowerEnough(FriendPetModule.Ins.arrestPowerCost) || !FriendPetModule.Ins.master) return;
      awaitBattle(FriendPetProxy.Ins.RebelRequest());
      this.close();
    });
  }

  override updateView(): void {
    const { opponent, challengeBtn } = this.ui;
    const { baseInfo } = FriendPetModule.Ins.master ?? {};
    opponent.data = { baseInfo };
    challengeBtn.string = i18n("反叛");
    showEnergyCost(challengeBtn);
    findPlayer(this, baseInfo?.playerId, (player) => {
      opponent.data = player;
    });
  }
}
