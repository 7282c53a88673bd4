// Screens of runes, treasures, toys, skins, vehicles and the handbook: tabs, slots and marks.
import type { Picture } from "../../tools/art/atlas";
import { heroes, summoners } from "../figures";
import {
  backdrop, box, chain, circle, drawEmoji, gradient, icon, ink, layers, medal, path, picture, type Pictures, plate, rect, star, stroke, tab,
  type Tone, tones,
} from "../kit";
import { headOf } from "../rig";

const square = (size: number, body: string): Picture => picture(size, size, body);
/** A ring around what is chosen. */
const ring = (size: number) => square(size, circle(size / 2, size / 2, size / 2 - 6, "none", 'stroke="#ffd65c" stroke-width="8"'));
const gem = (tone: Tone, size = 64): Picture => {
  const [light, middle, dark] = tones[tone];
  const middleOf = size / 2;
  return square(size, circle(middleOf, middleOf, middleOf - 2, ink) + circle(middleOf, middleOf, middleOf - 5, gradient(middle, dark)) + circle(middleOf, middleOf - 2, middleOf - 11, gradient(light, middle)) + path(`M${size * 0.27} ${size * 0.4}Q${size * 0.34} ${size * 0.24} ${size * 0.5} ${size * 0.22}`, "none", `${stroke("#fff", size * 0.08)} opacity=".7"`));
};
const hexagon = "M64 12L108 36V92L64 116L20 92V36z";
/** A place for a rune that is still empty. */
const socket = (tone: Tone): Picture => square(128, path(hexagon, ink, stroke(ink, 12)) + path(hexagon, tones[tone][2], stroke(tones[tone][1], 6)) + path("M64 34L90 48V80L64 94L38 80V48z", "#1f1b3d", 'opacity=".45"') + path("M64 50V78M50 64H78", "none", `${stroke("#fff", 8)} opacity=".6"`));
const mark = (sign: string, tone: Tone): Picture => layers(72, 72, plate(72, 72, 20, tones[tone][1], tones[tone][2], ink).body, drawEmoji(sign, 10, 10, 52, 2.6));
const card = (tone: Tone) => box(128, 30, tone, tones[tone][1], tones[tone][2]);
const strip = (tone: Tone) => plate(160, 44, 18, tones[tone][1], tones[tone][2], ink);
const frame = (tone: Tone) => box(128, 28, tone, "#6d75d2", "#474ca4");
const sign = (body: string): Picture => square(80, body);

