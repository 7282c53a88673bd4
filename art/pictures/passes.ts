import { box, drawEmoji, gradient, ink, medal, path, paw, picture, type Pictures, plate, rect, star, type Tone, tones } from "../kit";

/** A level's strip. */
const strip = (tone: Tone): Pictures[string] => plate(96, 96, 22, tones[tone][1], tones[tone][2], tones[tone][0]);

/** The same for the next special reward. */
const best = (tone: Tone): Pictures[string] => plate(96, 96, 22, tones[tone][0], tones[tone][1], "#ffe27a");

/** Background of an offer, with the silhouette of who presents it. */
function stage(tone: Tone, emoji: string, x = 490): Pictures[string] {
  const [light, middle, dark] = tones[tone];
  const lights = [[130, 40], [250, 24], [330, 52]].map(([x, width]) => path(`M${x} 4h${width}L${x! + width! - 130} 226h-${width! * 2}z`, light, 'opacity=".16"'));
  return picture(
    600, 230,
    rect(1, 1, 598, 228, 28, ink) + rect(4, 4, 592, 222, 25, gradient(middle, dark)) + lights.join("") + drawEmoji(emoji, 420, 18, 190, 0, 'opacity=".14"') +
      `<ellipse cx="${x}" cy="206" rx="92" ry="16" fill="${ink}" opacity=".35"/>`,
  );
}

export default {
  "activity/new_ui/": {
    "5/zhanling_img_hongsexuanxiang2": plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"),
    "411/stage": stage("orange", "clapper-board", 300),
    "5/zhanling_img_dengji": star("yellow", 72),
    "5/paw": picture(48, 48, `<g transform="translate(24 28) rotate(-14) scale(.42)" opacity=".4">${paw("#ffffff")}</g>`),
    "5/zhanling_img_fanli": plate(96, 40, 14, tones.red[1], tones.red[2], tones.red[0]),
    "5/zhanling_img_lansexuanxiang": strip("blue"),
    "26/auto/zhanling_img_zldiban06": best("blue"),
    "33/auto/zhanling_img_lvsexuanxiang": strip("green"),
    "33/auto/zhanling_img_hongsexuanxiang": strip("red"),
    "33/auto/zhanling_img_zldiban04": best("green"),
    "33/auto/zhanling_img_zldiban02": best("red"),
    "33/auto/zhanling_img_zldiban03": box(128, 40, "yellow", "#4f9d8c", "#2f6a70"),
    "33/auto/zhanling_img_zldiban01": box(128, 40, "yellow", "#b5566f", "#73345c"),
    "5/zhanling_img_shenlandi": plate(72, 72, 22, "#2b3a78", "#2f4088"),
    "33/auto/zhanling_img_shenhongdi": plate(72, 72, 22, "#6b2440", "#7a2c48"),
    "33/auto/zhanling_icon_zneglihuizhang": medal("crossed-swords", "green"),
    "33/auto/zhanling_icon_lilianhuizhang": medal("ogre", "red"),
    "386/hhzl_img_lbyxsc": strip("purple"),
    "386/back": stage("purple", "jack-o-lantern"),
    "386/auto/hhzl_icon_hzyxsc": medal("jack-o-lantern", "purple"),
    "1386/hhzl_img_lbxysc": strip("orange"),
    "1386/back": stage("orange", "red-paper-lantern"),
    "1386/auto/hhzl_icon_hzxysc": medal("red-paper-lantern", "orange"),
    "426/hhzl_img_lbgsbd": strip("teal"),
    "426/auto/hhzl_img_lb2": best("teal"),
    "2033/hhzl_img_lbygyz": strip("brown"),
    "2033/auto/hhzl_img_lb1": best("brown"),
    "123/auto/zhanling_icon_dengji": medal("paw-prints", "red"),
    "123/auto/zhanling_img_hongsexuanxiang": strip("red"),
    "125/auto/rybd_img_chengsesexuanxiang": strip("orange"),
    "50125/hhzl_img_lbzssc": strip("purple"),
    "50125/zssc_img_zsscgm": stage("purple", "crescent-moon"),
    "51125/hhzl_img_lblyxl": strip("teal"),
    "51125/auto/rklyxl": stage("teal", "palm-tree"),
    "33/auto/zhanling_img_zlgoumaidi1": stage("red", "trophy"),
    "refluxActivity/hgzl_img_lb": strip("orange"),
    "refluxActivity/auto/hgzl_icon_hgzlhz": medal("house-with-garden", "orange"),
    "refluxActivity/auto/hgzl_bg_di1": stage("orange", "house-with-garden"),
  },
} satisfies Pictures;
