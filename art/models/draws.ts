// What moves until the prize of a draw comes out.
import type { Model } from "../../tools/art/skeleton";
import { icon } from "../kit";
import { effect, single } from "./bursts";

/** Something that comes, searches about and goes. */
const searching = (name: string, thing: string): Model => ({
  parts: { thing: { shows: icon(thing, 230) } },
  motions: {
    [name]: {
      seconds: 1.3,
      size: { thing: [[0, 0], [1.2, 1.2], [1, 1], [1, 1], [1.15, 1.15], [0, 0]] },
      turn: { thing: [-90, 0, 200, 420, 700, 720] },
      fade: { thing: [0, 1, 1, 1, 1, 0] },
    },
  },
});

/** A box that shakes until it bursts. */
const bursting = (name: string, thing: string): Model => {
  const { parts, motions: { light } } = effect("gold", { light: "burst" });
  const late = <T>(track: T[], before: T): T[] => [before, before, before, ...track];
  const { move = {}, size = {}, turn = {} } = light!;
  return {
    parts: { ...parts, thing: { shows: icon(thing, 150), joint: [75, 140], at: [0, -65] } },
    motions: {
      [name]: {
        seconds: 1.3,
        move: Object.fromEntries(Object.entries(move).map(([part, track]) => [part, late(track, [0, 0])])),
        size: { ...Object.fromEntries(Object.entries(size).map(([part, track]) => [part, late(track, [0, 0])])), thing: [[0.4, 0.4], [1, 1], [1.1, 0.9], [0.94, 1.1], [1.25, 1.25], [0, 0], [0, 0]] },
        turn: { ...Object.fromEntries(Object.entries(turn).map(([part, track]) => [part, late(track, 0)])), thing: [0, -7, 8, -9, 9, 0, 0] },
        show: Object.fromEntries(Object.keys(parts).map((part) => [part, [[0.55, part], [1.29, null]]])),
      },
    },
  };
};

export default {
  "activity/new_ui/414/spine/ui_mh_tc": bursting("ui_mh_tc", "wrapped-gift"),
  "activity/new_ui/414/spine/ui_zp_tsjl": effect("gold", { ui_zp_tsjl: "burst", ui_zp_jlcx: "appear" }),
  "activity/new_ui/draws/flash": effect("gold", { flash: "burst" }),
  "activity/new_ui/367/spine/ui_xunbaoyiji/ui_xunbaoyiji": searching("ui_xunbaoyiji", "compass"),
  ...Object.fromEntries([
    single("activity/new_ui/414/spine/ui_mh_zjdj", "pink", "burst"),
    single("activity/new_ui/367/spine/ui_xunbaoyiji/ui_liangguang", "yellow", "burst"),
  ]),
} satisfies Record<string, Model>;
