import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BroadcastLO } from "@/config/system";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { escapeRichText } from "@/engine/richText";
import type { BroadcastRecord_FriendPet_S2C as News } from "@/proxy/proto/FriendPetProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { PlayerRow } from "../player/PlayerRow";

/** Row of news about a player's pets, with a button to like it. */
@RefClass
export class FriendPetBroadcastRecordPanelItem extends bind(PlayerRow, {
  recordTxt: GameRichText,
  timeTxt: GameLabel,
  commendBtn: CommonButtonComponent,
  commendTImes: GameLabel,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.commendBtn, () => FriendPetProxy.Ins.LikeRequest({ id: (this.data as News).id }));
  }

  override setData(news: News): void {
    super.setData(news);
    const { id = 0, baseInfo = {}, dt = 0, likes = 0 } = news;
    const { recordTxt, timeTxt, commendTImes } = this.ui;
    this.showBaseInfo(baseInfo);
    recordTxt.string = i18n(BroadcastLO.get(id)?.content ?? "").replace("${0}", escapeRichText(baseInfo.name ?? ""));
    timeTxt.string = TimerManager.Ins.getFormatBySecond5(dt);
    commendTImes.string = String(likes);
  }
}
