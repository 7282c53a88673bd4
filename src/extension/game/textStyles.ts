/** Readable on any background. */
const edged = { outlineColor: 0x2c2452, outlineWidth: 2 };
const outlined = { bold: true, outlineColor: 0x2c2452, outlineWidth: 3 };

/** Shared text styles. Prefabs refer to them by name, so that all screens look alike. */
export const textStyles = {
  /** The title of a dialog or full screen. */
  title: { fontSize: 34, ...outlined },
  /** The title of a part of a screen, and names in lists. */
  heading: { fontSize: 28, ...outlined },
  button: { fontSize: 32, ...outlined },
  buttonSmall: { fontSize: 26, ...outlined },
  /** Amounts over pictures and bars. */
  number: { fontSize: 24, ...outlined },
  text: { fontSize: 26, ...edged },
  small: { fontSize: 22, ...edged },
  /** For secondary information. */
  hint: { fontSize: 22, color: 0xdadffa, ...edged },
  good: { fontSize: 26, bold: true, color: 0x9df27a, ...edged },
  bad: { fontSize: 26, bold: true, color: 0xff9d96, ...edged },
  gold: { fontSize: 26, bold: true, color: 0xffd65c, ...edged },
} satisfies Record<string, { fontSize: number; bold?: boolean; outlineColor?: number; outlineWidth?: number; color?: number }>;

export type TextStyleName = keyof typeof textStyles;
