// What every screen shares.
import {
  backdrop, box, button, circle, cream, drawEmoji, gradient, icon, ink, itemFrame, layers, medal, medallion, move, path, picture,
  type Pictures, plate, rect, ribbon, roundButton, star, stroke, tab, type Tone, tones,
} from "../kit";
import { heroes, summoners } from "../figures";
import { widthOf, write } from "../letters";
import { headOf } from "../rig";

const cross = path("M25 24l22 22M47 24L25 46", "none", stroke(ink, 15)) + path("M25 24l22 22M47 24L25 46", "none", stroke("#fff", 8));
const back = path("M41 23L28 35l13 12", "none", stroke(ink, 15)) + path("M41 23L28 35l13 12", "none", stroke("#fff", 8));
const hook = "M26 27c0-13 20-13 20 0c0 8-10 8-10 15M36 52v.1";
const question = path(hook, "none", stroke(ink, 15)) + path(hook, "none", stroke("#fff", 8));
const plus = path("M24 15v18M15 24h18", "none", stroke(ink, 12)) + path("M24 15v18M15 24h18", "none", stroke("#fff", 6));
const circling = "M31 18A9.5 9.5 0 1 0 33 27M32 12v7h-7";
const again = path(circling, "none", stroke(ink, 8.5)) + path(circling, "none", stroke("#fff", 4));
const arrow = (d: string) => picture(48, 48, path(d, tones.yellow[1], stroke(ink, 4)));
const bar = (top: string, bottom: string) =>
  picture(96, 28, rect(0, 0, 96, 28, 14, bottom) + rect(0, 0, 96, 22, 11, top) + rect(7, 4, 82, 5, 2.5, "#fff", 'opacity=".45"'), [14, 0, 14, 0]);
const banner = (top: string, bottom: string, signs: string[]) =>
  picture(560, 180, rect(2, 2, 556, 176, 26, ink) + rect(6, 6, 548, 168, 23, gradient(top, bottom)) + signs.map((sign, i) => drawEmoji(sign, 42 + i * 124, 44 + (i % 2) * 14, 92, 3)).join(""));
const stars = (name: string, tone: Tone, rim = false) => ({ [name]: star(tone, 40, rim), [`${name}_01`]: star(tone, 80, rim) });
const rate = (letters: string, tone: Tone) => {
  const width = Math.ceil(widthOf(letters) * 0.6) + 20;
  return picture(width, 80, move(10, 10, write(letters, 60, [[ink, 46], ["#fff", 34], [tones[tone][2], 20], [tones[tone][1], 14]])));
};

