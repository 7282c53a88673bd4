// What the fallen leave behind.
import type { Model } from "../../tools/art/skeleton";
import { circle, draw, ink, line, path, picture, star, tones } from "../kit";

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
const shard = (tone: keyof typeof tones) => picture(40, 48, path("M20 4L35 18L27 44H13L5 18z", tones[tone][1], line(ink, 4)) + path("M20 8L27 18L20 38L13 18z", tones[tone][0]));
const plank = picture(50, 22, path("M5 6L44 3L46 17L7 19z", "#b67c47", line(ink, 4)) + path("M12 10L38 8", "none", line("#7a4a2b", 3)));
const coin = picture(36, 36, draw("coin", 2, 2, 32, 2));

export default {
  "battle/spine/burst_chest/burst_chest": burst("#ffd65c", [plank, coin, plank, coin, star("yellow", 36), coin, plank, coin]),
  "battle/spine/burst_crystal/burst_crystal": burst("#93d9ff", [shard("blue"), shard("teal"), shard("purple"), shard("blue"), shard("teal"), shard("purple")]),
  "battle/spine/burst_smoke/burst_smoke": burst("#d9dcea", [60, 46, 54, 42, 58, 48].map(puff), -30),
} satisfies Record<string, Model>;
