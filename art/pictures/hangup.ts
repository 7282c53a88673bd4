// The main screen: entry buttons, menu and bars.
import { heroes } from "../figures";
import { box, circle, drawEmoji, gradient, icon, ink, medal, move, path, picture, type Pictures, rect, tones } from "../kit";
import { headOf } from "../rig";

const entry = (emoji: string) => icon(emoji, 104);
/** An entry for offers and events. */
const offer = medal;

export default {
  "hangup/new_ui/": {
    common_icon_youjian: entry("envelope"),
    common_icon_haoyou: picture(104, 104, move(36, 4, headOf(heroes[1004]!, 68)) + move(-2, 26, headOf(heroes[1002]!, 76))),
    common_icon_renwu: entry("clipboard"),
    common_icon_jiayuan: entry("house-with-garden"),
    common_icon_phb: entry("trophy"),
    common_icon_heishi: entry("convenience-store"),
    common_icon_zhaomu: picture(104, 104, drawEmoji("wrapped-gift", 18, 32, 68, 3) + move(16, -6, headOf(heroes[1009]!, 72))),
    canyon: picture(104, 104, drawEmoji("shield", 0, 20, 68, 3) + move(26, 6, headOf(heroes[1002]!, 76))),
    gift: icon("wrapped-gift", 100),
    common_icon_lianmeng: entry("castle"),
    common_icon_diaoyu: entry("fishing-pole"),
    common_icon_cjfd: entry("clapping-hands"),
    common_icon_pyq: entry("camera"),
    common_icon_yxgx: entry("rocket"),
    common_icon_xshd: offer("alarm-clock", "orange"),
    common_icon_jchd: offer("wrapped-gift", "pink"),
    common_icon_sccz: offer("gem-stone", "yellow"),
    common_icon_scth: offer("money-bag", "green"),
    common_icon_mrsc: offer("coin", "purple"),
    common_icon_xsth: offer("hourglass-not-done", "red"),
    common_icon_xylb: offer("four-leaf-clover", "teal"),
    common_icon_7rqd: offer("spiral-calendar", "blue"),
    common_icon_tgzl: offer("scroll", "orange"),
    common_icon_qckh1: offer("party-popper", "purple"),
    common_icon_qtkh: offer("confetti-ball", "red"),
    common_icon_qckh: offer("party-popper", "purple"),
    common_icon_bymb: offer("bullseye", "blue"),
    common_icon_lxcz: offer("credit-card", "green"),
    common_icon_xzcqg: offer("piata", "pink"),
    common_icon_xfjj: offer("luggage", "teal"),
    common_icon_czfl: offer("crown", "purple"),
    zqqd_img_hdrk: offer("moon-cake", "yellow"),
    kr_yd_icon_gs: offer("star", "blue"),
    questionnaire_icon: offer("memo", "teal"),
    common_img_tubiaodi: picture(110, 110, circle(55, 55, 54, ink) + circle(55, 56, 50, "#c99a63") + circle(55, 52, 49, "url(#down-fffaf0-ffe3b0)")),
    common_icon_tanhao: picture(40, 40, circle(20, 20, 17, "#fff") + circle(20, 20, 14, tones.red[1]) + path("M20 12V21M20 27v.5", "none", 'stroke="#fff" stroke-width="5" stroke-linecap="round"')),
  },
  "hangup/ui/": {
    common_icon_geqd: offer("fireworks", "orange"),
    common_icon_mrth: offer("shopping-bags", "red"),
    common_icon_xkzt: offer("full-moon-face", "night"),
    sq_icon_zhibo: offer("video-camera", "red"),
  },
  "hangup/new_ui/menu/": {
    bar: picture(
      96,
      120,
      rect(0, 4, 96, 130, 0, ink) + rect(0, 8, 96, 130, 0, gradient("#7d86e0", "#454a9c")) + rect(0, 8, 96, 5, 0, "#b3baff"),
      [8, 20, 8, 8],
    ),
    choose_bg: picture(144, 120, path("M4 120V34Q4 6 32 6H112Q140 6 140 34V120z", ink) + path("M8 120V36Q8 10 34 10H110Q136 10 136 36V120z", "url(#down-ffe07a-f79a2a)")),
    un_choose_bg: picture(115, 96, rect(7, 14, 101, 78, 22, "#fff", 'opacity=".13"')),
    hero: picture(104, 104, headOf(heroes[1001]!, 104)),
    equipment: entry("crossed-swords"),
    crystal: entry("gem-stone"),
    adventure: entry("world-map"),
    bag: entry("backpack"),
    campaign: entry("triangular-flag"),
  },
  "hangup/new_ui/bar/": {
    avatar: box(120, 34, "yellow", "#7fd4ff", "#3490ea"),
    power: icon("flexed-biceps", 44),
  },

  "ext_ui/activity/entranceIcon/": {
    common_icon_qlxr: offer("beach-with-umbrella", "blue"),
    common_icon_cjfd: offer("wrapped-gift", "yellow"),
  },
} satisfies Pictures;
