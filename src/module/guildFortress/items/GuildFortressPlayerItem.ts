import { avatarPath } from "@/core/utils/avatarPath";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../../common/openScreen";
import { findPlayer } from "../../player/findPlayer";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "../GuildFortressModule";

export interface PlayerItemData {
  playerId: number;
  customClick?(playerId: number): void;
  /** Whether fire is shown around the head, regardless of the streak. */
  isBurning?: boolean;
}

/** A fighter's head, with fire around it during a winning streak. */
@RefClass
export class GuildFortressPlayerItem extends bind(BaseComponent<PlayerItemData>, {
  img_avatar: GameSprite, continueKillEffect: GameSpine,
}) {
  /** Whether taps are ignored. */
  blockTouch = false;
  showContinueKillState = false;

  override onEnable(): void {
    if (this.getComponent(GameButton)) this.onPress(this, () => this.onTap());
  }

  override setData(data: PlayerItemData): void {
    super.setData(data);
    const fighter = GuildFortressBattleMgr.Ins.getPlayerInfo(data.playerId);
    const showAvatar = (avatar?: string): void => {
      this.ui.img_avatar.source = avatarPath(avatar);
    };
    showAvatar(fighter?.playerAvatar);
    findPlayer(this, fighter?.playerAvatar ? undefined : data.playerId, ({ baseInfo }) => showAvatar(baseInfo?.avatar));
    const killCount = fighter?.continueKillCount ?? 0;
    const hasStreak = this.showContinueKillState && killCount >= GuildFortressModule.Ins.continueKillStateMinKillNum;
    const { continueKillEffect } = this.ui;
    continueKillEffect.node.active = data.isBurning ?? hasStreak;
    continueKillEffect.repeat("ui_txh");
  }

  private onTap(): void {
    const { playerId, customClick } = this.data;
    if (this.blockTouch) return;
    if (customClick) customClick(playerId);
    else openScreen("GuildFortressPlayerInfoView", { playerId });
  }
}
