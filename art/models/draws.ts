// What moves until the prize of a draw comes out.
import type { Model, Part } from "../../tools/art/skeleton";
import { icon, line, path, picture, rays } from "../kit";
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

/** A hammer comes down, and the shell flies apart. */
const smashed = (): Model => {
  const shard = (colour: string): Part["shows"] => picture(44, 40, path("M4 8L38 4L40 34L16 38z", colour, line("#2c2452", 5)));
  const kinds = { ui_yd_jin: ["#f5b52a", "#fff6a8"], ui_yd_lan: ["#b9c4e6", "#ffffff"] } as const;
  const shards = [0, 1, 2, 3, 4, 5];
  const name = (kind: string, i: number): string => `${kind}${i}`;
  return {
    parts: {
      ...Object.fromEntries(Object.entries(kinds).flatMap(([kind, colours]) => shards.map((i) => [name(kind, i), { shows: shard(colours[i % 2]!), hidden: true as const }]))),
      hammer: { shows: icon("hammer", 130), joint: [110, 120], at: [70, 0] },
    },
    motions: Object.fromEntries(Object.keys(kinds).map((kind) => [kind, {
      seconds: 0.95,
      turn: { hammer: [20, 50, -30, -24, -24, -24], ...Object.fromEntries(shards.map((i) => [name(kind, i), [0, 0, 0, 60 * i - 150, 120 * i - 300, 160 * i - 400]])) },
      fade: { hammer: [1, 1, 1, 0.6, 0, 0], ...Object.fromEntries(shards.map((i) => [name(kind, i), [1, 1, 1, 1, 1, 0]])) },
      move: Object.fromEntries(shards.map((i) => [name(kind, i), [[0, 0], [0, 0], [0, 0], [(i - 2.5) * 34, 60 + (i % 2) * 30], [(i - 2.5) * 52, 20], [(i - 2.5) * 60, -90]] as [number, number][]])),
      show: Object.fromEntries(shards.map((i) => [name(kind, i), [[0.32, name(kind, i)]] as [number, string][]])),
    }])),
  };
};

/** The gangway comes down, and somebody waves. */
const arriving: Model = {
  parts: {
    light: { shows: picture(420, 420, rays(420, "#fff6b8", "#ffffff")) },
    bell: { shows: icon("bellhop-bell", 190) },
    star1: { shows: icon("glowing-star", 80), at: [-130, 40] },
    star2: { shows: icon("glowing-star", 80), at: [130, 60] },
  },
  motions: {
    arrive: {
      seconds: 1.1,
      size: { light: [[0, 0], [0.6, 0.6], [1.2, 1.2], [1.3, 1.3], [0, 0]], bell: [[0.3, 0.3], [1.1, 0.9], [0.95, 1.1], [1.2, 1.2], [0, 0]], star1: [[0, 0], [0, 0], [1, 1], [1.3, 1.3], [0, 0]], star2: [[0, 0], [0, 0], [1.2, 1.2], [1, 1], [0, 0]] },
      turn: { light: [0, 60], bell: [0, -14, 14, -8, 0], star1: [0, 180], star2: [0, -180] },
    },
  },
};

export default {
  "activity/new_ui/400/arrival": arriving,
  "activity/new_ui/422/spine/ui_yd_jd/ui_yd_jin": smashed(),
  "activity/new_ui/422/spine/ui_yd_zj/ui_yd_zj": bursting("ui_yd_zj", "trophy"),
  "activity/new_ui/422/spine/ui_yd_jdqp/ui_yd_jdqp": searching("ui_yd_jdqp", "egg"),
  "activity/new_ui/413/spine/boom": effect("gold", { ui_zp_tsjl: "burst", ui_zp_jlcx: "appear" }),
  "activity/new_ui/413/spine/ui_zp/ui_zp": effect("gold", { ui_zp: "glow" }),
  "activity/new_ui/413/spine/ui_zp_02/ui_zp_02": effect("blue", { ui_zp_02: "glow" }),
  "activity/new_ui/414/spine/ui_mh_tc": bursting("ui_mh_tc", "wrapped-gift"),
  "activity/new_ui/414/spine/ui_zp_tsjl": effect("gold", { ui_zp_tsjl: "burst", ui_zp_jlcx: "appear" }),
  "activity/new_ui/draws/flash": effect("gold", { flash: "burst" }),
  "activity/new_ui/367/spine/ui_xunbaoyiji/ui_xunbaoyiji": searching("ui_xunbaoyiji", "compass"),
  ...Object.fromEntries([
    single("activity/new_ui/414/spine/ui_mh_zjdj", "pink", "burst"),
    single("activity/new_ui/367/spine/ui_xunbaoyiji/ui_liangguang", "yellow", "burst"),
  ]),
} satisfies Record<string, Model>;
