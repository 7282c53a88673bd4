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
      const splitsColors = !!material && !!effects[material.effect]!.splitsTexts;
      // A text all of one colour is drawn white and tinted, so that its colour can change at every frame.
      const hasOwnColors = block.runs.some(({ style }) => style.color !== undefined || style.outline);
      const color = hasOwnColors ? node.color : 0xffffff;
      const isSpelled = block.runs.every(({ style, text }) => style.font?.glyphs || (!material && !style.underline && NUMBER.test(text)));
      return isSpelled ? spelled.update(node, block, color) : painted.update(node, block, color, splitsColors);
    },
    isAnimated: () => painted.isAnimated() || spelled.isAnimated(),
    destroy() {
      painted.destroy();
      spelled.destroy();
    },
  };
}

function paintedText(text: TextDrawable, resolution: number) {
  const view = new View();
  let painting: Painting | undefined;
  /** What `painting` shows. */
  let last: { block: TextBlock; color: number; splitsColors: boolean } | undefined;
  return {
    update(node: Node, block: TextBlock, color: number, splitsColors: boolean): Container | undefined {
      if (block !== last?.block || color !== last.color || splitsColors !== last.splitsColors) {
        painting ??= new Painting(resolution);
        painting.paint(splitsColors ? splitColors(block) : block, color);
        last = { block, color, splitsColors };
      }
      const { texture, border } = painting!;
      const { corner, material } = text;
      const { rect } = node;
      const x = corner.x - rect.x - border;
      const y = rect.y + rect.height - corner.y - border;
      const area = { x, y, width: texture.width, height: texture.height };
      const display = view.update({ texture, area, node, material, ready: () => text.redraw() });
      display.roundPixels = true;
      display.tint = splitsColors || color === node.color ? 0xffffff : node.color;
      return display;
    },
    isAnimated: () => view.isAnimated,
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
    return {
      texture,
      x: glyph.x * scale,
      y: glyph.y * scale - size / 2,
      width: glyph.frame.width * scale,
      height: glyph.frame.height * scale,
      advance: glyph.advance * scale,
    };
  };
  return {
    update(node: Node, block: TextBlock, color: number): Container {
      const { corner, material } = text;
      const { rect } = node;
      const left = corner.x - rect.x;
      const top = rect.y + rect.height - corner.y;
      const { resolution } = letters;
      const toWholePixels = (length: number): number => Math.round(length * resolution) / resolution;
      let count = 0;
      // Runs with an outline are drawn again without it, since an outline mustn't cover the letter before.
      const outlined = block.runs.filter(({ style }) => style.outline && !style.font?.glyphs);
      for (const [i, run] of [...block.runs, ...outlined].entries()) {
        let { x } = run;
        for (const char of run.text) {
          const letter = letterOf(char, run, color, i >= block.runs.length);
          if (!letter) continue;
          const { texture, width, height } = letter;
          const area = { x: left + toWholePixels(x + letter.x), y: top + toWholePixels(run.y + letter.y), width, height };
          const view = (views[count] ??= new View());
          const display = view.update({ texture, area, node, material, ready });
          if (box.children[count] !== display) box.addChildAt(display, count);
          display.roundPixels = true;
          display.tint = run.style.font?.glyphs || color !== node.color ? node.color : 0xffffff;
          x += letter.advance;
          count++;
        }
      }
      for (const unusedView of views.splice(count)) unusedView.destroy();
      return box;
    },
    isAnimated: () => views.some((view) => view.isAnimated),
    destroy(): void {
      for (const view of views) view.destroy();
      box.destroy();
    },
  };
}
