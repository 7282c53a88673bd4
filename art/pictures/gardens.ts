// What guilds grow together, as it rises, and the care for it.
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, icon, picture, type Pictures, stroke, tones } from "../kit";
import { cloud, hill, sun } from "../scenes";
import { framedView } from "./events";

/** On a disc, to stand out from the garden. */
const care = (name: string): Picture => picture(120, 120, circle(60, 60, 54, tones.yellow[0], stroke("#fff", 6)) + drawEmoji(name, 22, 22, 76, 2));

type Ground = readonly [sky: string, haze: string, light: string, dark: string, left?: string, right?: string];
const meadow: Ground = ["#8fd8ff", "#e6f8ff", "#a5dc7c", "#5fb04e"];

/** The fertiliser, then the care for the three spots. */
export const cares = {
  tree: ["sheaf-of-rice", "scissors", "droplet", "bug"],
  cake: ["sheaf-of-rice", "strawberry", "egg", "glass-of-milk"],
  roast: ["salt", "leafy-green", "onion", "carrot"],
  blossom: ["sheaf-of-rice", "scissors", "droplet", "bug"],
  dumplings: ["sheaf-of-rice", "egg", "beans", "chestnut"],
} as const;

/** The ground with a thing on either side, three stages, and the care. */
const grown = (folder: keyof typeof cares, [sky, haze, light, dark, ...sides]: Ground, ...stages: string[]): Pictures => ({
  [`${folder}_garden`]: framedView(
    folder, 680, 480, [sky, haze],
    sun(570, 84, "#fff6b8", 34), cloud(40, 36, 0.9, 0.8), cloud(330, 70, 0.6, 0.7), hill(270, "M0 40C180 -10 500 -10 680 40", light, dark),
    ...sides.map((name, i) => (name ? drawEmoji(name, [22, 568][i]!, 370, 90, 3) : "")),
  ),
  ...Object.fromEntries(stages.map((name, i) => [`${folder}_${i + 1}`, icon(name, 420)])),
  ...Object.fromEntries(cares[folder].map((name, i) => [`${folder}_care${i}`, care(name)])),
});

export default {
  "activity/new_ui/363/": {
    ...grown("tree", meadow, "seedling", "potted-plant", "deciduous-tree"),
    ...grown("cake", ["#3a1f5c", "#f28a4a", "#7a5aa8", "#4a3570", "jack-o-lantern", "candy"], "cupcake", "shortcake", "birthday-cake"),
    ...grown("roast", ["#5fa8e8", "#e4f4ff", "#ffffff", "#b9d4f0", "snowman", "evergreen-tree"], "egg", "meat-on-bone", "poultry-leg"),
    ...grown("blossom", ["#ff9a9a", "#ffe6d0", "#f7b3c6", "#d9738f", "firecracker", "red-envelope"], "seedling", "blossom", "cherry-blossom"),
    ...grown("dumplings", ["#5fb8f0", "#e4f7c8", "#7fd45c", "#3f9a4c", "soccer-ball", "trophy"], "bowl-with-spoon", "dango", "cooked-rice"),
  },
  "shuzhi/item/": { fertilizer: "sheaf-of-rice" },
} satisfies Pictures;
