import { State } from "@/extension/basecore/state";
import { type FontStyle, textWidth } from "./typefaces";

export interface TextStyle extends FontStyle {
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

export interface TextOptions {
  /** Longer lines are broken; 0 for no limit. */
  maxWidth?: number;
  /** 0 takes the highest text of the line. */
  lineHeight?: number;
  align?: "left" | "center" | "right";
}

/** Lays out text. Centred lines are balanced when the last one would be very short. */
export function layOut(spans: readonly Span[], options: TextOptions = {}): TextBlock {
  const block = layOutLines(spans, options);
  const { width, lineWidths, hasSplitWord } = block;
  const isLastLineShort = lineWidths.length > 1 && lineWidths.at(-1)! <= width / SHORT_LINE;
  const canBeNarrower = options.align === "center" && !!options.maxWidth && !hasSplitWord;
  return isLastLineShort && canBeNarrower ? balance(spans, options, block) : block;
}

const CLOSING = /[，。、！？；：）》】」』”’…,.!?:;)%]*/u.source;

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

/** A last line this many times shorter than the widest one is too short. */
const SHORT_LINE = 3;
/** Halvings of the range in which a balanced text's width lies. */
const BALANCING_STEPS = 5;
/** Height of a line, in sizes of its text. */
const LINE_HEIGHT = 1.25;
/** Share of a line's free space that lies before its text. */
const SPACE_BEFORE = { left: 0, center: 0.5, right: 1 };

interface Lines extends TextBlock {
  lineWidths: number[];
}

/** Narrows the text to the smallest width that takes no more lines. */
function balance(spans: readonly Span[], options: TextOptions, block: Lines): TextBlock {
  let best = block;
  let low = block.width / 2;
  let high = block.width;
  for (let i = 0; i < BALANCING_STEPS; i++) {
    const maxWidth = (low + high) / 2;
    const narrower = layOutLines(spans, { ...options, maxWidth });
    if (narrower.hasSplitWord || narrower.lineWidths.length > block.lineWidths.length) low = maxWidth;
    else {
      high = maxWidth;
      best = narrower;
    }
  }
  return best;
}

/** Breaks spans into lines and places them. */
function layOutLines(spans: readonly Span[], { maxWidth = 0, lineHeight = 0, align = "left" }: TextOptions): Lines {
  const breaker = new LineBreaker(maxWidth || Infinity);
  for (const span of spans) breaker.add(span);
  const { lines, hasSplitWord } = breaker;
  if (lines.length > 1) lines.forEach(trimEnd);
  const lineWidths = lines.map((line) => {
    const lastRun = line.at(-1);
    return lastRun ? lastRun.x + lastRun.width : 0;
  });
  const width = Math.max(...lineWidths);
  let height = 0;
  lines.forEach((line, i) => {
    const currentLineHeight = lineHeight || Math.max(0, ...line.map((run) => run.picture?.height ?? run.style.size * LINE_HEIGHT));
    const shift = (width - lineWidths[i]!) * SPACE_BEFORE[align];
    for (const run of line) Object.assign(run, { x: run.x + shift, y: height + currentLineHeight / 2, height: currentLineHeight });
    height += currentLineHeight;
  });
  return { width, height, runs: lines.flat(), hasSplitWord, lineWidths };
}

/** Removes blanks at a line's end, which would count when it's aligned. */
function trimEnd(line: readonly Run[]): void {
  const run = line.at(-1);
  if (!run || !/\s$/.test(run.text)) return;
  run.text = run.text.trimEnd();
  run.width = textWidth(run.text, run.style);
}

const ONLY_PUNCTUATION = new RegExp(`^${CLOSING}$`, "u");

const graphemes = "Segmenter" in Intl ? new Intl.Segmenter() : undefined;

/** Splits text into visible characters; an emoji may consist of several code points, which older browsers take apart. */
export const lettersOf = (text: string): string[] =>
  graphemes ? Array.from(graphemes.segment(text), ({ segment }) => segment) : [...text];

/** Fills one line after another. */
class LineBreaker {
  readonly lines: Run[][] = [[]];
  hasSplitWord = false;
  /** Width of the last line so far. */
  private lineWidth = 0;

  constructor(private readonly maxWidth: number) {}

  add(span: Span): void {
    if (span.picture) {
      if (this.lineWidth && this.lineWidth + span.picture.width > this.maxWidth) this.breakLine();
      return this.append(span, span.picture.width);
    }
    span.text.split("\n").forEach((text, i) => {
      if (i) this.breakLine();
      this.addParagraph({ ...span, text });
    });
  }

  private addParagraph(span: Span): void {
    if (!span.text && this.lines.at(-1)!.length) return;
    // An empty text gives an empty line its height.
    if (!span.text || this.maxWidth === Infinity) return this.append(span, textWidth(span.text, span.style));
    for (const text of span.text.match(rule.value) ?? []) this.addWord({ ...span, text });
  }

  /** Adds a text that mustn't be broken, on a new line if it doesn't fit. One that is longer than a line is split all the same. */
  private addWord(word: Span): void {
    const width = textWidth(word.text, word.style);
    if (this.lineWidth + width > this.maxWidth) {
      const visibleText = word.text.trimEnd();
      const visibleWidth = textWidth(visibleText, word.style);
      const letters = visibleWidth > this.maxWidth ? lettersOf(word.text) : [];
      if (letters.length > 1) {
        this.hasSplitWord = true;
        for (const text of letters) this.addWord({ ...word, text });
        return;
      }
      // No line begins with a comma, not even behind a picture.
      const staysOnLine = this.lineWidth <= this.maxWidth && ONLY_PUNCTUATION.test(visibleText);
      if (this.lineWidth && this.lineWidth + visibleWidth > this.maxWidth && !staysOnLine) this.breakLine();
    }
    this.append(word, width);
  }

  private breakLine(): void {
    this.lines.push([]);
    this.lineWidth = 0;
  }

  private append(span: Span, width: number): void {
    const line = this.lines.at(-1)!;
    const lastRun = line.at(-1);
    if (lastRun && !span.picture && !lastRun.picture && lastRun.style === span.style && lastRun.click === span.click) {
      lastRun.text += span.text;
      lastRun.width += width;
    } else line.push({ ...span, x: this.lineWidth, y: 0, width, height: 0 });
    this.lineWidth += width;
  }
}
