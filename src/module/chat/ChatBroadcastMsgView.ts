import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { GameRichText } from "@/extension/game/GameRichText";
import { bind } from "@/extension/view/ResBase";
import { ChatModule, ChatModuleEventType as Event } from "./ChatModule";

/** Pixels per second. */
const SPEED = 110;

/** The main screen's ticker. It shows news one after the other, then hides. */
export class ChatBroadcastMsgView extends bind(SubView, { gp_broadcast: Node, broadcast_track: Node, broadcast_lb: GameRichText }) {
  private isRunning = false;

  override addEvents(): void {
    this.listen(ChatModule.Ins, Event.ShowBroadcastMsg, () => {
      if (!this.isRunning) this.next();
    });
    this.undo(() => stopTweens(this.ui.broadcast_lb.node));
    this.next();
  }

  private next(): void {
    const { gp_broadcast, broadcast_track, broadcast_lb } = this.ui;
    const news = ChatModule.Ins.broadcastPopInfoQueue.shift();
    this.isRunning = gp_broadcast.active = !!news;
    if (!news) return;
    const { node } = broadcast_lb;
    broadcast_lb.string = news.info.textFlow;
    const distance = broadcast_track.width + node.width;
    node.x = broadcast_track.width / 2;
    tween(node)
      .to(distance / SPEED, { x: node.x - distance })
      .call(() => {
        ChatModule.Ins.dispatchEvent(Event.BroadcastPopComplete, news);
        this.next();
      })
      .start();
  }
}
