import { RichText } from "@/engine/components/RichText";
import type { Node } from "@/engine/Node";
import type { Span } from "@/engine/text";
import { RefClass } from "../basecore/ClassUtils";
import { GameSprite } from "./GameSprite";
import { GameText } from "./GameText";
import { textStyles } from "./textStyles";

const INK = textStyles.title.outlineColor;

/** A text with tags, in the player's language; its pictures come from wherever sprites take theirs. */
@RefClass
export class GameRichText extends GameText(RichText) {
  /** Texts that ask for a black outline get that of all others. */
  protected override read(): Span[] {
    return super.read().map((span) => {
      const { outline } = span.style;
      return outline?.color === 0 ? { ...span, style: { ...span.style, outline: { ...outline, color: INK } } } : span;
    });
  }

  protected override showPicture(node: Node, path: string): void {
    const sprite = node.getComponent(GameSprite) ?? node.addComponent(GameSprite);
    sprite.fit = true;
    sprite.source = path;
  }
}
