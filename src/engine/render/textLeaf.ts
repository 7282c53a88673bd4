import { Container } from "pixi.js";
import type { TextDrawable } from "../components/Label";
import type { Node } from "../Node";
import { effects } from "../effects";
import type { Run, TextBlock, TextStyle } from "../text";
import type { Leaf } from "./leaves";
import { type Letter, type Letters, Painting } from "./paint";
import { pictures } from "./pictures";
import { View } from "./View";

/** Matches numbers, which change often and need few different characters. */
const NUMBER = /^[\d\s.,:/%+\-xX×KMBT万亿萬億兆]*$/;

/** Numbers and picture fonts are put together from single characters; any other text is painted whole. */
export function textLeaf(text: TextDrawable, letters: Letters): Leaf {
  const painted = paintedText(text, letters.resolution);
  const spelled = spelledText(text, letters);
  return {
    update(node) {
      const { block, material } = text;
      const split = !!material && !!effects[material.effect]!.splitsTexts;
      // A text all of one colour is drawn white and tinted, so that its colour can change at every frame.
      const colored = block.runs.some(({ style }) => style.color !== undefined || style.outline);
      const color = colored ? node.color : 0xffffff;
      const spell = block.runs.every((run) => run.style.font?.glyphs || (!material && !run.style.underline && NUMBER.test(run.text)));
      return spell ? spelled.update(node, block, color) : painted.update(node, block, color, split);
    },
    isAnimated: () => painted.moves() || spelled.moves(),
    destroy() {
      painted.destroy();
      spelled.destroy();
    },
  };
}

function paintedText(text: TextDrawable, resolution: number) {
  const view = new View();
  let painting: Painting | undefined;
  let last: { block: TextBlock; color: number; split: boolean } | undefined;
  return {
    update(node: Node, block: TextBlock, color: number, split: boolean): Container | undefined {
      if (block !== last?.block || color !== last.color || split !== last.split) {
        (painting ??= new Painting(resolution)).paint(split ? splitColors(block) : block, color);
        last = { block, color, split };
      }
      const { texture, border } = painting!;
      const { corner, material } = text;
      const { rect } = node;
      const [x, y] = [corner.x - rect.x - border, rect.y + rect.height - corner.y - border];
      const area = { x, y, width: texture.width, height: texture.height };
      const display = view.update({ texture, area, node, material, ready: () => text.redraw() });
      display.roundPixels = true;
      display.tint = split || color === node.color ? 0xffffff : node.color;
      return display;
    },
    moves: () => view.isAnimated,
    destroy(): void {
      view.destroy();
      painting?.destroy();
    },
  };
}

/** Letters in black, outlines in white. */
function splitColors(block: TextBlock): TextBlock {
  const split = ({ outline, ...style }: TextStyle): TextStyle => ({
    ...style,
    color: 0,
    outline: outline && { ...outline, color: 0xffffff },
  });
  return { ...block, runs: block.runs.map((run) => ({ ...run, style: split(run.style) })) };
}

function spelledText(text: TextDrawable, letters: Letters) {
  const box = new Container();
  const views: View[] = [];
  const ready = (): void => text.redraw();
  const letterOf = (char: string, { style }: Run, color: number, bare: boolean): Letter | undefined => {
    const { font, size } = style;
    if (!font?.glyphs) return letters.get(char, style, color, bare);
    const glyph = font.glyphs.get(char);
    if (!glyph) return undefined;
    const scale = size / font.glyphSize;
    const texture = pictures.texture(glyph.frame, ready);
    const [width, height] = [glyph.frame.width * scale, glyph.frame.height * scale];
    return { texture, x: glyph.x * scale, y: glyph.y * scale - size / 2, width, height, advance: glyph.advance * scale };
  };
  return {
    update(node: Node, block: TextBlock, color: number): Container {
      const { corner, material } = text;
      const { rect } = node;
      const [left, top] = [corner.x - rect.x, rect.y + rect.height - corner.y];
      const { resolution } = letters;
      const whole = (length: number): number => Math.round(length * resolution) / resolution;
      let count = 0;
      // Runs with an outline are drawn again without it, since an outline mustn't cover the letter before.
      const outlined = block.runs.filter(({ style }) => style.outline && !style.font?.glyphs);
      for (const [i, run] of [...block.runs, ...outlined].entries()) {
        let { x } = run;
        for (const char of run.text) {
          const letter = letterOf(char, run, color, i >= block.runs.length);
          if (!letter) continue;
          const { texture, width, height } = letter;
          const area = { x: left + whole(x + letter.x), y: top + whole(run.y + letter.y), width, height };
          const display = (views[count] ??= new View()).update({ texture, area, node, material, ready });
          if (box.children[count] !== display) box.addChildAt(display, count);
          display.roundPixels = true;
          display.tint = run.style.font?.glyphs || color !== node.color ? node.color : 0xffffff;
          x += letter.advance;
          count++;
        }
      }
      for (const spare of views.splice(count)) spare.destroy();
      return box;
    },
    moves: () => views.some((view) => view.isAnimated),
    destroy(): void {
      for (const view of views) view.destroy();
      box.destroy();
    },
  };
}
