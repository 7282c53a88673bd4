import { SummonerFrameLO } from "@/config/summoner";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Component, watched } from "@/engine/Component";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";

/** Frame around a player's head, by its code. 0 for none. */
@RefClass
export class FrameItemComp extends Component {
  @watched declare code: number;

  constructor() {
    super();
    this.code = 0;
  }

  override onLoad(): void {
    this.changed();
  }

  changed(): void {
    const sprite = this.node?.getComponent(GameSprite);
    const { frameIcon } = SummonerFrameLO.get(this.code) ?? {};
    if (sprite) sprite.source = frameIcon ? ResPathUtils.getShuzhiPath(frameIcon) : "";
  }
}
