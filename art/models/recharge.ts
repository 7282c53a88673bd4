// What comes with the first recharge: light behind the hero, and stars that twinkle over the title.
import type { Model } from "../../tools/art/skeleton";
import { star, type Tone } from "../kit";
import { effect } from "./bursts";

const folder = "activity/new_ui/345/spine/";
const SPOTS = [[-230, 30], [-120, -36], [-10, 44], [110, -30], [220, 36]] as const;

/** They come in, and twinkle from "xunhuan" on. */
const stars = (name: string, tone: Tone): [string, Model] => [
  name,
  {
    parts: Object.fromEntries(SPOTS.map((at, i) => [`star${i}`, { shows: star(tone, 34), at: [...at] }])),
    motions: {
      [name.split("/").at(-1)!]: {
        seconds: 3.2,
        size: Object.fromEntries(SPOTS.map((_, i) => [`star${i}`, [[0, 0], i % 2 ? [0, 0] : [1.4, 1.4], [1, 1], i % 2 ? [0.3, 0.3] : [1.2, 1.2], [1, 1]]])),
        events: { xunhuan: 1.6 },
      },
    },
  },
];

export default {
  [`${folder}ui_shouchong`]: effect("yellow", { ui_shouchong: "appear" }),
  [`${folder}ui_chuxian`]: effect("pink", { ui_chuxian_01: "burst", ui_chuxian_02: "appear" }),
  ...Object.fromEntries([
    ...["CN", "EN", "ID", "TH", "TW", "VN"].map((language) => stars(`${folder}sea/ui_SEA_${language}`, "yellow")),
    ...["di", "EN_CN", "EN_DE", "EN_EN", "EN_ES", "EN_FR", "EN_PT", "EN_RU", "EN_TR"].map((name) => stars(`${folder}en/ui_${name}`, "yellow")),
  ]),
};
