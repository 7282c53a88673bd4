import { escapeRichText } from "@/engine/richText";

export enum RichTextLabelType {
  Color = 0,
  Size = 1,
  Outline = 2,
  Bold = 3,
  Italic = 4,
  Underline = 5,
  On = 6,
  Br = 7,
  Img = 8,
}

/** A number 0xRRGGBB, or a colour as written in markup. */
export type RichTextColor = number | string;

const BROWN = 0x725035;

const colorText = (color: RichTextColor): string => (typeof color === "number" ? `#${color.toString(16).padStart(6, "0")}` : color);
const quoted = (value: unknown): string => `'${escapeRichText(String(value ?? ""))}'`;

/** Builds the markup of rich texts. */
export const RichTextUtils = {
  /**
   * Wraps a text, which may contain markup, in a tag. Texts typed by players must go through `getText`. `params` depend on the tag: a
   * colour; a size; an outline's colour and width; a link's handler and parameter; a picture's address, alignment, width and height.
   */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  decorateLabel(type: RichTextLabelType, text: string, params?: readonly any[]): string {
    const [first, second, width, height] = params ?? [];
    const color = first == null ? "" : `=${colorText(first)}`;
    switch (type) {
      case RichTextLabelType.Color:
        return `<color${color}>${text}</color>`;
      case RichTextLabelType.Size:
        return `<size=${first ?? 20}>${text}</size>`;
      case RichTextLabelType.Outline:
        return `<outline${color} width=${second ?? 1}>${text}</outline>`;
      case RichTextLabelType.Bold:
        return `<b>${text}</b>`;
      case RichTextLabelType.Italic:
        return `<i>${text}</i>`;
      case RichTextLabelType.Underline:
        return `<u>${text}</u>`;
      case RichTextLabelType.Br:
        return "<br/>";
      case RichTextLabelType.On:
        return params ? `<on click=${quoted(first)} param=${quoted(second)}>${text}</on>` : "";
      case RichTextLabelType.Img: {
        const size = width && height ? ` width=${width} height=${height}` : "";
        return params ? `<img src=${quoted(first)} align=${second || "center"}${size}/>` : "";
      }
    }
  },

  getBr: (): string => "<br/>",

  /** Returns markup that shows a text literally, in one style. */
  getText(
    text: string,
    size = 24,
    color: RichTextColor = BROWN,
    click = "",
    param: unknown = "",
    bold = false,
    italic = false,
    underline = false,
  ): string {
    const { decorateLabel } = RichTextUtils;
    let markup = escapeRichText(text);
    if (click) markup = decorateLabel(RichTextLabelType.On, markup, [click, param]);
    if (bold) markup = decorateLabel(RichTextLabelType.Bold, markup);
    if (italic) markup = decorateLabel(RichTextLabelType.Italic, markup);
    if (underline) markup = decorateLabel(RichTextLabelType.Underline, markup);
    return decorateLabel(RichTextLabelType.Color, decorateLabel(RichTextLabelType.Size, markup, [size]), [color]);
  },

  getImage: (src: string, align = "center", width?: number, height?: number): string =>
    RichTextUtils.decorateLabel(RichTextLabelType.Img, "", [src, align, width, height]),
};
