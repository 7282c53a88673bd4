import { avatarPath } from "@/core/utils/avatarPath";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { FrameItemComp } from "./FrameItemComp";

/** A player's head in its frame, with the level. */
@RefClass
export class PlayerHead extends bind(BaseComponent<Pick<BaseInfo_GameDef_S2C, "avatar" | "frame" | "level">>, {
  img_icon: GameSprite,
  img_frame: FrameItemComp,
  blb_level: GameLabel,
}) {
  override setData(player: Pick<BaseInfo_GameDef_S2C, "avatar" | "frame" | "level">): void {
    super.setData(player);
    const { img_icon, img_frame, blb_level } = this.ui;
    img_icon.source = avatarPath(player.avatar);
    img_frame.code = Number(player.frame) || 0;
    blb_level.string = String(player.level ?? 1);
  }
}
