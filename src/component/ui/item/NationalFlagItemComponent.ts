import { NationalFlagLO } from "@/config/player";
import { hasFlags } from "@/core/utils/nationalFlags";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Component } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";

/** A player's flag, by its id. 0 for none. */
@RefClass
export class NationalFlagItemComp extends Component {
  /** `isShown`: whether the player's flag may be seen here. */
  setCode(code = 0, isShown = true): void {
    const icon = isShown && hasFlags() && NationalFlagLO.get(code)?.icon;
    this.getComponent(GameSprite)!.source = icon ? ResPathUtils.getShuzhiPath(icon) : "";
  }
}
