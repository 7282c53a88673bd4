import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { onReconnected } from "@/core/manager/reconnect";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FriendPetIdentity_Friend_Enum as Identity } from "@/proxy/proto/FriendProto";
import type { SelectPetInfo_FriendPet_S2C as Prey } from "@/proxy/proto/FriendPetProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { openScreen } from "../common/openScreen";
import { PlayerRow, showPresence } from "../player/PlayerRow";
import { FriendPetModule } from "./FriendPetModule";
import { FriendPetModuleEventType as Event } from "./FriendPetModuleEventType";

const IDENTITIES: Record<Identity, string> = { [Identity.Pet]: "萌宠", [Identity.Master]: "主人", [Identity.Tourist]: "" };

/** Row of a player who can be caught. */
@RefClass
export class FriendPetArrestPanelItem extends bind(PlayerRow, {
  lb_online: GameLabel,
  identity_lb: GameLabel,
  arrestBtn: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.arrestBtn, () => {
      openScreen("FriendPetChallengePanel", { playerId: (this.data as Prey).baseInfo?.playerId ?? 0 });
    });
  }

  override setData(prey: Prey): void {
    super.setData(prey);
    const { baseInfo = {}, identity = Identity.Tourist } = prey;
    this.showBaseInfo(baseInfo, `${powerText(baseInfo.fightCap)} ${i18n("关卡:")}${baseInfo.riskLayer ?? 0}`);
    showPresence(this.ui.lb_online, baseInfo);
    this.ui.identity_lb.string = i18n(IDENTITIES[identity as Identity]);
  }
}

/** Players of similar strength who can be caught as pets. */
@RefClass
export class FriendPetArrestPanel extends bind(BasePanel, { list: ScrollerListComponent }) {
  override skinName = "friendPet/prefabs/friendPetArrestPanel";

  override addEvents(): void {
    this.listen(FriendPetModule.Ins, Event.SelectPetListUpdate, this.updateView);
    FriendPetProxy.Ins.SelectPetListRequest();
    // The player may have caught one of them while the connection was lost.
    this.undo(onReconnected(() => FriendPetProxy.Ins.SelectPetListRequest()));
  }

  override updateView(): void {
    this.ui.list.replaceAll([...FriendPetModule.Ins.selectList]);
  }
}
