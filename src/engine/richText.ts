import type { Span, TextStyle } from "./text";

/**
 * Reads a text with the tags color, size, outline, b, i, u, on, br and img. What is not a tag stays text, and a
 * closing tag ends the last open one of its kind, whatever stands between.
 */
export function parseRichText(text: string, base: TextStyle): Span[] {
  const spans: Span[] = [];
  let openTags: OpenTag[] = [];
  const currentStyle = (): TextStyle => Object.assign({}, base, ...openTags.map((tag) => tag.style)) as TextStyle;
  const add = (part: string, picture?: Span["picture"]): void => {
    spans.push({ text: part, picture, style: currentStyle(), click: openTags.findLast((tag) => tag.click)?.click });
  };
  const addText = (part: string): void => {
    if (part) add(unescape(part));
  };

  let readLength = 0;
  for (const match of text.matchAll(TAG)) {
    const [tag, slash, word, rest] = match as unknown as [string, string, string, string];
    const name = slash ? closedTag(word.toLowerCase()) : word.toLowerCase();
    const effectOf = EFFECTS.get(name);
    if (!effectOf && name !== "br" && name !== "img") continue;
    addText(text.slice(readLength, match.index));
    readLength = match.index + tag.length;

    if (name === "br") add("\n");
    else if (slash) {
      const lastTag = openTags.findLast((openTag) => openTag.name === name);
      openTags = openTags.filter((openTag) => openTag !== lastTag);
    } else if (effectOf) openTags.push({ name, ...effectOf(attributesOf(word + rest), base) });
    else add("", pictureOf(rest, currentStyle().size));
  }
  addText(text.slice(readLength));
  return spans;
}

/** Escapes a text, such as one typed by players, so that it shows literally. */
export const escapeRichText = (text: string): string =>
  text.replace(/[<>&"']/g, (char) => `&${[...ENTITIES].find(([, meant]) => meant === char)![0]};`);

/** "#ff8800", "0xff8800", "ff8800", "#f80" or a name; alpha digits are ignored. */
export function parseTextColor(text: string): number | undefined {
  const hex = /^(?:#|0x)?([0-9a-f]{3,8})$/i.exec(text)?.[1];
  if (!hex) return COLORS.get(text.toLowerCase());
  if (hex.length < 6) return Number.parseInt([...hex.slice(0, 3)].map((digit) => digit + digit).join(""), 16);
  return Number.parseInt(hex.slice(0, 6), 16);
}

/** What a tag does to the text within it. */
interface TagEffect {
  style?: Partial<TextStyle>;
  click?: Span["click"];
}

interface OpenTag extends TagEffect {
  name: string;
}

type Attributes = Partial<Record<string, string>>;

const EFFECTS = new Map<string, (attributes: Attributes, base: TextStyle) => TagEffect>([
  ["b", () => ({ style: { bold: true } })],
  ["i", () => ({ style: { italic: true } })],
  ["u", () => ({ style: { underline: true } })],
  ["size", ({ size = "" }, base) => ({ style: { size: Number.parseFloat(size) || base.size } })],
  [
    "color",
    (attributes) => {
      const color = parseTextColor(attributes.color ?? "");
      return color === undefined ? {} : { style: { color } };
    },
  ],
  [
    "outline",
    ({ outline = "", color = outline, width = "" }) => ({
      style: { outline: { color: parseTextColor(color) ?? 0, width: Number.parseFloat(width) || 1 } },
    }),
  ],
  ["on", ({ click = "", param = "" }) => ({ click: { handler: click, param } })],
]);

/** The tags that closing ones mean, by their first letters: texts have `</c>` for `</color>`, and `</outlione>`. */
const CLOSED_TAGS = Object.entries({ c: "color", s: "size", ou: "outline", on: "on", b: "b", i: "i", u: "u" });

const closedTag = (word: string): string =>
  word === "br" || word === "img" ? word : (CLOSED_TAGS.find(([start]) => word.startsWith(start))?.[1] ?? "");

function pictureOf(tag: string, fontSize: number): Span["picture"] {
  // The slash at the end of `<img src=a/b/>` isn't part of the path.
  const { src = "", width = "", height = "" } = attributesOf(tag.replace(/\/\s*$/, ""));
  const pictureHeight = Number.parseFloat(height) || fontSize;
  return { src, width: Number.parseFloat(width) || pictureHeight, height: pictureHeight };
}

/** A tag: its slash if it's a closing one, its name, and the rest. */
const TAG = /<(\/?)\s*([a-z]+)\b([^<>]*)>/gi;

/** A name and its value, with or without quotes. Surplus equals signs and blanks are allowed. */
const ATTRIBUTE = /([\w-]+)\s*=[\s=]*("[^"]*"|'[^']*'|[^\s"']+)/g;

/** Reads the attributes of a tag such as `color=#ff8800` or `on click='jump'`. The first one of a name counts. */
function attributesOf(tag: string): Attributes {
  const attributes: Attributes = {};
  for (const [, name, value] of tag.matchAll(ATTRIBUTE)) attributes[name!.toLowerCase()] ??= unescape(value!.replace(/^["']|["']$/g, ""));
  return attributes;
}

const ENTITIES = new Map(Object.entries({ lt: "<", gt: ">", amp: "&", quot: '"', apos: "'", nbsp: "\u00a0" }));

const LAST_CODE_POINT = 0x10ffff;

/** Replaces entities such as `&lt;` or `&#39;`. Those that mean no character stay. */
const unescape = (text: string): string =>
  text.replace(/&(?:#(\d+)|(\w+));/g, (entity, code, name) =>
    Number(code) <= LAST_CODE_POINT ? String.fromCodePoint(Number(code)) : (ENTITIES.get(name) ?? entity),
  );

/** Colours that texts call by name. */
const COLORS = new Map([
  ["black", 0x000000],
  ["white", 0xffffff],
  ["red", 0xff0000],
  ["green", 0x008000],
  ["blue", 0x0000ff],
  ["yellow", 0xffff00],
  ["orange", 0xffa500],
  ["gray", 0x808080],
  ["grey", 0x808080],
]);
