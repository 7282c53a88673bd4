import { backdrop, icon, medal, type Pictures } from "../kit";

export default {
  "season_arena/new_ui/": {
    jjc_img_di2: backdrop("#f0955a", "#a84a50"),
    jjc_img_di3: backdrop("#7a6af0", "#4a2f8c"),
    record: medal("scroll", "brown"),
    rank: medal("bar-chart", "blue"),
    reward: medal("wrapped-gift", "pink"),
    kings: medal("crown", "gold"),
    pass: medal("ticket", "green"),
    points: icon("trophy", 64),
  },
} satisfies Pictures;
