// What moves on the pages of events.
import type { Model } from "../../tools/art/skeleton";
import { drawEmoji, icon, picture, rays } from "../kit";
import { WISHES } from "../pictures/wishes";
import { bursts, effect } from "./bursts";

/** A thing in front of its light, with others that float around it. */
const floating = (name: string, thing: string, ...around: string[]): Model => {
  const places = around.map((_, i): [number, number] => [(i % 2 ? 1 : -1) * (104 + 12 * i), 60 - 46 * i]);
  return {
    parts: {
      rays: { shows: picture(300, 300, rays(300, "#fff6b8", "#ffffff")) },
      thing: { shows: picture(190, 190, drawEmoji(thing, 10, 10, 170)) },
      ...Object.fromEntries(around.map((one, i) => [`around${i}`, { shows: icon(one, 72), at: places[i] }])),
    },
    motions: {
      [name]: {
        seconds: 3,
        turn: { rays: [0, 15, 30], thing: [-3, 3, -3], ...Object.fromEntries(around.map((_, i) => [`around${i}`, i % 2 ? [8, -8, 8] : [-8, 8, -8]])) },
        move: { thing: [[0, 0], [0, 12], [0, 0]], ...Object.fromEntries(around.map((_, i) => [`around${i}`, [[0, 0], [0, i % 2 ? 18 : -14], [0, 0]]])) },
      },
    },
  };
};

/** A thing that bobs; several actions are alike. */
const bobbing = (thing: string, ...names: string[]): Model => ({
  parts: { thing: { shows: icon(thing, 200), joint: [100, 180], at: [0, -80] } },
  motions: { [names.join(" ")]: { seconds: 0.8, move: { thing: [[0, 0], [0, 12], [0, 0]] }, size: { thing: [[1.06, 0.94], [0.97, 1.04], [1.06, 0.94]] } } },
});

/** Things that fly up and fade, once or over and over. */
const rising = (name: string, ...things: string[]): Model => {
  const places = things.map((_, i) => (i - (things.length - 1) / 2) * 90);
  const each = <T>(of: (i: number) => T): Record<string, T> => Object.fromEntries(things.map((_, i) => [`thing${i}`, of(i)]));
  return {
    parts: Object.fromEntries(things.map((thing, i) => [`thing${i}`, { shows: icon(thing, 80), at: [places[i]!, -40] }])),
    motions: {
      [name]: {
        seconds: 0.8, move: each((i): [number, number][] => [[0, 0], [i % 2 ? 20 : -20, 90], [0, 180]]), fade: each(() => [0, 1, 0]),
        size: each((): [number, number][] => [[0.4, 0.4], [1.2, 1.2], [0.9, 0.9]]),
      },
    },
  };
};

/** Each wish lights up under a name of its own, and they all go in a shower of stars. */
function wishing(): Model {
  const [first, second, third, fourth, fifth] = WISHES;
  const things = Object.entries({ ui_daoju_1: first!, ui_daoju_2: second!, ui_daoju_4: third!, ui_daoju_3: fourth!, ui_daoju_5: fifth! });
  const { parts, motions } = effect("gold", { ...Object.fromEntries(things.map(([name]) => [name, "appear" as const])), ui_xy_jm: "burst" });
  // It lasts until the wish has come true.
  Object.assign(motions.ui_xy_jm!, { seconds: 1.3, show: motions.ui_daoju_1!.show });
  parts.thing = { shows: Object.fromEntries(things.map(([name, thing]) => [name, icon(thing, 200)])), hidden: true };
  for (const [name] of things) {
    const { show, size } = motions[name]!;
    Object.assign(motions[name]!, { seconds: 1.2, show: { ...show, thing: [[0, name]] }, size: { ...size, thing: [[0.2, 0.2], [1.3, 1.3], [1, 1], [1, 1]] } });
  }
  return { parts, motions };
}

export default {
  "activity/ui/356/spine/common_tou/common_tou": bobbing("dog-face", "daiji"),
  "activity/new_ui/356/spine/ui_zhcq/ui_zhdx": bobbing("poodle", "ui_zhdx", "ui_zhdx2"),
  "activity/ui/356/spine/ui_htpt/ui_htpd": bobbing("crab", "ui_htpd"),
  "activity/new_ui/356/spine/ui_zhcq/ui_zhcq_jz": effect("white", { ui_zhcq_jz: "burst" }),
  "activity/new_ui/356/spine/ui_shui/ui_shui": bobbing("droplet", "ui_shui"),
  "activity/new_ui/356/spine/ui_feng/ui_feng": bobbing("dashing-away", "ui_feng"),
  "activity/new_ui/356/spine/ui_lang/ui_lang": bobbing("water-wave", "ui_lang"),
  "activity/new_ui/355/spine/ui_songli/ui_songli": rising("ui_songli", "red-heart", "sparkling-heart", "red-heart"),
  "activity/new_ui/355/spine/ui_huaban/ui_huaban": rising("ui_huaban", "cherry-blossom", "blossom", "cherry-blossom", "blossom"),
  "activity/new_ui/12/spine/ui_zhongqiu/ui_zhongqiu": floating("ui_zhongqiu", "rabbit-face", "moon-cake", "moon-cake"),
  "activity/new_ui/liveStreaming_act/spine/ui_xy_jm": wishing(),
  "activity/new_ui/liveStreaming_act/spine/posui": bursts({ posui_lv: "green", posui_lan: "blue", posui_zi: "purple", posui_huang: "gold", posui_hong: "red" }),
} satisfies Record<string, Model>;
