import { down, draw, ink, medal, path, picture, plate, type Pictures, rect, star, type Tone, tones } from "../kit";

/** A level's strip. */
const strip = (tone: Tone): Pictures[string] => plate(96, 96, 22, tones[tone][1], tones[tone][2], tones[tone][0]);

/** Behind what a pass offers. */
function stage(tone: Tone, emoji: string): Pictures[string] {
  const [light, middle, dark] = tones[tone];
  const lights = [[130, 40], [250, 24], [330, 52]].map(([x, width]) => path(`M${x} 4h${width}L${x! + width! - 130} 226h-${width! * 2}z`, light, 'opacity=".16"'));
  return picture(
    600, 230,
    rect(1, 1, 598, 228, 28, ink) + rect(4, 4, 592, 222, 25, down(middle, dark)) + lights.join("") + draw(emoji, 420, 18, 190, 0, 'opacity=".14"') +
      `<ellipse cx="490" cy="206" rx="92" ry="16" fill="${ink}" opacity=".35"/>`,
  );
}

export default {
  "activity/new_ui/": {
    "5/zhanling_img_hongsexuanxiang2": plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"),
    "5/zhanling_img_dengji": star("yellow", 72),
    "5/zhanling_img_fanli": plate(96, 40, 14, tones.red[1], tones.red[2], tones.red[0]),
    "123/auto/zhanling_icon_dengji": medal("paw-prints", "red"),
    "123/auto/zhanling_img_hongsexuanxiang": strip("red"),
    "125/auto/rybd_img_chengsesexuanxiang": strip("orange"),
    "50125/hhzl_img_lbzssc": strip("purple"),
    "50125/zssc_img_zsscgm": stage("purple", "crescent-moon"),
    "51125/hhzl_img_lblyxl": strip("teal"),
    "51125/auto/rklyxl": stage("teal", "palm-tree"),
    "33/auto/zhanling_img_zlgoumaidi1": stage("red", "trophy"),
  },
} satisfies Pictures;
