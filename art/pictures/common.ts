import { box, button, type Pictures } from "../kit";

export default {
  "resources/ui/missing": box(96, 20, "grey", "#8d93b0"),
  "resources/new_ui/common/btn/": {
    common_bth_daanlv: button("green"),
    common_bth_daanhuang: button("yellow"),
    common_bth_daanhui: button("grey"),
    common_bth_daanzi: button("purple"),
    common_bth_daanlan: button("blue"),
    common_bth_daanhong: button("red"),
    common_bth_daancheng: button("orange"),
  },
} satisfies Pictures;
