import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { PlayerHeadDataComponent } from "./PlayerHeadDataComponent";

/** Of the words for who is there and for how long others are away, readable on rows. */
export const [HERE, AWAY] = [0x9df27a, 0xdadffa] as const;

/**
 * Somebody in a list, on the prefab `player_row`. What a list adds stands in its slots: `place` before the head, which is off
 * unless needed, `line` below the name, and `right`.
 */
@RefClass
export class PlayerRow extends bind(ListItemRenderComponent, {
  playerHead: PlayerHeadDataComponent,
  playerName: GameLabel,
  lb_line: GameLabel,
}) {
  protected tell(baseInfo: BaseInfo_GameDef_S2C, line = ""): void {
    const { playerHead, playerName, lb_line } = this.ui;
    playerHead.setData({ baseInfo });
    playerName.string = baseInfo.name ?? "";
    lb_line.string = line;
    lb_line.node.active = !!line;
  }
}
