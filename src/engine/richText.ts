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
  text.replace(/&(?:#(\d+)|(\w+));/g, (entity, code, name) => (code ? String.fromCodePoint(Number(code)) : (ENTITIES[name] ?? entity)));

/** "#ff8800", "0xff8800", "ff8800", "#f80" or a name; alpha digits are ignored. */
export function parseTextColor(text: string): number | undefined {
  const hex = /^(?:#|0x)?([0-9a-f]{3,8})$/i.exec(text)?.[1];
  if (!hex) return COLORS[text.toLowerCase()];
  if (hex.length < 6) return Number.parseInt([...hex.slice(0, 3)].map((digit) => digit + digit).join(""), 16);
  return Number.parseInt(hex.slice(0, 6), 16);
}

/** Reads the attributes of `<tag=value name=value name='a value'>`; surplus equals signs and blanks are allowed. */
function attributesOf(tag: string): Record<string, string> {
  const attributes: Record<string, string> = {};
  for (const { groups } of tag.matchAll(/(?<name>[\w-]+)\s*=[\s=]*(?:"(?<double>[^"]*)"|'(?<single>[^']*)'|(?<bare>[^\s"']+))/g)) {
    const { name, double, single, bare } = groups!;
    attributes[name!.toLowerCase()] ??= unescape(double ?? single ?? bare ?? "");
  }
  return attributes;
}

/**
 * Reads a text with the tags color, size, outline, b, i, u, on, br and img. What is not a tag stays text, and a
 * closing tag ends the last open one of its kind, whatever stands between.
 */
export function parseRichText(text: string, base: TextStyle): Span[] {
  const spans: Span[] = [];
  const openTags: ({ kind: Kind } & TagEffect)[] = [];
  let style = base;
  let click: Span["click"];
  const applyOpenTags = (): void => {
    style = Object.assign({}, base, ...openTags.map((tag) => tag.style));
    click = openTags.findLast((tag) => tag.click)?.click;
  };
  const write = (part: string): void => {
    if (part) spans.push({ text: part, style, click });
  };

  let readLength = 0;
  for (const match of text.matchAll(/<(\/?)\s*([a-z]+)\b([^<>]*)>/gi)) {
    const [tag, slash, word, attributes] = match as unknown as [string, string, string, string];
    const isClosing = slash !== "";
    const name = word.toLowerCase();
    const kind = Object.entries(KINDS).find(([start]) => name.startsWith(start))?.[1];
    const isTag = isClosing ? kind !== undefined : name === kind || name === "br" || name === "img";
    if (!isTag) continue;
    write(unescape(text.slice(readLength, match.index)));
    readLength = match.index + tag.length;

    if (name === "br") write("\n");
    else if (name === "img") {
      if (isClosing) continue;
      const { src = "", width: widthText = "", height: heightText = "" } = attributesOf(attributes.replace(/\/\s*$/, ""));
      const height = Number.parseFloat(heightText) || style.size;
      const width = Number.parseFloat(widthText) || height;
      spans.push({ text: "", style, click, picture: { src, width, height } });
    } else if (isClosing) {
      const index = openTags.findLastIndex((openTag) => openTag.kind === kind);
      if (index >= 0) openTags.splice(index, 1);
    } else openTags.push({ kind: kind!, ...effectOf(kind!, attributesOf(word + attributes), base) });
    applyOpenTags();
  }
  write(unescape(text.slice(readLength)));
  return spans;
}

/** What a tag does to the text within it. */
interface TagEffect {
  style?: Partial<TextStyle>;
  click?: Span["click"];
}

function effectOf(kind: Kind, attributes: Record<string, string>, base: TextStyle): TagEffect {
  switch (kind) {
    case "color": {
      const color = parseTextColor(attributes.color ?? "");
      return color === undefined ? {} : { style: { color } };
    }
    case "size":
      return { style: { size: Number.parseFloat(attributes.size ?? "") || base.size } };
    case "outline": {
      const color = parseTextColor(attributes.color ?? attributes.outline ?? "") ?? 0;
      return { style: { outline: { color, width: Number.parseFloat(attributes.width ?? "") || 1 } } };
    }
    case "on":
      return { click: { handler: attributes.click ?? "", param: attributes.param ?? "" } };
    default:
      return { style: { [{ b: "bold", i: "italic", u: "underline" }[kind]]: true } };
  }
}
