import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { avatarPath } from "@/core/utils/avatarPath";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { HELP_SECONDS, MAX_HELPERS } from "@/rules/idleAds";
import { openScreen } from "../../common/openScreen";
import { PlayerModule } from "../../player/PlayerModule";
import { PlayerModuleEventType } from "../../player/PlayerModuleEventType";
import { HangUpModule, HangUpModuleEventType } from "../HangUpModule";

export interface HangupOfflineAddFriendItemData {
  /** 0 for a free place. */
  pid: number;
  icon: string;
  name: string;
  /** Seconds that this friend adds. */
  time: number;
}

/** A friend who helps, or a free place. */
@RefClass
export class HangupOfflineAddFriendItem extends bind(BaseComponent<HangupOfflineAddFriendItemData>, {
  btn_frame: GameButton,
  icon: GameSprite,
  lb_name: GameLabel,
  lb_tiem: GameLabel,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_frame, this.onClick);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PushAvatarPPush, this.onPushAvatarPPushHandler);
  }

  override setData(data: HangupOfflineAddFriendItemData): void {
    super.setData(data);
    const { btn_frame, icon, lb_name, lb_tiem } = this.ui;
    btn_frame.enabled = data.pid > 0;
    icon.source = data.icon;
    lb_name.string = data.name;
    lb_tiem.string = i18n`+${Math.floor(data.time / 60)}分钟`;
  }

  private onClick(): void {
    openScreen("OtherPlayerInfoPanel", { playerId: this.data.pid });
  }

  private onPushAvatarPPushHandler(): void {
    if (this.data?.pid === PlayerModule.Ins.playerId) this.data = { ...this.data, icon: avatarPath() };
  }
}

/** Friends who open the player's link extend the time limit for idle earnings. */
@RefClass
export class HangupOfflineAddFriendView extends bind(BasePanel, {
  list_friend: ListView,
  lb_left: TimerComponent,
  btn_share: CommonButtonComponent,
}) {
  override skinName = "hangup/prefabs/view/hangupOfflineFriendAddView";

  override addEvents(): void {
    this.listen(HangUpModule.Ins, HangUpModuleEventType.InfoUpdate, () => this.updateView());
    this.onPress(this.ui.btn_share, this.share);
  }

  override updateView(): void {
    const { hangUpInviteList = [], hangUpLGDt = 0, hangUpLimit = 0 } = HangUpModule.Ins.hangupInfo ?? {};
    const time = HELP_SECONDS;
    const friends = [...hangUpInviteList].map(({ playerId = 0, avatar, name = "" }) => {
      return { pid: playerId, name, icon: avatarPath(avatar), time };
    });
    const freePlace = { pid: 0, icon: "resources/new_ui/common/btn/common_btn_jia", name: i18n("虚位 以待"), time };
    this.ui.list_friend.dataProvider = Array.from({ length: MAX_HELPERS }, (_, i) => friends[i] ?? freePlace);
    this.ui.lb_left.setLeftTime(Math.max(hangUpLGDt + hangUpLimit - TimerManager.Ins.getServerTime(), 0));
  }

  private share(): void {
    SDKMgr.Ins.sdk.share({ type: "HangUpBind", friendId: PlayerModule.Ins.playerId });
  }
}
