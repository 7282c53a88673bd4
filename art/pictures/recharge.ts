// Diamonds for money: heaps that grow with the price, and the signs of VIP levels.
import { drawEmoji, icon, picture, type Pictures, plate } from "../kit";

/** Gems by place and size, in front of what holds them. */
const heap = (gems: readonly (readonly [x: number, y: number, size: number])[], holder = "") =>
  picture(140, 140, holder + gems.map(([x, y, size]) => drawEmoji("gem-stone", x, y, size, 3)).join(""));

export default {
  "recharge/new_ui/": {
    dqsc_img_tbkuang: plate(96, 96, 22, "#5d58a8", "#474090", "#8b85da"),
    dqsc_icon_dq1: heap([[38, 40, 64]]),
    dqsc_icon_dq2: heap([[14, 48, 62], [62, 34, 66]]),
    dqsc_icon_dq3: heap([[38, 10, 62], [8, 58, 62], [66, 56, 66]]),
    dqsc_icon_dq4: heap([[14, 62, 50], [56, 74, 56]], drawEmoji("money-bag", 18, 2, 108, 3)),
    dqsc_icon_dq5: heap([[30, 2, 42], [64, -2, 48], [6, 82, 48], [84, 84, 50]], drawEmoji("toolbox", 14, 22, 112, 3)),
    dqsc_icon_dq6: heap([[0, 74, 56], [44, 82, 54], [86, 72, 54]], drawEmoji("crown", 12, -6, 116, 3)),
    gold_1: picture(140, 140, drawEmoji("yen-banknote", 14, 14, 112, 3)),
    gold_2: picture(140, 140, drawEmoji("yen-banknote", 2, 2, 94, 3) + drawEmoji("yen-banknote", 42, 42, 94, 3)),
    gold_3: picture(140, 140, drawEmoji("money-bag", 4, 0, 108, 3) + drawEmoji("yen-banknote", 52, 56, 84, 3)),
    paper: plate(96, 96, 18, "#ffffff", "#ffffff", "#8b85da"),
    phone: icon("mobile-phone-with-arrow", 340),
    bonus: plate(76, 50, 14, "#ff6e6e", "#d43d57", "#ffc2b0"),
    vip: icon("crown"),
    level: plate(96, 62, 18, "#5d58a8", "#474090", "#8b85da"),
    level_chosen: plate(96, 62, 18, "#ffb53c", "#ee7a2c", "#ffe49a"),
    lock: icon("locked", 64),
  },
} satisfies Pictures;
