import type { GuildAvatarLO, GuildIconLO } from "@/config/guild";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { GuildModule, GuildModuleEventType as Event } from "./GuildModule";

/** A piece of a flag: its cloth, or the sign on it. */
export interface GuildAvatarSelectItemVo {
  guildIconCfg?: GuildIconLO;
  guildAvatarCfg?: GuildAvatarLO;
  isSelected: boolean;
  isLocked: boolean;
}

@RefClass
export class GuildAvatarSelectItem extends bind(BaseComponent<GuildAvatarSelectItemVo>, {
  piece_img: GameSprite,
  chosen_img: Node,
  lock_img: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => {
      const { guildIconCfg, guildAvatarCfg } = this.data;
      if (guildIconCfg) GuildModule.Ins.dispatchEvent(Event.SelectGuildAvatarBg, guildIconCfg);
      if (guildAvatarCfg) GuildModule.Ins.dispatchEvent(Event.SelectGuildAvatar, guildAvatarCfg);
    });
  }

  override setData(piece: GuildAvatarSelectItemVo): void {
    super.setData(piece);
    const { piece_img, chosen_img, lock_img } = this.ui;
    piece_img.source = ResPathUtils.getShuzhiPath(piece.guildIconCfg?.icon ?? piece.guildAvatarCfg?.avatar ?? "");
    chosen_img.active = piece.isSelected;
    lock_img.active = piece.isLocked;
  }
}
