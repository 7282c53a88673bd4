import { medal, type Pictures, plate, type Tone, tones } from "../kit";

const looks: readonly (readonly [name: string, tone: Tone, emoji: string])[] = [
  ["zi", "purple", "crown"], ["lan", "blue", "credit-card"], ["lv", "green", "ticket"], ["hong", "red", "clapper-board"],
];

export default {
  "activity/new_ui/92/": {
    ...Object.fromEntries(
      looks.flatMap(([name, tone, emoji]) => [
        [`yk_img_di_${name}`, plate(96, 96, 22, tones[tone][1], tones[tone][2], tones[tone][0])],
        [`yk_icon_${name}`, medal(emoji, tone)],
      ]),
    ),
    // Plates for the daily rewards of cards.
    yk_img_jl_zi: plate(72, 56, 18, "#54259c", "#61309f"),
    yk_img_jl_hong: plate(72, 56, 18, "#96213c", "#a62b45"),
  },
} satisfies Pictures;
