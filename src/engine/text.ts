import { State } from "@/extension/basecore/state";
import type { Font } from "./Font";

export interface TextStyle {
  /** The system's font if missing. */
  font?: Font | null;
  size: number;
  bold?: boolean;
  italic?: boolean;
  underline?: boolean;
  /** Without one the text takes the node's colour. */
  color?: number;
  outline?: { color: number; width: number };
}

/** A stretch of text in one style, or a picture within the text. */
export interface Span {
  text: string;
  style: TextStyle;
  picture?: { src: string; width: number; height: number };
  /** The handler that a tap calls, with its parameter. */
  click?: { handler: string; param: string };
}

/** A span's part on one line; x and y are its left and middle, measured from the upper left corner of the text. */
export interface Run extends Span {
  x: number;
  y: number;
  width: number;
  /** The height of its line. */
  height: number;
}

export interface TextBlock {
  width: number;
  height: number;
  runs: Run[];
  /** A word was too long for a line. */
  hasSplitWord?: boolean;
}

interface Lines extends TextBlock {
  /** Width of each line. */
  widths: number[];
}

/** Measures a line of text without line breaks. */
export type TextMeasure = (text: string, style: TextStyle) => number;

/** Han characters and other wide ones are as wide as the font is high, the rest about half of that. */
const fixedMeasure: TextMeasure = (text, { size }) => {
  let units = 0;
  for (const char of text) units += char.codePointAt(0)! > 0x2e80 ? 1 : 0.55;
  return units * size;
};

/** Measures text as the browser draws it. */
function browserMeasure(): TextMeasure {
  const context = document.createElement("canvas").getContext("2d")!;
  return (text, style) => {
    context.font = cssFont(style);
    return context.measureText(text).width;
  };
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

export const cssFont = ({ font, size, bold, italic }: TextStyle): string =>
  `${italic ? "italic " : ""}${bold ? "bold " : ""}${size}px ${fontFamily(font)}`;

const measure = new State<TextMeasure>(() => (typeof document === "undefined" ? fixedMeasure : browserMeasure()));

/** The text measurement: the browser's, or fixed metrics where there is none. */
export const textMeasure = {
  width: (text: string, style: TextStyle): number => style.font?.width(text, style.size) ?? measure.value(text, style),
  use(newMeasure: TextMeasure): void {
    measure.value = newMeasure;
  },
};

const CLOSING = /[，。、！？；：）》】」』”’…,.!?:;)%]*/u.source;

/** A last line this many times shorter than the widest one is too short. */
const SHORT_LINE = 3;

const ONLY_PUNCTUATION = new RegExp(`^${CLOSING}$`, "u");

/** Matches what a line break can't split: a word or a character that stands alone, with its closing punctuation. */
const pieces = (alone: string): RegExp => new RegExp(`(?:[^\\s${alone}]+|[${alone}])${CLOSING}\\s*|\\s+`, "gu");

export const WordRule = {
  /** Lines may break between wide characters. */
  Common: pieces("\\u2e80-\\u{10ffff}"),
  /** Lines break only between Korean words, not within them. */
  Korean: pieces("\\u2e80-\\uabff\\ud7a4-\\u{10ffff}"),
};

const rule = new State(() => WordRule.Common);

/** Sets the line breaking rule of all texts from now on. */
export function useWordRule(words: RegExp): void {
  rule.value = words;
}

export interface TextOptions {
  /** Longer lines are broken; 0 for no limit. */
  maxWidth?: number;
  /** 0 takes the highest text of the line. */
  lineHeight?: number;
  align?: "left" | "center" | "right";
}

/** Splits text into visible characters; an emoji may consist of several code points. */
const graphemes = new Intl.Segmenter();

