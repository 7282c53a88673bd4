import { Container, Sprite } from "pixi.js";
import type { TextDrawable } from "../components/Label";
import type { Node } from "../Node";
import type { Run, TextBlock } from "../text";
import type { Leaf } from "./leaves";
import { type Letter, type Letters, Painting } from "./paint";
import { pictures } from "./pictures";
import { View } from "./View";

/** Texts that change often and need few different characters. */
const NUMBER = /^[\d\s.,:/%+\-xX×KMBT万亿兆]*$/;

/** Numbers and picture fonts are put together from single characters; any other text is painted whole. */
export function textLeaf(text: TextDrawable, letters: Letters): Leaf {
  const painted = paintedText(text, letters.resolution);
  const spelled = spelledText(text, letters);
  return {
    update(node) {
      const { block, material } = text;
      // A text all of one colour is drawn white and tinted, so that its colour can change at every frame.
      const colored = block.runs.some(({ style }) => style.color !== undefined || style.outline);
      const spell = block.runs.every((run) => run.style.font?.glyphs || (!material && !run.style.underline && NUMBER.test(run.text)));
      return (spell ? spelled : painted).update(node, block, colored ? node.color : 0xffffff);
    },
    moves: () => painted.moves(),
    destroy() {
      painted.destroy();
      spelled.destroy();
    },
  };
}

function paintedText(text: TextDrawable, resolution: number) {
  const view = new View();
  let painting: Painting | undefined;
  let last: { block: TextBlock; color: number } | undefined;
  return {
    update(node: Node, block: TextBlock, color: number): Container | undefined {
      if (block !== last?.block || color !== last.color) {
        (painting ??= new Painting(resolution)).paint(block, color);
        last = { block, color };
      }
      const { texture, border } = painting!;
      const { corner, material } = text;
      const { rect } = node;
      const area = { x: corner.x - rect.x - border, y: rect.y + rect.height - corner.y - border, width: texture.width, height: texture.height };
      const display = view.update({ texture, area, node, material, ready: () => text.redraw() });
      display.roundPixels = true;
      display.tint = color === node.color ? 0xffffff : node.color;
      return display;
    },
    moves: () => view.moves,
    destroy(): void {
      view.destroy();
      painting?.destroy();
    },
  };
}

function spelledText(text: TextDrawable, letters: Letters) {
  const box = new Container();
  const letterOf = (char: string, { style }: Run, color: number): Letter | undefined => {
    const { font, size } = style;
    if (!font?.glyphs) return letters.get(char, style, color);
    const glyph = font.glyphs.get(char);
    if (!glyph) return undefined;
    const scale = size / font.glyphSize;
    const texture = pictures.texture(glyph.frame, () => text.redraw());
    const [width, height] = [glyph.frame.width * scale, glyph.frame.height * scale];
    return { texture, x: glyph.x * scale, y: glyph.y * scale - size / 2, width, height, advance: glyph.advance * scale };
  };
  return {
    update(node: Node, block: TextBlock, color: number): Container {
      const { corner } = text;
      const { resolution } = letters;
      const whole = (length: number): number => Math.round(length * resolution) / resolution;
      box.position.set(corner.x, -corner.y);
      let count = 0;
      for (const run of block.runs) {
        let { x } = run;
        for (const char of run.text) {
          const letter = letterOf(char, run, color);
          if (!letter) continue;
          const sprite = (box.children[count] as Sprite | undefined) ?? box.addChild(new Sprite({ roundPixels: true }));
          sprite.texture = letter.texture;
          sprite.setSize(letter.width, letter.height);
          sprite.position.set(whole(x + letter.x), whole(run.y + letter.y));
          sprite.tint = run.style.font?.glyphs || color !== node.color ? node.color : 0xffffff;
          x += letter.advance;
          count++;
        }
      }
      for (const spare of box.children.slice(count)) spare.destroy();
      return box;
    },
    destroy: (): void => box.destroy({ children: true }),
  };
}
