import type { PuzzlePictures } from "@/rules/activity/puzzle";

export interface PuzzleLook {
  ground: string;
  /** Pictures of the pieces, without the number at their end. */
  pieces: { locked: string; unlocked: string };
  boxes: { closed: string; open: string };
  /** Replaces the usual tip. The grand box shines then. */
  tips?: readonly [string, string];
}

const UI = "activity/new_ui";
const lookOf = (code: number, name: string, boxes: string, tips?: PuzzleLook["tips"]): PuzzleLook => ({
  ground: `${UI}/${code}/${name}_img_ptbg`,
  pieces: { locked: `${UI}/${code}/auto/${name}_img_pintu`, unlocked: `${UI}/${code}/auto/${name}_img_pintul` },
  boxes: { closed: `${UI}/${code}/auto1/${name}_icon_${boxes}1`, open: `${UI}/${code}/auto1/${name}_icon_${boxes}2` },
  tips,
});

const usual: PuzzleLook = {
  ground: `${UI}/346/bfly_img_ptbg`,
  pieces: { locked: `${UI}/346/auto2/bfly_img_pintu`, unlocked: `${UI}/346/auto2/bfly_img_pintul` },
  boxes: { closed: `${UI}/346/auto/bfly_icon_lb1`, open: `${UI}/346/auto/bfly_icon_lb2` },
};
const looks: Record<number, PuzzleLook> = {
  3346: lookOf(3346, "mywz", "lb", ["童心未泯", "萌礼赠送"]),
  4346: lookOf(4346, "ldch", "lb"),
  5346: lookOf(5346, "sdqd", "libao", ["圣诞赐福", "喜迎豪礼"]),
};

const pathOf = (name: unknown): string | undefined => (name && typeof name === "string" ? `ext_ui/activity/ext/346/${name}` : undefined);

/** Returns how a puzzle looks. Its settings may name other pictures of the pieces. */
export function puzzleLook(code: number, pictures: PuzzlePictures): PuzzleLook {
  const look = looks[code] ?? usual;
  const locked = pathOf(pictures.locked) ?? look.pieces.locked;
  const unlocked = pathOf(pictures.unlocked) ?? look.pieces.unlocked;
  return { ...look, pieces: { locked, unlocked } };
}
