import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FriendPetIdentity_Friend_Enum as Identity } from "@/proxy/proto/FriendProto";
import type { PublicPlayerInfo_PlayerInfo_S2C as PublicPlayer } from "@/proxy/proto/PlayerInfoProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { awaitBattle } from "../battle/afterBattle";
import { openScreen } from "../common/openScreen";
import { FriendModule } from "../friend/FriendModule";
import { findPlayer } from "../player/findPlayer";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { askMaster } from "./askMaster";
import { FriendPetModule } from "./FriendPetModule";
import { Opponent } from "./Opponent";
import { showEnergyCost } from "./showEnergyCost";

const NO_MASTER_TIP = "Ps:你将与TA进行战斗，战斗胜利TA将成为你的萌宠";
const TIPS: Record<Identity, string> = {
  [Identity.Pet]: "Ps:TA是萌宠，你将与TA的主人进行争夺战斗！",
  [Identity.Master]: NO_MASTER_TIP,
  [Identity.Tourist]: NO_MASTER_TIP,
};

/** Confirms the fight for a pet, against the pet itself or its master. */
@RefClass
export class FriendPetChallengePanel extends bind(BasePanel, {
  lb_title: GameLabel,
  opponent: Opponent,
  identityTips: GameLabel,
  formationBtn: CommonButtonComponent,
  challengeBtn: ColorCostBtnComponent,
}) {
  static override readonly demo = { playerId: 120 };
  override skinName = "friendPet/prefabs/friendPetChallengePanel";
  private playerId = 0;

  override addEvents(): void {
    this.onPress(this.ui.formationBtn, () => openScreen("HeroFormationView"));
    this.onPress(this.ui.challengeBtn, this.challenge);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onGetPublicPlayerMasterInfoR, (_event, [info, playerId, asker]) => {
      if (asker !== this || playerId !== this.playerId) return;
      const { identity = Identity.Tourist, publicPlayer } = info ?? {};
      const master = (identity as Identity) === Identity.Pet ? publicPlayer : undefined;
      this.ui.identityTips.string = i18n(TIPS[identity as Identity]);
      if (master) this.show(master);
      findPlayer(this, master ? undefined : playerId, (player) => this.show(player));
    });
  }

  override updateView({ playerId }: { playerId: number }): void {
    this.playerId = playerId;
    const { opponent, identityTips, challengeBtn } = this.ui;
    opponent.data = {};
    identityTips.string = "";
    challengeBtn.string = i18n("消耗体力");
    showEnergyCost(challengeBtn);
    askMaster(playerId, this);
  }

  private show({ baseInfo, heroList }: PublicPlayer): void {
    this.ui.opponent.data = { baseInfo, heroList };
  }

  private challenge(): void {
    const pets = FriendPetModule.Ins;
    if (!FriendModule.Ins.isPowerEnough(pets.arrestPowerCost)) return;
    if (pets.petInfos.length >= pets.unlockPetSlotNum) return PopMgr.Ins.show(i18n("萌宠位置已满"));
    if (!pets.isCanArrest()) return PopMgr.Ins.show(i18n("体力不足"));
    this.close();
    const closeList = (): void => UIMgr.Ins.close("FriendPetArrestPanel");
    awaitBattle(FriendPetProxy.Ins.CatchPetRequest({ playerId: this.playerId }, [closeList]));
  }
}
