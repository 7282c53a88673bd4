import { escapeRichText } from "@/engine/richText";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameRichText } from "@/extension/game/GameRichText";
import { bind } from "@/extension/view/ResBase";
import type { ChatMsgEntry } from "../chat/ChatModule";

const LINE_HEIGHT = 32;

/** A message in the chat strip, after its sender's name. */
@RefClass
export class GuildMiniChatItemComp extends bind(BaseComponent<ChatMsgEntry>, { content_lb: GameRichText }) {
  override setData(entry: ChatMsgEntry): void {
    super.setData(entry);
    const { content_lb } = this.ui;
    const { fromPlayer, broadcastId } = entry.info;
    const speaker = broadcastId ? "" : `<color=#eb8541>${escapeRichText(fromPlayer?.name ?? "")}: </color>`;
    content_lb.string = speaker + entry.textFlow;
    this.node.height = Math.max(LINE_HEIGHT, content_lb.node.height);
  }
}