export default {
  "rune/new_ui/": {
    fuwen_img_hong: gem("red"),
    fuwen_img_lv: gem("green"),
    fuwen_img_lan: gem("blue"),
    fuwen_img_xuanzhong: ring(76),
    fuwen_img_xuanzhong2: picture(152, 72, rect(5, 5, 142, 62, 24, "none", 'stroke="#ffd65c" stroke-width="8"'), 32),
    fuwen_img_fuwentuxing: square(48, `<g transform="scale(.375)">${path(hexagon, "#fff", stroke(ink, 12)) + path("M64 36V92M46 50L82 78M82 50L46 78", "none", stroke(ink, 10))}</g>`),
    fuwen_btn_lingxingan: square(72, path("M36 5L67 36L36 67L5 36z", "#5a60a6", stroke(ink, 5))),
    fuwen_btn_lingxingliang: square(72, path("M36 5L67 36L36 67L5 36z", gradient("#ffe682", "#f59a1f"), stroke(ink, 5))),
    fuwen_iocn_lankong: socket("blue"),
    fuwen_iocn_hongkong: socket("red"),
    fuwen_iocn_lvkong: socket("green"),
  },
  "rune/new_ui_fwhc/auto/fwhc_img_kong1": socket("purple"),
  "magical/new_ui/": { bg: backdrop("#a77be8", "#3d2f85"), minus: square(48, circle(24, 24, 22, tones.red[1], stroke(ink, 4)) + path("M14 24H34", "none", stroke("#fff", 7))) },
  "magical/ui/auto/shenqi_img_jineng": mark("magic-wand", "purple"),
  "toyMain/new_ui/auto/": { wjxl_img_suo1: icon("locked", 56), wjxl_img_suo2: icon("unlocked", 56), wjxl_img_wenhao: icon("red-question-mark", 56), wjxl_img_jiaohuan: icon("counterclockwise-arrows-button", 72) },
  "handBook/new_ui/": {
    card: box(128, 30, "night", "#5b62b4", "#343870"),
    glow: picture(128, 128, rect(12, 12, 104, 102, 20, gradient("#707070", "#5c5c5c")), 36),
    line: picture(128, 128, rect(7, 7, 114, 113, 26, "none", 'stroke="#fff" stroke-width="7"'), 36),
  },
  "handBook/new_ui/score/": { tj_icon_chongwu: square(104, headOf(heroes[1001]!, 104)), tj_icon_wanju: icon("teddy-bear", 104), treasure: icon("crystal-ball", 104), skin: icon("t-shirt", 104) },

  // By quality: gold, red, orange, purple and the rest.
  "summoner/new_ui/auto/": { ch_img_chk: frame("gold"), ch_img_chk1: frame("red"), ch_img_chk2: frame("orange"), ch_img_chk3: frame("purple"), ch_img_chk4: frame("blue"), zjpy_img_gongji: medal("crossed-swords", "red") },
  "summoner/new_ui/more": picture(44, 60, path("M10 10L34 30L10 50", "none", stroke(ink, 18)) + path("M10 10L34 30L10 50", "none", stroke("#ffd65c", 10))),
  "summoner/ui/auto/": { tm_img_xzk1: square(136, rect(6, 6, 124, 124, 34, "none", 'stroke="#ffd65c" stroke-width="9"')), tm_img_xzk2: ring(124) },
  "heroDerma/new_ui/": { pifu_img_kpjin2: card("gold"), pifu_img_kphong2: card("red"), pifu_img_kpcheng2: card("orange"), pifu_img_kpzi2: card("purple") },
  "heroDerma/new_ui/auto/": {
    pifu_img_kpjin1: frame("gold"), pifu_img_kphong1: frame("red"), pifu_img_kpcheng1: frame("orange"), pifu_img_kpzi1: frame("purple"),
    pifu_img_chdi2: strip("gold"), pifu_img_chdi1: strip("red"), pifu_img_chdi3: strip("orange"), pifu_img_chdi4: strip("purple"),
    pifu_img_chdi5: strip("green"), pifu_img_chdi6: strip("blue"),
  },
  "hero/new_ui/heroVoid/xkyx_img_tl1": chain([0, 1, 3, 4]),
  "horse/new_ui/zj_img_bg": backdrop("#6fb4f0", "#3a4a9c"),
  "activity/new_ui/entrance/": { mrth_img_lbx: plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"), lhhd_img_hdlb1: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"), lhhd_img_hdlb2: plate(96, 96, 22, "#4c5199", "#434889", "#656bb4") },

  "bag/new_ui/common_icon_rukou": gem("green", 104),
  "bag/new_ui/": {
    place: box(180, 30, "night", "#3a3f80", "#2f3370"),
    add: square(84, path("M42 12V72M12 42H72", "none", stroke(ink, 26)) + path("M42 14V70M14 42H70", "none", stroke("#fff", 14))),
    into: picture(108, 92, path("M8 30H50V8L100 46L50 84V62H8z", gradient("#ffe682", "#f59a1f"), stroke(ink, 6))),
  },
  "resources/new_ui/common/entry_icon/common_icon_rukou3": gem("orange", 104),
  "resources/new_ui/common/btn/": { common_icon_zswg: icon("eye", 64), common_btn_xxwg: icon("cross-mark", 64) },
  "resources/new_ui/common/star/common_img_xingxing3": star("night", 40),
  "resources/new_ui/common/common/common_img_mz2": plate(160, 44, 18, "#ffb94d", "#f28a2e", ink),
  "resources/new_ui/common/tab/": {
    common_btn_cailiao: icon("package", 80),
    common_btn_wanju: icon("teddy-bear", 80),
    common_btn_shenqi: icon("crystal-ball", 80),
    common_btn_fuwen: square(80, `<g transform="scale(.625)">${path(hexagon, "#8fd0ff", stroke(ink, 12)) + path("M64 36V92M46 50L82 78M82 50L46 78", "none", stroke(ink, 10))}</g>`),
    common_btn_suipian: icon("puzzle-piece", 80),
    common_btn_lihe: icon("wrapped-gift", 80),
    common_btn_yxpifu: sign(headOf(heroes[1001]!, 80)),
    common_btn_zjpifu: sign(headOf(summoners.ZZX_skin_01!, 80)),
    common_yq_0: tab("night"),
  },
  "resources/ui/common/btn/": { common_btn_all: square(64, gem("white").body + drawEmoji("sparkles", 14, 14, 36, 2)), common_img_allxz: ring(76) },
  "resources/ui/bag/": {
    ...Object.fromEntries((["white", "white", "green", "blue", "purple", "orange", "red"] as Tone[]).map((tone, i) => [`beibao_btn_pinzhi_${i}`, i ? gem(tone) : square(64, gem("white").body + drawEmoji("sparkles", 14, 14, 36, 2))])),
    beibao_img_pinzhixz: ring(76),
  },
} satisfies Pictures;
