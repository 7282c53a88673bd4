import { RichText } from "@/engine/components/RichText";
import type { Node } from "@/engine/Node";
import type { Span } from "@/engine/text";
import { RefClass } from "../basecore/ClassUtils";
import { GameSprite } from "./GameSprite";
import { GameText } from "./GameText";
import { textStyles } from "./textStyles";

const OUTLINE_COLOR = textStyles.title.outlineColor;

/** Rich text in the player's language; its pictures load as those of sprites do. */
@RefClass
export class GameRichText extends GameText(RichText) {
  /** Replaces black outlines with the game's outline colour. */
  protected override read(): Span[] {
    return super.read().map((span) => {
      const { outline } = span.style;
      if (outline?.color !== 0) return span;
      return { ...span, style: { ...span.style, outline: { ...outline, color: OUTLINE_COLOR } } };
    });
  }

  protected override showPicture(node: Node, path: string): void {
    const sprite = node.getComponent(GameSprite) ?? node.addComponent(GameSprite);
    sprite.fit = true;
    sprite.source = path;
  }
}
