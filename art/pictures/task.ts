// The tasks: rows, boxes for activity, and the words on progress.
import { circle, drawEmoji, icon, ink, layers, path, type Pictures, plate, rect, stroke, type Tone, tones } from "../kit";

const box = (tone: Tone) => {
  const [light, middle, dark] = tones[tone];
  return layers(
    110, 100,
    rect(10, 36, 90, 58, 12, ink) + rect(15, 41, 80, 48, 8, middle) + rect(15, 68, 80, 21, 8, dark) + rect(4, 18, 102, 30, 12, ink) + rect(9, 22, 92, 21, 8, light) +
      rect(45, 22, 20, 67, 2, "#fff6b8") + path("M55 22Q30 -4 24 12T55 22Q80 -4 86 12T55 22", "#fff6b8", stroke(ink, 4)),
  );
};

export default {
  "task/new_ui/ui/": {
    renwu_img_list1: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
    renwu_img_list2: plate(96, 96, 22, "#8f7be8", "#6f5cd0", "#ffe39a"),
    cjrw_img_landi: plate(96, 96, 26, "#5c8df0", "#3b62c4", "#a9c8ff"),
    cjrw_img_huangdi: plate(96, 96, 26, "#ffbe4d", "#f08a2e", "#ffe9a8"),
    cjrw_icon_lihe: icon("wrapped-gift", 72),
    cjrw_icon_gou: icon("check-mark-button", 72),
    box_1: box("green"),
    box_2: box("blue"),
    box_3: box("purple"),
    box_4: box("orange"),
    box_5: box("red"),
    paw: layers(72, 72, circle(36, 36, 34, ink) + circle(36, 36, 30, tones.gold[1]) + circle(36, 33, 27, tones.gold[0]) + drawEmoji("paw-prints", 17, 15, 38, 0)),
    stamp: layers(140, 84, `<g transform="rotate(-10 70 42)">${rect(10, 14, 120, 56, 16, "none", stroke("#9df27a", 6))}${drawEmoji("check-mark-button", 46, 18, 48, 0)}</g>`),
  },
} satisfies Pictures;
