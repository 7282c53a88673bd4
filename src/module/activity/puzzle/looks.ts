interface PuzzleLook {
  ground: string;
  /** Dark and lit pieces, whose numbers are appended; closed and open boxes. */
  pieces: readonly [string, string];
  boxes: readonly [string, string];
  /** Replaces the usual tip. */
  tips?: readonly [string, string];
}

const UI = "activity/new_ui";
const lookOf = (code: number, name: string, boxes: string, tips?: PuzzleLook["tips"]): PuzzleLook => ({
  ground: `${UI}/${code}/${name}_img_ptbg`,
  pieces: [`${UI}/${code}/auto/${name}_img_pintu`, `${UI}/${code}/auto/${name}_img_pintul`],
  boxes: [`${UI}/${code}/auto1/${name}_icon_${boxes}1`, `${UI}/${code}/auto1/${name}_icon_${boxes}2`],
  tips,
});

const usual: PuzzleLook = {
  ground: `${UI}/346/bfly_img_ptbg`,
  pieces: [`${UI}/346/auto2/bfly_img_pintu`, `${UI}/346/auto2/bfly_img_pintul`],
  boxes: [`${UI}/346/auto/bfly_icon_lb1`, `${UI}/346/auto/bfly_icon_lb2`],
};
const looks: Record<number, PuzzleLook> = {
  3346: lookOf(3346, "mywz", "lb", ["童心未泯", "萌礼赠送"]),
  4346: lookOf(4346, "ldch", "lb"),
  5346: lookOf(5346, "sdqd", "libao", ["圣诞赐福", "喜迎豪礼"]),
};

/** Returns how a puzzle looks. `names` may replace the pictures of its pieces. */
export function puzzleLook(code: number, names: readonly unknown[] = []): PuzzleLook {
  const look = looks[code] ?? usual;
  const [dark, lit] = look.pieces.map((path, i) => {
    const name = names[i];
    return name && typeof name === "string" ? `ext_ui/activity/ext/346/${name}` : path;
  });
  return { ...look, pieces: [dark!, lit!] };
}
