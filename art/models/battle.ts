// Effects of fallen fighters, and of buffs.
import type { Model, Motion } from "../../tools/art/skeleton";
import { circle, drawEmoji, ink, path, picture, rays, star, stroke, tones } from "../kit";
import { effect } from "./bursts";

const ring = (i: number, count: number, far: number, lift = 0): [x: number, y: number] => {
  const angle = (i * 2 * Math.PI) / count + 0.4;
  return [Math.cos(angle) * far, Math.sin(angle) * far * 0.8 + lift];
};

/** Pieces that fly apart, fall and fade, behind a flash. */
function burst(flash: string, pieces: ReturnType<typeof picture>[], fall = 70): Model {
  const names = pieces.map((_, i) => `piece${i}`);
  const each = <T>(track: (i: number) => T) => Object.fromEntries(names.map((name, i) => [name, track(i)]));
  return {
    parts: {
      flash: { shows: picture(160, 160, circle(80, 80, 78, flash, 'opacity=".45"') + circle(80, 80, 54, "#fff", 'opacity=".8"')) },
      ...each((i) => ({ shows: pieces[i]! })),
    },
    motions: {
      effect: {
        seconds: 0.6,
        size: { flash: [[0.3, 0.3], [1.3, 1.3], [0.6, 0.6], [0, 0]], ...each(() => [[0.5, 0.5], [1.1, 1.1], [1, 1], [0.6, 0.6]]) },
        move: each((i) => [[0, 0], ring(i, pieces.length, 66), ring(i, pieces.length, 100, -fall * 0.2), ring(i, pieces.length, 116, -fall)]),
        turn: each((i) => [0, i % 2 ? 120 : -120, i % 2 ? 200 : -200, i % 2 ? 260 : -260]),
        fade: { flash: [1, 0.8, 0.3, 0], ...each(() => [1, 1, 1, 0]) },
      },
    },
  };
}

const puff = (size: number) => picture(size, size, circle(size / 2, size / 2, size / 2 - 3, "#f4f1ff", `stroke="#b9b3dd" stroke-width="3"`));
const shard = (tone: keyof typeof tones) => picture(40, 48, path("M20 4L35 18L27 44H13L5 18z", tones[tone][1], stroke(ink, 4)) + path("M20 8L27 18L20 38L13 18z", tones[tone][0]));
const plank = picture(50, 22, path("M5 6L44 3L46 17L7 19z", "#b67c47", stroke(ink, 4)) + path("M12 10L38 8", "none", stroke("#7a4a2b", 3)));
const coin = picture(36, 36, drawEmoji("coin", 2, 2, 32, 2));

/** Signs that go round above a head, or a body within its shield. */
const circling = (sign: string, isShield = false): Model => {
  const count = 3;
  const names = Array.from({ length: count }, (_, i) => `sign${i}`);
  const steps = 8;
  const [wide, high, lift, size] = isShield ? [80, 26, -6, 46] : [44, 11, -14, 34];
  const each = <T>(key: (angle: number) => T) =>
    Object.fromEntries(names.map((name, i) => [name, Array.from({ length: steps + 1 }, (_, k) => key((k / steps + i / count) * 2 * Math.PI))]));
  return {
    parts: {
      ...(isShield && { bubble: { shows: bubble, at: [0, 6] } }),
      ...Object.fromEntries(names.map((name) => [name, { shows: picture(size, size, drawEmoji(sign, 2, 2, size - 4, 2)) }])),
    },
    motions: {
      effect: {
        seconds: 1.6,
        move: each((angle) => [Math.cos(angle) * wide, Math.sin(angle) * high + lift]),
        size: {
          ...(isShield && { bubble: [[0.88, 0.86], [0.91, 0.9], [0.88, 0.86]] }),
          ...each((angle): [number, number] => [0.85 - Math.sin(angle) * 0.2, 0.85 - Math.sin(angle) * 0.2]),
        },
      },
    },
  };
};

/** One sign that beats above a head. */
const beating = (sign: string): Model => ({
  parts: { sign: { shows: picture(56, 56, drawEmoji(sign, 4, 4, 48, 2.5)), at: [34, -18] } },
  motions: { effect: { seconds: 0.9, size: { sign: [[0.9, 0.9], [1.12, 1.12], [0.9, 0.9]] }, turn: { sign: [-5, 5, -5] } } },
});

/** Equal parts that move one after another. `each` makes the keys of each part, from the ratio of its way. */
function inTurn(shows: ReturnType<typeof picture>, count: number, steps: number) {
  const names = Array.from({ length: count }, (_, i) => `bit${i}`);
  const each = <T>(key: (ratio: number, i: number) => T) =>
    Object.fromEntries(names.map((name, i) => [name, Array.from({ length: steps + 1 }, (_, k) => key((k / steps + i / count) % 1, i))]));
  return { parts: Object.fromEntries(names.map((name) => [name, { shows }])), each };
}

/** Little things that rise around a body. */
const rising = (shows: ReturnType<typeof picture>, seconds = 1.4, wide = 44, high = 100, count = 5): Model => {
  const { parts, each } = inTurn(shows, count, 10);
  return {
    parts,
    motions: {
      effect: {
        seconds,
        move: each((ratio, i): [number, number] => [((i * 2) / (count - 1) - 1) * wide * (i % 2 ? 1 : 0.7) + Math.sin(ratio * 6) * 5, ratio * high]),
        fade: each((ratio) => Math.min(1, Math.sin(ratio * Math.PI) * 1.6)),
        size: each((ratio): [number, number] => [0.6 + ratio * 0.4, 0.6 + ratio * 0.4]),
      },
    },
  };
};

