import type { Span, TextStyle } from "./text";

/** Colours that texts call by name. */
const COLORS: Record<string, number> = {
  black: 0x000000,
  white: 0xffffff,
  red: 0xff0000,
  green: 0x008000,
  blue: 0x0000ff,
  yellow: 0xffff00,
  orange: 0xffa500,
  gray: 0x808080,
  grey: 0x808080,
};

const ENTITIES: Record<string, string> = { lt: "<", gt: ">", amp: "&", quot: '"', apos: "'", nbsp: "\u00a0" };

/** Tags by their first letters, so that a misspelt closing tag still finds the tag that it means. */
const KINDS = { c: "color", s: "size", ou: "outline", on: "on", b: "b", i: "i", u: "u" } as const;

type Kind = (typeof KINDS)[keyof typeof KINDS];

/** Escapes a text, such as one typed by players, so that it shows literally. */
export const escapeRichText = (text: string): string =>
  text.replace(/[<>&"']/g, (char) => `&${Object.keys(ENTITIES).find((name) => ENTITIES[name] === char)};`);

const unescape = (text: string): string =>
  text.replace(/&(?:#(\d+)|(\w+));/g, (all, code, name: string) => (code ? String.fromCodePoint(Number(code)) : (ENTITIES[name] ?? all)));

/** "#ff8800", "0xff8800", "ff8800", "#f80" or a name; alpha digits are ignored. */
export function parseTextColor(text: string): number | undefined {
  const hex = /^(?:#|0x)?([0-9a-f]{3,8})$/i.exec(text)?.[1];
  if (!hex) return COLORS[text.toLowerCase()];
  if (hex.length < 6) return Number.parseInt([...hex.slice(0, 3)].map((digit) => digit + digit).join(""), 16);
  return Number.parseInt(hex.slice(0, 6), 16);
}

/** Reads the attributes of `<tag=value name=value name='a value'>`; surplus equals signs and blanks are allowed. */
function attributes(tag: string): Record<string, string> {
  const found: Record<string, string> = {};
  for (const [, name, double, single, plain] of tag.matchAll(/([\w-]+)\s*=[\s=]*(?:"([^"]*)"|'([^']*)'|([^\s"']+))/g)) {
    found[name!.toLowerCase()] ??= unescape(double ?? single ?? plain ?? "");
  }
  return found;
}

/**
 * Reads a text with the tags color, size, outline, b, i, u, on, br and img. What is not a tag stays text, and a
 * closing tag ends the last open one of its kind, whatever stands between.
 */
export function parseRichText(text: string, base: TextStyle): Span[] {
  const spans: Span[] = [];
  const open: { kind: Kind; style?: Partial<TextStyle>; click?: Span["click"] }[] = [];
  let style = base;
  let click: Span["click"];
  const refresh = (): void => {
    style = Object.assign({}, base, ...open.map((tag) => tag.style));
    click = open.findLast((tag) => tag.click)?.click;
  };
  const write = (part: string): void => {
    if (part) spans.push({ text: part, style, click });
  };

  let from = 0;
  for (const match of text.matchAll(/<(\/?)\s*([a-z]+)\b([^<>]*)>/gi)) {
    const [all, closing, word, rest] = match as unknown as [string, string, string, string];
    const name = word.toLowerCase();
    const kind = Object.entries(KINDS).find(([start]) => name.startsWith(start))?.[1];
    const known = closing ? kind : name === kind || name === "br" || name === "img";
    if (!known) continue;
    write(unescape(text.slice(from, match.index)));
    from = match.index + all.length;

    if (name === "br") write("\n");
    else if (name === "img") {
      if (closing) continue;
      const { src = "", width, height } = attributes(rest.replace(/\/\s*$/, ""));
      const high = Number.parseFloat(height ?? "") || style.size;
      spans.push({ text: "", style, click, picture: { src, width: Number.parseFloat(width ?? "") || high, height: high } });
    } else if (closing) {
      const index = open.findLastIndex((tag) => tag.kind === kind);
      if (index >= 0) open.splice(index, 1);
    } else open.push({ kind: kind!, ...opened(kind!, attributes(word + rest), base) });
    refresh();
  }
  write(unescape(text.slice(from)));
  return spans;
}

function opened(kind: Kind, given: Record<string, string>, base: TextStyle): { style?: Partial<TextStyle>; click?: Span["click"] } {
  switch (kind) {
    case "color": {
      const color = parseTextColor(given.color ?? "");
      return color === undefined ? {} : { style: { color } };
    }
    case "size":
      return { style: { size: Number.parseFloat(given.size ?? "") || base.size } };
    case "outline": {
      const color = parseTextColor(given.color ?? given.outline ?? "") ?? 0;
      return { style: { outline: { color, width: Number.parseFloat(given.width ?? "") || 1 } } };
    }
    case "on":
      return { click: { handler: given.click ?? "", param: given.param ?? "" } };
    default:
      return { style: { [{ b: "bold", i: "italic", u: "underline" }[kind]]: true } };
  }
}
