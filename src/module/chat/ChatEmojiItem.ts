import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { ChatModule, ChatModuleEventType } from "./ChatModule";
import { EMOJI } from "./chatText";

/** An emoji for messages, given by its two-digit number. */
@RefClass
export class ChatEmojiItem extends bind(BaseComponent<string>, { img: GameSprite }) {
  override onEnable(): void {
    this.onPress(this, () => ChatModule.Ins.dispatchEvent(ChatModuleEventType.SelectEmoji, this.data));
  }

  override setData(face: string): void {
    super.setData(face);
    this.ui.img.source = EMOJI + face;
  }
}
