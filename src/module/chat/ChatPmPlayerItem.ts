import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import type { ChatListInfo_Chat_S2C } from "@/proxy/proto/ChatProto";
import { ChatProxy } from "@/proxy/proxy/ChatProxy";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { ChatModule, ChatModuleEventType } from "./ChatModule";

export interface ChatPmPlayerItemVo {
  /** Null for the button that leads to the friends. */
  listInfo: ChatListInfo_Chat_S2C | null;
  isSelect: boolean;
}

/** Somebody the player talks to. */
@RefClass
export class ChatPmPlayerItem extends bind(BaseComponent<ChatPmPlayerItemVo>, {
  /** The partner. */
  gp_1: Node,
  /** The button that leads to the friends. */
  gp_2: Node,
  select_img: Node,
  player_head_node: PlayerHeadDataComponent,
  player_name_lb: GameLabel,
  new_tip_gp: Node,
  rm_btn: GameButton,
}) {
  override onEnable(): void {
    this.onPress(this, () => ChatModule.Ins.dispatchEvent(ChatModuleEventType.SelectPlayerPm, this.data));
    this.onPress(this.ui.rm_btn, () =>
      ChatProxy.Ins.RemoveChatListRequest({ tPlayerId: this.data.listInfo?.playerId }),
    );
    // For players without a message, the name comes with the data that the head requests.
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onPublicPlayerInfoR, (_event, [{ baseInfo }]) => {
      if (baseInfo && baseInfo.playerId === this.data?.listInfo?.playerId) this.ui.player_name_lb.string = baseInfo.name ?? "";
    });
  }

  override setData(data: ChatPmPlayerItemVo): void {
    super.setData(data);
    const { gp_1, gp_2, select_img, player_head_node, player_name_lb, new_tip_gp } = this.ui;
    const { playerId } = data.listInfo ?? {};
    gp_1.active = !!playerId;
    gp_2.active = !playerId;
    if (!playerId) return;
    const baseInfo = ChatModule.Ins.getPlayerBaseInfo(playerId);
    player_head_node.setData({ playerId, baseInfo });
    player_name_lb.string = baseInfo?.name ?? "";
    select_img.active = data.isSelect;
    new_tip_gp.active = !data.isSelect && ChatModule.Ins.hasUnReadMsg(playerId);
  }
}
