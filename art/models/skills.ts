// What skills show.
import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion } from "../../tools/art/skeleton";
import { circle, ink, line, path, picture, star, type Tone, tones } from "../kit";

type Track<T> = (i: number, angle: number) => T[];

/** Pieces around a middle, each moving in its own direction. */
function pieces(pictures: Picture[], { move, size, turn, fade }: { move?: Track<[number, number]>; size?: Track<[number, number]>; turn?: Track<number>; fade?: Track<number> }) {
  const each = <T>(track?: Track<T>) =>
    track && Object.fromEntries(pictures.map((_, i) => [`piece${i}`, track(i, ((i + 0.3) * 2 * Math.PI) / pictures.length)]));
  const parts: Model["parts"] = Object.fromEntries(pictures.map((shows, i) => [`piece${i}`, { shows }]));
  return { parts, motion: { move: each(move), size: each(size), turn: each(turn), fade: each(fade) } satisfies Partial<Motion> };
}

/** A jagged flash with sparks. */
function blow(tone: Tone, sparks = 6): Model {
  const [light, middle] = tones[tone];
  const spikes = Array.from({ length: 18 }, (_, i) => {
    const [angle, far] = [(i * Math.PI) / 9, i % 2 ? 30 : i % 4 ? 62 : 50];
    return `${(70 + Math.sin(angle) * far).toFixed(1)} ${(70 - Math.cos(angle) * far).toFixed(1)}`;
  });
  const flash = picture(140, 140, path(`M${spikes.join("L")}z`, light, line(middle, 6)) + circle(70, 70, 24, "#fff"));
  const { parts, motion } = pieces(Array.from({ length: sparks }, () => star(tone, 30)), {
    move: (_, angle) => [[0, 0], [Math.cos(angle) * 60, Math.sin(angle) * 60], [Math.cos(angle) * 84, Math.sin(angle) * 76 - 14]],
    size: () => [[0.4, 0.4], [1.1, 1.1], [0.2, 0.2]],
    turn: () => [0, 90, 160],
    fade: () => [1, 1, 0],
  });
  return {
    parts: { ...parts, flash: { shows: flash } },
    motions: {
      effect: {
        seconds: 0.3, ...motion,
        size: { ...motion.size, flash: [[0.4, 0.4], [1.25, 1.25], [0.7, 0.7]] },
        turn: { ...motion.turn, flash: [-12, 10, 16] },
        fade: { ...motion.fade, flash: [1, 0.9, 0] },
      },
    },
  };
}

const plus = picture(40, 40, path("M15 4h10v11h11v10H25v11H15V25H4V15h11z", "#8ff08a", line(ink, 4)) + path("M17 7h5v10h-5z", "#fff", 'opacity=".6"'));

/** What rises around somebody from a light on the ground. */
function rising(tone: Tone, shown: Picture[], seconds = 0.9): Model {
  const { parts, motion } = pieces(shown, {
    move: (i, angle) => [[Math.cos(angle) * 52, 10 + (i % 3) * 14], [Math.cos(angle) * 60, 80 + (i % 3) * 22], [Math.cos(angle) * 50, 160 + (i % 3) * 26]],
    size: (i) => [[0, 0], i % 2 ? [1, 1] : [0.75, 0.75], [0.5, 0.5]],
    fade: () => [0.6, 1, 0],
  });
  const light = picture(180, 60, `<ellipse cx="90" cy="30" rx="86" ry="26" fill="${tones[tone][0]}" opacity=".45"/><ellipse cx="90" cy="30" rx="58" ry="16" fill="#fff" opacity=".5"/>`);
  return {
    parts: { light: { shows: light }, ...parts },
    motions: {
      effect: { seconds, ...motion, size: { ...motion.size, light: [[0.3, 0.3], [1.1, 1.1], [0.9, 0.9]] }, fade: { ...motion.fade, light: [1, 1, 0] } },
    },
  };
}

const effects: Record<string, Model> = {
  hit: blow("yellow"),
  heal: rising("green", [plus, star("green", 26), plus, star("yellow", 22), plus, star("green", 26)]),
};

export default Object.fromEntries(Object.entries(effects).map(([name, model]) => [`battleSkillRes/prefabs/${name}`, model])) satisfies Record<string, Model>;
