import { powerText } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { GuildBaseInfo_GameDef_S2C as Guild } from "@/proxy/proto/GameDefProto";

export interface Versus {
  left?: Guild;
  right?: Guild;
  /** Text in place of a missing guild. */
  nobody?: string;
  /** Texts below the names, in place of the guilds' power. */
  lines?: readonly [left: string, right: string];
}

const flagOf = (picture: string | undefined): string => (picture ? ResPathUtils.getShuzhiPath(picture) : "");

/** Two opposing guilds with their flags, names and power. */
@RefClass
export class GuildWarVersus extends bind(BaseComponent<Versus>, {
  avatar_bg_l: GameSprite,
  avatar_l: GameSprite,
  guila_nam_l: GameLabel,
  fightcap_l: GameLabel,
  avatar_bg_r: GameSprite,
  avatar_r: GameSprite,
  guila_nam_r: GameLabel,
  fightcap_r: GameLabel,
  wenhao_img: Node,
}) {
  override setData(data: Versus): void {
    super.setData(data);
    const { ui } = this;
    const { left, right, nobody = "", lines = [powerText(left?.fightCap), powerText(right?.fightCap)] } = data;
    ui.avatar_bg_l.source = flagOf(left?.icon);
    ui.avatar_l.source = flagOf(left?.avatar);
    ui.guila_nam_l.string = left?.name ?? nobody;
    ui.avatar_bg_r.source = flagOf(right?.icon);
    ui.avatar_r.source = flagOf(right?.avatar);
    ui.guila_nam_r.string = right?.name ?? nobody;
    const [leftLine, rightLine] = lines;
    ui.fightcap_l.string = leftLine;
    ui.fightcap_r.string = rightLine;
    ui.wenhao_img.active = !right;
  }
}
