import { RichText } from "@/engine/components/RichText";
import type { Node } from "@/engine/Node";
import { RefClass } from "../basecore/ClassUtils";
import { GameSprite } from "./GameSprite";
import { GameText } from "./GameText";

/** A text with tags, in the player's language; its pictures come from wherever sprites take theirs. */
@RefClass
export class GameRichText extends GameText(RichText) {
  protected override showPicture(node: Node, path: string): void {
    const sprite = node.getComponent(GameSprite) ?? node.addComponent(GameSprite);
    sprite.fit = true;
    sprite.source = path;
  }
}
