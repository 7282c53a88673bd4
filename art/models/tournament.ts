// Of the race and the tournament. The winners' podium rises once, then shines on.
import type { Model } from "../../tools/art/skeleton";
import { flatten, picture, rays, star, type Tone } from "../kit";
import rank from "../pictures/rank";
import { effect } from "./bursts";

type Pair = [x: number, y: number];

const pictures = Object.fromEntries(flatten(rank));
const block = (place: number) => pictures[`rank/new_ui/rank/podium${place}`]!;
const [RISEN, ALL, KEYS] = [1, 5.2, 27];
const colours: Tone[] = ["gold", "pink", "teal", "orange", "purple"];
const bits = Array.from({ length: 14 }, (_, i) => ({ name: `star${i}`, x: -300 + i * 46, late: (i * 5) % 7, tone: colours[i % colours.length]! }));
const each = <T>(of: (bit: (typeof bits)[number]) => T) => Object.fromEntries(bits.map((bit) => [bit.name, of(bit)]));

/** Rises from below at key `late`. Keys are 0.2 s apart. */
const rise = (late: number): Pair[] => Array.from({ length: KEYS }, (_, i): Pair => [0, i < late ? -420 : i === late ? 24 : 0]);

const podium: Model = {
  parts: {
    rays: { at: [0, 120], shows: picture(760, 760, rays(760, "#ffe682", "#fff6b8", 16)) },
    second: { at: [-210, -150], shows: block(2) },
    third: { at: [210, -164], shows: block(3) },
    first: { at: [0, -130], shows: block(1) },
    ...each(({ x, tone }) => ({ at: [x, 0] as Pair, shows: star(tone, 30) })),
  },
  motions: {
    ui_wsdh_pmjs: {
      seconds: ALL,
      turn: { rays: [0, 0, 0, 0, 10, 20, 30, 40, 50, 60, 50, 40, 20, 0], ...each(({ late }) => [0, late % 2 ? 300 : -300]) },
      size: { rays: [[0, 0], [0.4, 0.4], [1.1, 1.1], [1, 1], [1, 1], [1.04, 1.04], [1, 1], [1.04, 1.04], [1, 1], [1.04, 1.04], [1, 1], [1.04, 1.04], [1, 1], [1, 1]] },
      move: {
        third: rise(1), second: rise(2), first: rise(3),
        ...each(({ late }) => [[0, 620], [0, 620], [0, 620 - 60 * late], [late * 4, 200 - 60 * late], [0, -320]] as Pair[]),
      },
      fade: each(() => [0, 0.4, 1, 1, 0]),
      events: { loop: RISEN },
    },
  },
};

export default {
  "highPVP/new_ui/spine/ui_wsdh_pmjs": podium,
  "Tournament/new_ui/spine/ui_jbs_dj": effect("gold", { ui_jbs_dj: "burst" }),
  "highPVP/new_ui/spine/ui_wsdh_bs": effect("gold", { ui_wsdh_zjs: "glow", ui_wsdh_jds: "glow", ui_wsdh_bjs: "glow" }),
} satisfies Record<string, Model>;
