// The warnings before a boss.
import type { Model } from "../../tools/art/skeleton";
import { gradient, ink, path, picture, rect, stroke, tones } from "../kit";
import { widthOf, write } from "../letters";

const PERIOD = 240;
const word = (size: number) => write("BOSS", size, [[ink, 40], ["#fff", 28], [tones.red[2], 17]]);
/** Slanted bars with the word between them, one period longer than the screen. */
const tape = picture(
  960,
  60,
  rect(0, 0, 960, 60, 0, ink) +
    rect(0, 5, 960, 50, 0, "#ffc531") +
    Array.from({ length: 4 }, (_, i) => {
      const bars = [0, 34].map((x) => path(`M${i * PERIOD + x + 14} 5H${i * PERIOD + x + 32}L${i * PERIOD + x + 16} 55H${i * PERIOD + x - 2}z`, ink)).join("");
      return `${bars}<g transform="translate(${i * PERIOD + 96} 13)">${write("BOSS", 34, [[ink, 18]])}</g>`;
    }).join(""),
);
const scroll = { seconds: 1.6, move: { tape: [[0, 0], [-PERIOD / 2, 0], [-PERIOD, 0]] as [number, number][] } };

const wide = (widthOf("BOSS") * 130) / 100 + 40;
const title = picture(Math.ceil(wide), 170, `<g transform="translate(20 20)">${word(130)}</g>`);
const flash = picture(760, 220, rect(0, 0, 760, 220, 0, gradient("#ff9c92", "#fb5a5f"), 'opacity=".9"'));
const strip = picture(760, 190, rect(0, 0, 760, 190, 0, ink) + rect(0, 9, 760, 172, 0, gradient("#fb5a5f", "#8c1b3c")) + rect(0, 16, 760, 6, 0, "#ffb0a8") + path("M0 160H760", "none", stroke("#ffb0a8", 5)));

export default {
  "battle/new_spine/ui_yujing/ui_yujing": {
    parts: { tape: { shows: tape, at: [PERIOD / 2, 0] } },
    motions: {
      ui_yujing_chuxian: { seconds: 0.4, size: { tape: [[1, 0], [1, 1.3], [1, 1]] } },
      ui_yujing_xunhuan: scroll,
    },
  },
  "battle/new_spine/ui_Bosslaixi_2/ui_Bosslaixi_2": {
    parts: { flash: { shows: flash }, title: { shows: title } },
    motions: {
      ui_Bosslaixi_2_02: { seconds: 0.8, size: { flash: [[1, 0], [1, 1.2], [1, 0.3], [1, 0]], title: [[0, 0], [0, 0]] }, fade: { flash: [0.6, 1, 0.7, 0], title: [0, 0] } },
      ui_Bosslaixi_chuxian: { seconds: 0.8, size: { flash: [[0, 0], [0, 0]], title: [[3, 3], [0.9, 0.9], [1.08, 1.08], [1, 1]] }, fade: { flash: [0, 0], title: [0, 1, 1, 1] } },
      ui_Bosslaixi_xunhuan: { seconds: 1, size: { flash: [[0, 0], [0, 0]], title: [[1, 1], [1.05, 1.05], [1, 1]] }, fade: { flash: [0, 0] } },
    },
  },
  "battle/new_spine/ui_Bosslaixi_1/ui_Bosslaixi_1": {
    parts: { strip: { shows: strip } },
    motions: {
      ui_Bosslaixi_1: {
        seconds: 1.6,
        size: { strip: [[1, 0], [1, 1.1], [1, 1], [1, 1], [1, 1], [1, 1], [1, 1], [1, 1], [1, 0]] },
        events: { chengxu_zi: 0.25, xiaoshi: 1.35 },
      },
    },
  },
} satisfies Record<string, Model>;
