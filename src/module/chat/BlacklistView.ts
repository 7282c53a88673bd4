import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { PublicPlayerInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { MailProxy } from "@/proxy/proxy/MailProxy";
import { EmailEventType, MailModule } from "../mail/MailModule";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { secondsAway } from "../player/PlayerRow";

/** A blocked player, given by id. */
@RefClass
export class BlacklistItem extends bind(BaseComponent<number>, {
  playerHeadNode: PlayerHeadDataComponent,
  playerName: GameLabel,
  playerOnline: GameLabel,
  playerFightCap: GameLabel,
  playerHangup: GameLabel,
  remove_btn: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onPublicPlayerInfoR, (_event, [player]) => this.showPlayer(player));
    this.onPress(this.ui.remove_btn, () => MailProxy.Ins.TickOutMailBlackListRequest({ blackId: this.data }));
  }

  override setData(playerId: number): void {
    super.setData(playerId);
    this.ui.playerHeadNode.setData({ playerId });
  }

  private showPlayer(player?: PublicPlayerInfo_PlayerInfo_S2C): void {
    const { baseInfo = {} } = player ?? {};
    const { playerId, name = "", fightCap = 0, riskLayer = 0 } = baseInfo;
    if (playerId !== this.data) return;
    const { playerName, playerOnline, playerFightCap, playerHangup } = this.ui;
    const away = secondsAway(baseInfo);
    playerName.string = name;
    playerOnline.string = away ? TimerManager.Ins.getFormatBySecond2(away) : i18n("在线");
    playerFightCap.string = powerText(fightCap);
    playerHangup.string = i18n("关卡:") + riskLayer;
  }
}

/** The players who are blocked. */
@RefClass
export class BlacklistView extends bind(BasePanel, { player_list: ScrollerListComponent }) {
  override skinName = "chat/prefabs/view/BlacklistView";

  override addEvents(): void {
    this.listen(MailModule.Ins, EmailEventType.BlackListUpdate, () => this.updateView());
  }

  override updateView(): void {
    this.ui.player_list.replaceAll(MailModule.Ins.getBlackList().getArray());
  }
}