/** Leaves that fall and sway. */
const falling = (shows: ReturnType<typeof picture>, count = 8): Model => {
  const steps = count * 4;
  const { parts, each } = inTurn(shows, count, steps);
  return {
    parts,
    motions: {
      effect: {
        seconds: 4, even: true,
        move: each((ratio, i): [number, number] => [(((i * 3) % count) / (count - 1) - 0.5) * 380 + Math.sin(ratio * 12) * 16, 130 - 260 * ratio]),
        turn: each((ratio, i) => i * 45 + Math.sin(ratio * 12) * 50),
        // Invisible at both ends, where a leaf returns to the top.
        fade: each((ratio) => Math.min(1, Math.max(0, Math.min(ratio, 1 - ratio) * 8 - 8 / steps))),
      },
    },
  };
};

const bubble = picture(190, 210, '<ellipse cx="95" cy="105" rx="88" ry="98" fill="#7fd4ff" opacity=".2"/><ellipse cx="95" cy="105" rx="88" ry="98" fill="none" stroke="#d6f3ff" stroke-width="6" opacity=".75"/>' + path("M38 62Q56 26 96 20", "none", stroke("#fff", 9) + ' opacity=".8"'));
const iceBlock = picture(130, 76, path("M8 70L16 34L34 48L46 12L64 40L84 6L94 42L114 26L122 70z", "#aee6ff", `${stroke("#3a86c8", 5)} fill-opacity=".8"`) + path("M50 26L56 50M88 20L86 46", "none", stroke("#fff", 4)));
const plus = picture(30, 30, path("M15 5V25M5 15H25", "none", stroke("#1d6a34", 13)) + path("M15 5V25M5 15H25", "none", stroke("#8df26a", 7)));

/** A shield that breathes. */
const shielding: Motion = { seconds: 1.6, size: { bubble: [[0.88, 0.86], [0.91, 0.9], [0.88, 0.86]] }, fade: { bubble: [0.85, 1, 0.85] } };

export default {
  "battleSkillRes/prefabs/buff_stun": circling("star"),
  "battleSkillRes/prefabs/buff_silence": beating("zipper-mouth-face"),
  "battleSkillRes/prefabs/buff_taunt": beating("anger-symbol"),
  "battleSkillRes/prefabs/buff_charm": circling("red-heart"),
  "battleSkillRes/prefabs/buff_fire": rising(picture(36, 36, drawEmoji("fire", 2, 2, 32, 1)), 0.9, 40, 60),
  "battleSkillRes/prefabs/buff_thunder": rising(picture(36, 36, drawEmoji("high-voltage", 2, 2, 32, 1.5)), 0.7, 50, 30, 4),
  "battleSkillRes/prefabs/buff_poison": rising(picture(24, 24, circle(12, 12, 10, "#b86bff", 'stroke="#5a2a8c" stroke-width="3"') + circle(9, 8, 3, "#fff", 'opacity=".8"')), 1.6, 40, 90),
  "battleSkillRes/prefabs/buff_snow": circling("snowflake", true),
  "battleSkillRes/prefabs/buff_planets": circling("ringed-planet", true),
  "battleSkillRes/prefabs/buff_heal": rising(plus, 1.5),
  "battleSkillRes/prefabs/buff_ice": { parts: { ice: { shows: iceBlock, at: [0, 24] } }, motions: { effect: { seconds: 2, size: { ice: [[1, 1], [1.02, 1.03], [1, 1]] } } } },
  "battleSkillRes/prefabs/buff_shield": {
    parts: { bubble: { shows: bubble, at: [0, 6] } },
    motions: { effect: shielding },
  },
  "hangup/new_spine/ui_lixianchuangguan/ui_lixianchuangguan": {
    parts: { light: { shows: picture(400, 400, rays(400, "#ffe27a", "#fff3b0")), hidden: true }, bubble: { shows: bubble, hidden: true } },
    motions: {
      ui_shanxing: { seconds: 5, turn: { light: [0, 30, 60] }, show: { light: [[0, "light"]] } },
      ui_lixianchuangguan: { ...shielding, show: { bubble: [[0, "bubble"]] } },
    },
  },
  "battle/spine/ui_lianji/ui_lianji": effect("gold", { ui_lianji: "burst" }),
  "battle/spine/leaves/leaves": falling(picture(48, 48, drawEmoji("fallen-leaf", 3, 3, 42, 2))),
  "battle/spine/burst_chest/burst_chest": burst("#ffd65c", [plank, coin, plank, coin, star("yellow", 36), coin, plank, coin]),
  "battle/spine/burst_crystal/burst_crystal": burst("#93d9ff", [shard("blue"), shard("teal"), shard("purple"), shard("blue"), shard("teal"), shard("purple")]),
  "battle/spine/burst_smoke/burst_smoke": burst("#d9dcea", [60, 46, 54, 42, 58, 48].map(puff), -30),
} satisfies Record<string, Model>;
