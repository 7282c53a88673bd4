import type { Picture } from "../../tools/art/atlas";
import type { Model, Motion } from "../../tools/art/skeleton";
import { drawEmoji, glow, ink, path, picture, rect, star, stroke } from "../kit";
import { singleEffect } from "./bursts";

const SIZE = 170;

/** A mole with a crown. The queen also has a bow, the king sunglasses. */
export const crowned = (emoji: string, who: "queen" | "king"): Picture =>
  picture(
    SIZE, SIZE + 50,
    drawEmoji(emoji, 8, 50, SIZE - 16, 5) + drawEmoji("crown", 44, 2, 82, 4) +
      (who === "queen" ? drawEmoji("ribbon", 104, 96, 56, 3) : drawEmoji("sunglasses", 40, 76, 90, 3)),
  );

const motions = (up: string, idle: string, down: string, hit: string): Record<string, Motion> => ({
  [up]: { seconds: 0.3, size: { body: [[0.7, 0], [0.88, 1.2], [1.08, 0.92], [1, 1]] } },
  [idle]: { seconds: 1.8, size: { body: [[1, 1], [1.03, 0.96], [0.99, 1.03], [1, 1]] }, turn: { body: [0, -4, 4, 0] } },
  [down]: { seconds: 0.2, size: { body: [[1, 1], [1.2, 0.6], [0.8, 0]] } },
  [hit]: {
    seconds: 0.2, size: { body: [[1, 1], [1.3, 0.55], [1, 1]] },
    show: { dizzy: [[0, "dizzy"], [0.2, null]] }, turn: { dizzy: [0, 60] },
  },
});

/** It looks out of a hole, and ducks: its joint is at its foot. */
const peeping = (shows: Picture, ...names: Parameters<typeof motions>): Model => ({
  parts: {
    body: { shows, joint: [shows.width / 2, shows.height - 10] },
    dizzy: { shows: picture(110, 110, [0, 120, 240].map((turn) => `<g transform="rotate(${turn} 55 55)">${star("gold", 36).body}</g>`).join("")), at: [0, SIZE - 20], hidden: true },
  },
  motions: motions(...names),
});
const family = (folder: string, emoji: string, [normal, queen, king]: readonly [string, string, string], ...names: Parameters<typeof motions>): [string, Model][] => [
  [folder + normal, peeping(picture(SIZE, SIZE, drawEmoji(emoji, 8, 8, SIZE - 16, 5)), ...names)],
  [folder + queen, peeping(crowned(emoji, "queen"), ...names)],
  [folder + king, peeping(crowned(emoji, "king"), ...names)],
];
const PEEP = ["chuxian", "daiji", "xiaoshi", "shouji"] as const;

const BEAM = 640;
const beam = picture(BEAM / 2, 44, rect(0, 0, BEAM / 2, 44, 22, "#fff3b0", 'opacity=".55"') + rect(8, 12, BEAM / 2 - 16, 20, 10, "#ffffff"));
const flashes = (...parts: ("across" | "along")[]): Motion => ({
  seconds: 0.45,
  show: Object.fromEntries(parts.map((part) => [part, [[0, part], [0.45, null]]])),
  size: Object.fromEntries(parts.map((part) => [part, [[0, 0.6], [3.6, 1.2], [4, 0.5], [4.2, 0]]])),
  fade: Object.fromEntries(parts.map((part) => [part, [1, 1, 0.8, 0]])),
});

/** What falls on a hole half a second after the tap: swung from the right, or thrown from below. */
const blow = (tool: string, motion: Pick<Motion, "turn" | "move" | "size">): Motion => ({
  seconds: 0.7,
  ...motion,
  show: { [tool]: [[0, tool], [0.64, null]], bang: [[0.5, "bang"], [0.7, null]] },
  size: { ...motion.size, bang: [[0, 0], [0, 0], [0, 0], [0, 0], [0, 0], [0.5, 0.5], [1.2, 1.2], [0.9, 0.9]] },
});
const tool = (emoji: string, joint: [number, number]) => ({ shows: picture(130, 130, drawEmoji(emoji, 6, 6, 118, 4)), joint, hidden: true }) as const;

export default {
  ...Object.fromEntries([
    ...family("activity/new_ui/362/spine/", "hamster", ["DS_01/DS_01", "DS_03/DS_03", "DS_02/DS_02"], ...PEEP),
    ...family("activity/new_ui/1362/spine/", "mouse-face", ["dishu_01/dishu_01", "dishu_02/dishu_02", "dishu_03/dishu_03"], ...PEEP),
    ...family("activity/new_ui/2362/spine/", "red-paper-lantern", ["DLG_01/DLG_01", "DLG_02/DLG_02", "DLG_03/DLG_03"], "fuhuo", "daiji", "siwang", "shouji"),
    singleEffect("activity/new_ui/362/spine/ui_dadishu_cx/ui_dadishu_cx", "gold", "burst"),
  ]),
  "activity/new_ui/362/spine/ui_dadishu/ui_dadishu": {
    parts: {
      across: { shows: beam, hidden: true },
      along: { shows: beam, angle: 90, hidden: true },
      bang: { shows: picture(150, 150, `<circle cx="75" cy="75" r="74" fill="${glow("#ffe27a")}"/>${drawEmoji("collision", 15, 15, 120, 4)}`), hidden: true },
      hammer: { ...tool("hammer", [112, 112]), at: [76, -30] },
      dart: tool("boomerang", [65, 65]),
      puff: { shows: picture(130, 110, path("M20 60Q60 20 112 56Q70 96 20 60z", "#ffffff", `${stroke(ink, 5)} opacity=".9"`)), hidden: true },
    },
    motions: {
      ui_dadishu: blow("hammer", { turn: { hammer: [-20, -50, -64, -66, -40, 22, 14, 14] } }),
      ui_feibiao: blow("dart", { turn: { dart: [0, 200, 400, 600, 800, 1000, 1000, 1000] }, move: { dart: [[120, -320], [96, -250], [70, -180], [44, -110], [20, -50], [0, 0], [0, 0], [0, 0]] } }),
      ui_zdlg: blow("puff", { move: { puff: [[110, -60], [90, -46], [70, -36], [50, -24], [28, -12], [0, 0], [-14, 4], [-20, 6]] } }),
      ui_dadishu_cdcf: flashes("across", "along"),
      ui_dadishu_cdcf2: flashes("along"),
      ui_dadishu_cdcf3: flashes("across"),
    },
  },
} satisfies Record<string, Model>;
