// How a battle ended, and what helps after a loss.
import { drawEmoji, icon, layers, medal, type Pictures, plate, ribbon } from "../kit";

export default {
  "battle/new_ui/vs": medal("crossed-swords", "red"),
  "battle/new_ui/result/": {
    win: layers(200, 200, [medal("trophy", "yellow"), 36, 36], drawEmoji("sparkles", 6, 10, 60, 2), drawEmoji("sparkles", 140, 120, 48, 2)),
    lose: layers(200, 200, [medal("broken-heart", "night"), 36, 36], drawEmoji("adhesive-bandage", 112, 100, 70, 2)),
    title_win: ribbon("orange", 460, 110),
    title_lose: ribbon("blue", 460, 110),
    win_word: ribbon("orange", 200, 60),
    lose_word: ribbon("blue", 200, 60),
    row: plate(96, 96, 20, "#565dab", "#4a5099"),
  },
  "battle/new_ui/way/": {
    hero: icon("dog-face", 84),
    star: icon("glowing-star", 84),
    recruit: icon("wrapped-gift", 84),
    equip: icon("crossed-swords", 84),
    trainer: icon("graduation-cap", 84),
    toy: icon("teddy-bear", 84),
  },
} satisfies Pictures;
