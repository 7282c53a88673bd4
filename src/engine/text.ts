import { State } from "@/extension/basecore/state";

export interface TextStyle {
  fontFamily: string;
  fontSize: number;
  bold?: boolean;
  italic?: boolean;
}

/** Measures a line of text without line breaks. */
export type TextMeasure = (text: string, style: TextStyle) => number;

/** Han characters and other wide ones are as wide as the font is high, the rest half of that. */
const fixed: TextMeasure = (text, { fontSize }) => {
  let units = 0;
  for (const char of text) units += char > "\u2e80" ? 1 : 0.55;
  return units * fontSize;
};

/** As the browser draws it. */
function real(): TextMeasure {
  const context = document.createElement("canvas").getContext("2d")!;
  return (text, style) => {
    context.font = cssFont(style);
    return context.measureText(text).width;
  };
}

export const SYSTEM_FONT = '"PingFang SC", "Noto Sans CJK SC", "Noto Sans SC", "Microsoft YaHei", sans-serif';

export const cssFont = ({ fontFamily, fontSize, bold, italic }: TextStyle): string =>
  `${italic ? "italic " : ""}${bold ? "bold " : ""}${fontSize}px ${fontFamily || SYSTEM_FONT}`;

const measure = new State<TextMeasure>(() => (typeof document === "undefined" ? fixed : real()));

/** The text measurement: the browser's, or fixed metrics where there is none. */
export const textMeasure = {
  width: (text: string, style: TextStyle): number => measure.value(text, style),
  use: (port: TextMeasure): void => void (measure.value = port),
};

/** Breaks a text into lines no wider than `width`: between words, or anywhere in Chinese text. */
export function wrap(text: string, style: TextStyle, width: number): string[] {
  const lines: string[] = [];
  for (const paragraph of text.split("\n")) {
    let line = "";
    for (const piece of paragraph.match(/[\w.,:;!?'"%()/+-]+\s*|\s+|./gu) ?? [""]) {
      if (line && textMeasure.width(line + piece.trimEnd(), style) > width) {
        lines.push(line.trimEnd());
        line = "";
      }
      line += piece;
    }
    lines.push(line.trimEnd());
  }
  return lines;
}
