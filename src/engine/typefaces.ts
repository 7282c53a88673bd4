import { State } from "@/extension/basecore/state";
import type { Font } from "./Font";

/** What a text's width depends on. */
export interface FontStyle {
  /** The system's font if missing. */
  font?: Font | null;
  size: number;
  bold?: boolean;
  italic?: boolean;
}

/** Has digits and Latin letters; system fonts draw the rest. */
export const GAME_FONT = "Dog Heroes";

/** System fonts by region, since regions write the same characters differently. */
export const Typefaces = {
  Simplified: '"PingFang SC", "Noto Sans CJK SC", "Noto Sans SC", "Microsoft YaHei"',
  Traditional: '"PingFang TC", "Noto Sans CJK TC", "Noto Sans TC", "Microsoft JhengHei"',
};

const typefaces = new State(() => Typefaces.Simplified);

/** Sets the typefaces of all texts from now on. */
export function useTypefaces(names: string): void {
  typefaces.value = names;
}

export const fontFamily = (font?: Font | null): string =>
  `${font ? `"${font.family}", ` : ""}"${GAME_FONT}", ${typefaces.value}, sans-serif`;

export const cssFont = ({ font, size, bold, italic }: FontStyle): string =>
  `${italic ? "italic " : ""}${bold ? "bold " : ""}${size}px ${fontFamily(font)}`;

/** Rises once the game's letters have come. All texts are then laid out anew. */
export const lateFonts = new State(() => 0);

/** Returns the width of a text without line breaks. */
export const textWidth = (text: string, style: FontStyle): number => style.font?.width(text, style.size) ?? measure.value(text, style);

const measure = new State(() => (typeof document === "undefined" ? fixedMeasure : browserMeasure()));

type Measure = (text: string, style: FontStyle) => number;

/** Texts measured on one canvas. Browsers remember each of them for as long as a canvas lives that never draws. */
const MAX_MEASURED = 2000;

/** Measures text as the browser draws it. */
function browserMeasure(): Measure {
  let context!: CanvasRenderingContext2D;
  let measured = MAX_MEASURED;
  return (text, style) => {
    if (measured === MAX_MEASURED) {
      context = document.createElement("canvas").getContext("2d")!;
      measured = 0;
    }
    measured++;
    context.font = cssFont(style);
    return context.measureText(text).width;
  };
}

/** For where there is no browser: Han characters and other wide ones are as wide as the font is high, the rest about half of that. */
const fixedMeasure: Measure = (text, { size }) => {
  let units = 0;
  for (const char of text) units += char.codePointAt(0)! > 0x2e80 ? 1 : 0.55;
  return units * size;
};