/** Lays out text. Centred lines are balanced when the last one would be very short. */
export function layOut(spans: readonly Span[], options: TextOptions = {}): TextBlock {
  let best = breakLines(spans, options);
  const { width, widths, hasSplitWord } = best;
  const isBalanced = widths.length < 2 || widths.at(-1)! > width / SHORT_LINE;
  if (isBalanced || hasSplitWord || !options.maxWidth || options.align !== "center") return best;
  // Looks for the smallest width with as many lines.
  let low = width / 2;
  let high = width;
  for (let i = 0; i < 5; i++) {
    const maxWidth = (low + high) / 2;
    const narrower = breakLines(spans, { ...options, maxWidth });
    if (narrower.hasSplitWord || narrower.widths.length > widths.length) low = maxWidth;
    else {
      high = maxWidth;
      best = narrower;
    }
  }
  return best;
}

/** Breaks spans into lines and places them. */
function breakLines(spans: readonly Span[], { maxWidth = 0, lineHeight = 0, align = "left" }: TextOptions): Lines {
  const lines: Run[][] = [[]];
  /** Width of the last line so far. */
  let lineWidth = 0;
  let hasSplitWord = false;
  const append = (span: Span, width: number): void => {
    const line = lines.at(-1)!;
    const lastRun = line.at(-1);
    if (lastRun && !span.picture && !lastRun.picture && lastRun.style === span.style && lastRun.click === span.click) {
      lastRun.text += span.text;
      lastRun.width += width;
    } else line.push({ ...span, x: lineWidth, y: 0, width, height: 0 });
    lineWidth += width;
  };
  const breakLine = (): void => {
    lines.push([]);
    lineWidth = 0;
  };
  /** Appends a text that mustn't be broken, on a new line if it doesn't fit. One that is longer than a line is split all the same. */
  const appendWord = (span: Span, text: string): void => {
    const width = textMeasure.width(text, span.style);
    const visibleWidth = maxWidth && lineWidth + width > maxWidth ? textMeasure.width(text.trimEnd(), span.style) : 0;
    const letters = visibleWidth > maxWidth ? [...graphemes.segment(text)] : [];
    if (letters.length > 1) {
      hasSplitWord = true;
      for (const { segment } of letters) appendWord(span, segment);
      return;
    }
    // No line begins with a comma, not even behind a picture.
    const staysOnLine = lineWidth <= maxWidth && ONLY_PUNCTUATION.test(text.trimEnd());
    if (lineWidth && lineWidth + visibleWidth > maxWidth && !staysOnLine) breakLine();
    append({ ...span, text }, width);
  };

  for (const span of spans) {
    if (span.picture) {
      if (maxWidth && lineWidth && lineWidth + span.picture.width > maxWidth) breakLine();
      append(span, span.picture.width);
      continue;
    }
    span.text.split("\n").forEach((paragraph, i) => {
      if (i) breakLine();
      if (!paragraph && !lines.at(-1)!.length) append({ ...span, text: "" }, 0);
      else if (maxWidth) for (const word of paragraph.match(rule.value) ?? []) appendWord(span, word);
      else if (paragraph) append({ ...span, text: paragraph }, textMeasure.width(paragraph, span.style));
    });
  }

  const widths = lines.map((line) => {
    const lastRun = line.at(-1);
    if (!lastRun) return 0;
    if (lines.length > 1 && /\s$/.test(lastRun.text)) {
      lastRun.text = lastRun.text.trimEnd();
      lastRun.width = textMeasure.width(lastRun.text, lastRun.style);
    }
    return lastRun.x + lastRun.width;
  });
  const width = Math.max(...widths);
  let height = 0;
  lines.forEach((line, i) => {
    const currentLineHeight = lineHeight || Math.max(0, ...line.map((run) => run.picture?.height ?? run.style.size * 1.25));
    const shift = (width - widths[i]!) * { left: 0, center: 0.5, right: 1 }[align];
    for (const run of line) Object.assign(run, { x: run.x + shift, y: height + currentLineHeight / 2, height: currentLineHeight });
    height += currentLineHeight;
  });
  return { width, height, runs: lines.flat(), hasSplitWord, widths };
}
