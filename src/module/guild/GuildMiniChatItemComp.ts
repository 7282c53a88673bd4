import { escapeRichText } from "@/engine/richText";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameRichText } from "@/extension/game/GameRichText";
import { bind } from "@/extension/view/ResBase";
import type { ChatMsgEntry } from "../chat/ChatModule";

/** What is longer is written smaller, down to this, and then cut. */
const SMALLEST = 0.8;

/** A message in the chat strip, a line each: who, and what. */
@RefClass
export class GuildMiniChatItemComp extends bind(BaseComponent<ChatMsgEntry>, { content_lb: GameRichText }) {
  override setData(entry: ChatMsgEntry): void {
    super.setData(entry);
    const { content_lb } = this.ui;
    const { fromPlayer, broadcastId } = entry.info;
    const speaker = broadcastId ? "" : `<color=#eb8541>${escapeRichText(fromPlayer?.name ?? "")}: </color>`;
    content_lb.string = speaker + entry.textFlow;
    content_lb.node.scale = Math.max(SMALLEST, Math.min(1, this.node.width / content_lb.node.width));
  }
}