export default {
  "resources/ui/missing": layers(96, 96, [plate(96, 96, 22, "#8d93b0", "#6f7596", "#b9bfd8"), 0, 0], drawEmoji("paw-prints", 20, 20, 56, 0, 'opacity=".35"')),
  "resources/ui/common_unpack/bg/white_rect": picture(8, 8, rect(0, 0, 8, 8, 0, "#fff"), 3),
  "resources/ui/common_unpack/bg/screen": backdrop("#5f7fe0", "#2f3370"),
  "resources/new_ui/common_unpack/bg/lhhd_bg_huodongdi": backdrop("#5f7fe0", "#2f3370"),
  "resources/new_ui/common_unpack/bg/zhanling_bg_buodongdi2": backdrop("#d9586b", "#4d1f52"),

  "resources/new_ui/common/btn/": {
    common_bth_daanlv: button("green"),
    common_bth_daanhuang: button("yellow"),
    common_bth_daanhui: button("grey"),
    common_bth_daanzi: button("purple"),
    common_bth_daanlan: button("blue"),
    common_bth_daanhong: button("red"),
    common_bth_daancheng: button("orange"),
    common_btn_xiaoanniu: button("brown", 140, 60),
    common_bth_xanniuhuang: button("yellow", 140, 60),
    common_bth_xhui: button("grey", 140, 60),
    common_bth_xlan: button("blue", 140, 60),
    common_bth_xlv: button("green", 140, 60),
    common_bth_xhong: button("red", 140, 60),
    common_btn_guan: button("red", 140, 60),
    common_btn_xiaocheng: button("orange", 140, 60),
    // The strips that show a price.
    common_bth_anlvdi: plate(120, 40, 16, tones.green[2], tones.green[2], ink),
    common_bth_anhuangdi: plate(120, 40, 16, "#8a4a12", "#8a4a12", ink),
    common_bth_anhuidi: plate(120, 40, 16, tones.grey[2], tones.grey[2], ink),
    common_bth_anzidi: plate(120, 40, 16, tones.purple[2], tones.purple[2], ink),
    common_bth_anlandi: plate(120, 40, 16, tones.blue[2], tones.blue[2], ink),
    close: roundButton("red", cross),
    back: roundButton("blue", back),
    help: roundButton("blue", question),
    check_box: picture(48, 48, rect(3, 3, 42, 42, 13, ink) + rect(6, 6, 36, 36, 10, gradient("#fffaf0", cream))),
    check_mark: picture(48, 48, path("M12 24l9 10L37 13", "none", stroke(ink, 14)) + path("M12 24l9 10L37 13", "none", stroke("#6ad94f", 8))),
    common_btn_jia: roundButton("green", plus, 48),
    refresh: roundButton("blue", again, 48),
    common_btn_install_exe: layers(220, 110, [button("orange", 220, 80), 0, 28], drawEmoji("wrapped-gift", 78, 0, 64)),
  },

  "resources/new_ui/common/frame/": {
    dialog: box(128, 40, "yellow", "#6d75d2", "#474ca4"),
    panel: box(128, 34, "night", "#626ac4", "#41468f"),
    well: plate(72, 72, 22, "#383d82", "#3f4590"),
    slot: plate(72, 48, 20, "#1f1b3d", "#1f1b3d", "none", 0.42),
    row: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
    pill: plate(96, 56, 24, "#5a61b4", "#3b4081", ink),
    tip: plate(72, 72, 20, "#1f1b3d", "#1f1b3d", "none", 0.82),
    chosen: picture(96, 96, rect(4, 4, 88, 88, 24, "#ffd65c", `fill-opacity=".12" stroke="#ffd65c" stroke-width="8"`), 32),
    bubble: plate(80, 80, 24, "#3b3672", "#2f2b5c", "#ffd65c"),
    bubble_arrow: picture(36, 22, path("M0 0L18 20L36 0z", "#2f2b5c") + path("M2 1.5L18 20L34 1.5", "none", stroke("#ffd65c", 3))),
    input: plate(72, 60, 18, cream, "#fffaf0", "#b98a54"),
    band: picture(96, 96, rect(0, 0, 96, 96, 0, "#1f1b3d", 'fill-opacity=".78"') + rect(0, 3, 96, 4, 0, "#ffd65c") + rect(0, 89, 96, 4, 0, "#ffd65c"), [8, 12, 8, 12]),
    title: ribbon("orange"),
    title_blue: ribbon("blue"),
  },

  "resources/new_ui/common/progress_bar/": {
    circle_track: picture(200, 200, circle(100, 100, 86, "none", stroke(ink, 28)) + circle(100, 100, 86, "none", stroke("#383d82", 20))),
    half_circle: picture(100, 200, path("M0 14A86 86 0 0 1 0 186", "none", 'stroke="#ffc93c" stroke-width="20"')),
    track: plate(96, 36, 16, "#25214a", "#322d5e", ink),
    green: bar("#a4ec6f", "#4fbf49"),
    yellow: bar("#ffe066", "#f5a623"),
    blue: bar("#7fd4ff", "#3490ea"),
    red: bar("#ff9a8c", "#e5484f"),
    purple: bar("#d9a8ff", "#a765f5"),
    common_img_lljindu02: bar("#ffe066", "#f5a623"),
  },

  "resources/new_ui/common/item_frame/": {
    common_img_wpkuang07: itemFrame("white"),
    common_img_wpkuang01: itemFrame("green"),
    common_img_wpkuang02: itemFrame("blue"),
    common_img_wpkuang03: itemFrame("purple"),
    common_img_wpkuang04: itemFrame("orange"),
    common_img_wpkuang05: itemFrame("red"),
    common_img_wpkuang06: itemFrame("gold"),
    common_img_jiaosedi01: itemFrame("purple"),
    common_img_jiaosedi02: itemFrame("orange"),
    common_img_jiaosedi03: itemFrame("red"),
    common_img_jiaosedi04: itemFrame("gold"),
  },

  "resources/new_ui/common/common/": {
    red_dot: picture(40, 40, circle(20, 20, 17, "#fff") + circle(20, 20, 14, tones.red[1]) + circle(15, 14, 4, "#fff", 'opacity=".6"')),
    common_img_biaoqian1: plate(96, 42, 16, tones.purple[1], tones.purple[2], ink),
    common_img_biaoqian2: plate(96, 42, 16, tones.green[1], tones.green[2], ink),
    gxhd_img_biaoqian1: plate(96, 48, 18, tones.orange[1], tones.orange[2], ink),
    gxhd_img_biaoqian2: plate(96, 48, 18, tones.red[1], tones.red[2], ink),
    icon_ad: icon("clapper-board", 56),
    chance: icon("game-die", 48),
    sleeper: layers(140, 110, headOf({ ...heroes[1001]!, asleep: true }, 110), drawEmoji("zzz", 96, 0, 42)),
    icon_power: icon("flexed-biceps", 44),
    common_img_dingtiao: picture(96, 96, rect(0, 0, 96, 96, 0, ink) + rect(0, 0, 96, 91, 0, gradient("#454a9c", "#7d86e0")) + rect(0, 83, 96, 8, 0, tones.yellow[1]), [8, 8, 8, 24]),
    common_img_heidikuang: plate(72, 48, 18, "#1f1b3d", "#1f1b3d", "none", 0.8),
    common_img_heisedik: plate(72, 48, 18, "#1f1b3d", "#1f1b3d", "none", 0.6),
    common_img_weixuan: plate(96, 56, 20, "#3f4488", "#363b78", ink),
    common_img_xuanzhong: plate(96, 56, 20, "#ffd24d", "#ffb02e", ink),
    bz_img_wenhao: icon("red-question-mark", 96),
    common_img_wancheng: icon("check-mark-button", 96),
    common_img_taotai: icon("cross-mark", 96),
    jingjichang_icon_paiming01: icon("1st-place-medal", 96),
    jingjichang_icon_paiming02: icon("2nd-place-medal", 96),
    jingjichang_icon_paiming03: icon("3rd-place-medal", 96),
    common_img_pm1: plate(96, 96, 22, "#ffd65c", "#f0a52c", "#fff0b0"),
    common_img_pm2: plate(96, 96, 22, "#c9d3f2", "#93a0cf", "#eef2ff"),
    common_img_pm3: plate(96, 96, 22, "#f0b37c", "#c97b43", "#ffdcb8"),
    common_img_lb1: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
  },

  "resources/new_ui/common/common_frame/": {
    common_img_denglukuang01: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
    common_img_denglukuang02: plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"),
    common_img_liebiao2: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
    common_img_liebiaoliang: plate(96, 96, 22, "#8f7be8", "#6f5cd0", "#ffe39a"),
    common_img_phdi: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
    common_img_phdi1: plate(96, 96, 22, "#a8863f", "#86652c", "#ffd65c"),
    common_img_phdi2: plate(96, 96, 22, "#8a92c4", "#6c74a8", "#eef2ff"),
    common_img_phdi3: plate(96, 96, 22, "#a06b4c", "#7f5039", "#f0b37c"),
    common_img_phdi4: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
    common_img_zlheidi: plate(96, 48, 20, "#1f1b3d", "#1f1b3d", "none", 0.6),
    common_img_mck: plate(96, 40, 16, "#1f1b3d", "#1f1b3d", "none", 0.6),
    common_img_suo: icon("locked", 72),
    cjrw_img_gou: icon("check-mark-button", 72),
  },

  "resources/new_ui/common/tab/": {
    common_bth_cwanniu_01: tab("yellow"),
    common_bth_cwanniu_02: tab("night"),
    common_bth_cwanniu_03: tab("yellow"),
    common_bth_cwanniu_04: tab("night"),
    common_bth_cwanniu_05: tab("yellow"),
    common_bth_cwanniu_07: tab("yellow"),
    common_bth_jiantou: arrow("M10 16h28L24 34z"),
    common_bth_jiantou_01: arrow("M10 32h28L24 14z"),
    common_btn_yeqian1: tab("yellow"),
    common_btn_yeqian2: tab("night"),
    common_btn_tjyeqian1: tab("yellow"),
    common_btn_tjyeqian2: tab("night"),
    common_btn_zhanshi: icon("crossed-swords", 80),
    common_btn_tanke: icon("shield", 80),
    common_btn_cike: icon("dagger", 80),
    common_btn_fashi: icon("magic-wand", 80),
    common_btn_fuzhu: icon("four-leaf-clover", 80),
    common_btn_sheshou: icon("bow-and-arrow", 80),
  },
  "resources/new_ui/common/profession/": {
    bz_img_zhanshi: icon("crossed-swords", 48),
    bz_img_tanke: icon("shield", 48),
    bz_img_cike: icon("dagger", 48),
    bz_img_fashi: icon("magic-wand", 48),
    bz_img_fuzhu: icon("four-leaf-clover", 48),
    bz_img_sheshou: icon("bow-and-arrow", 48),
    tj_img_zhanshi: icon("crossed-swords", 72),
    tj_img_tanke: icon("shield", 72),
    tj_img_cike: icon("dagger", 72),
    tj_img_fashi: icon("magic-wand", 72),
    tj_img_fuzhu: icon("four-leaf-clover", 72),
    tj_img_sheshou: icon("bow-and-arrow", 72),
  },

  // Newly unlocked features.
  "resources/ui/module_open/": {
    hero: medal("dog-face", "orange"),
    guild: medal("castle", "purple"),
    task: medal("clipboard", "blue"),
    chest: medal("bone", "yellow"),
    recruit: medal("ticket", "pink"),
    trainer: medallion("teal", move(14, 8, headOf(summoners.ZZX_skin_01!, 76))),
    equip: medal("crossed-swords", "red"),
    chat: medal("speech-balloon", "green"),
    pve: medal("triangular-flag", "orange"),
    toy: medal("teddy-bear", "brown"),
    gold_hand: medal("money-bag", "yellow"),
    rune: medal("dna", "purple"),
    title: medal("crown", "gold"),
    magical: medal("magic-wand", "blue"),
    vehicle: medal("racing-car", "red"),
    transform: medal("atom-symbol", "teal"),
    rank: medal("trophy", "yellow"),
    season: medal("sports-medal", "red"),
    arena: medal("crossed-swords", "orange"),
    cross: medal("globe-showing-asia-australia", "blue"),
    tower: medal("tokyo-tower", "purple"),
  },
  "resources/ui/announcement/": {
    welcome: banner("#ffb56b", "#ff7a59", ["dog-face", "paw-prints", "bone", "house-with-garden"]),
    adventure: banner("#7fd0ff", "#4f6fe0", ["world-map", "crossed-swords", "gem-stone", "trophy"]),
  },

  // The ending _01 is the large size; the stars of the later tiers have a golden rim.
  "resources/new_ui/common/star/": {
    ...stars("common_img_xingxing", "yellow"),
    ...stars("common_img_xingxing4", "night"),
    ...stars("common_img_xxlan", "blue"),
    ...stars("common_img_xxzi", "purple"),
    ...stars("common_img_xxcheng", "orange"),
    ...stars("common_img_xxhong", "red"),
    ...stars("common_img_dxxhei", "grey", true),
    ...stars("common_img_dxxlan", "blue", true),
    ...stars("common_img_dxxjin", "gold", true),
    ...stars("common_img_dxxzi", "purple", true),
    ...stars("common_img_dxxcheng", "orange", true),
    ...stars("common_img_dxxhong", "red", true),
  },

  // The names of the qualities.
  "resources/ui/new_reward/": {
    hdxwj_img_yiban: rate("N", "green"),
    wj_icon_putong: rate("R", "blue"),
    hdxwj_img_xiyou: rate("SR", "purple"),
    hdxwj_img_jingying: rate("SSR", "orange"),
    hdxwj_img_chuanshuo: rate("UR", "red"),
    wj_icon_chuanqi: rate("LR", "yellow"),
  },
  "resources/ui/common/hero_ar/": {
    common_img_chuanshuo: rate("UR", "red"),
    common_img_jingying: rate("SSR", "orange"),
    common_img_xiyou: rate("SR", "purple"),
  },
  "hero/new_ui/mainView/": {
    juese_img_mingzidi_01: plate(160, 44, 18, tones.green[1], tones.green[2], ink),
    juese_img_mingzidi_02: plate(160, 44, 18, tones.blue[1], tones.blue[2], ink),
    juese_img_mingzidi_03: plate(160, 44, 18, tones.purple[1], tones.purple[2], ink),
    juese_img_mingzidi_04: plate(160, 44, 18, tones.orange[1], tones.orange[2], ink),
    juese_img_mingzidi_05: plate(160, 44, 18, tones.red[1], tones.red[2], ink),
  },
} satisfies Pictures;
