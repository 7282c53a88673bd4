import { avatarPath } from "@/core/utils/avatarPath";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { findPlayer } from "./findPlayer";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";
import { showPlayer } from "./showPlayer";
import type { BaseInfo_GameDef_S2C, Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { FrameItemComp } from "@/component/ui/item/FrameItemComp";
import { NationalFlagItemComp } from "@/component/ui/item/NationalFlagItemComponent";

interface PlayerHeadData {
  baseInfo?: Pick<BaseInfo_GameDef_S2C, "playerId" | "avatar" | "frame" | "nationalFlag">;
  /** Used while nothing else is known of the player. */
  playerId?: number;
  heroList?: Iterable<Hero_GameDef_S2C>;
  /** Called instead of opening their card. */
  useAutoCB?(data: PlayerHeadData): void;
}

/** A player's avatar in its frame; a tap opens the player's card. */
@RefClass
export class PlayerHeadDataComponent extends bind(BaseComponent<PlayerHeadData>, {
  img_avatar: GameSprite,
  img_frame: FrameItemComp,
  img_flag: NationalFlagItemComp,
}) {
  clickHead = true;
  /** Passed on to the card: the player can't be captured or visited from here. */
  blockArrest = false;
  blockVisit = false;
  blockArrestTips = "";
  show_flag = true;

  override onEnable(): void {
    const button = this.getComponent(GameButton);
    // Otherwise it would still look and sound like a button.
    if (button && !this.clickHead) button.enabled = false;
    else if (button) this.onPress(button, this.showDetail);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PushAvatarPPush, this.onPushAvatarPPushHandler);
    this.loadPlayer();
  }

  override setData(data: PlayerHeadData): void {
    super.setData(data);
    this.draw();
    this.loadPlayer();
  }

  showDetail(): void {
    const { data, playerId, blockArrest, blockVisit, blockArrestTips } = this;
    if (data?.useAutoCB) return data.useAutoCB(data);
    if (playerId) showPlayer(playerId, { blockArrest, blockVisit, blockArrestTips });
  }

  openVip(): void {
    openScreen("VipPrivilegeView");
  }

  private get playerId(): number {
    return this.data?.playerId ?? this.data?.baseInfo?.playerId ?? 0;
  }

  private loadPlayer(): void {
    if (!this.enabledInHierarchy) return;
    const unknownId = this.data?.baseInfo ? 0 : this.data?.playerId;
    findPlayer(this, unknownId, ({ baseInfo, heroList }) => {
      this.data.baseInfo = baseInfo;
      this.data.heroList = heroList;
      this.draw();
    });
  }

  /** The server has removed the player's own picture. */
  private onPushAvatarPPushHandler(): void {
    const { baseInfo } = this.data ?? {};
    if (!baseInfo || this.playerId !== PlayerModule.Ins.playerId) return;
    baseInfo.avatar = "";
    this.draw();
  }

  private draw(): void {
    const { avatar, frame, nationalFlag } = this.data.baseInfo ?? {};
    const { playerInfo } = PlayerModule.Ins;
    const isMe = !!playerInfo && this.playerId === playerInfo.playerId;
    this.ui.img_avatar.source = avatarPath(avatar);
    this.ui.img_frame.code = Number(frame) || 0;
    this.ui.img_flag.setCode(isMe ? playerInfo.nationalFlag : nationalFlag, this.show_flag);
  }
}
