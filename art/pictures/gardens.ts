// What guilds grow together, as it rises, and the care for it.
import type { Picture } from "../../tools/art/atlas";
import { circle, down, draw, icon, line, picture, rect, tones, type Pictures } from "../kit";
import { hill } from "../scenes";

/** On a disc that stands out from the garden. */
const care = (name: string): Picture => picture(120, 120, circle(60, 60, 54, tones.yellow[0], line("#fff", 6)) + draw(name, 22, 22, 76, 2));

/** Three stages, then the four kinds of care. */
const grown = (folder: string, stages: readonly string[], cares: readonly string[]): Pictures => ({
  ...Object.fromEntries(stages.map((name, i) => [`${folder}_${i + 1}`, icon(name, 420)])),
  ...Object.fromEntries(cares.map((name, i) => [`${folder}_care${i}`, care(name)])),
});

export default {
  "activity/new_ui/363/": {
    garden: picture(680, 480, rect(0, 0, 680, 480, 0, down("#8fd8ff", "#e6f8ff")) + hill(270, "M0 40C180 -10 500 -10 680 40", "#a5dc7c", "#5fb04e"), 30),
    ...grown("tree", ["seedling", "potted-plant", "deciduous-tree"], ["sheaf-of-rice", "scissors", "droplet", "bug"]),
    ...grown("cake", ["cupcake", "shortcake", "birthday-cake"], ["sheaf-of-rice", "strawberry", "egg", "glass-of-milk"]),
    ...grown("roast", ["egg", "meat-on-bone", "poultry-leg"], ["salt", "leafy-green", "onion", "carrot"]),
    ...grown("blossom", ["seedling", "blossom", "cherry-blossom"], ["sheaf-of-rice", "scissors", "droplet", "bug"]),
    ...grown("dumplings", ["bowl-with-spoon", "dango", "cooked-rice"], ["sheaf-of-rice", "egg", "beans", "chestnut"]),
  },
  "shuzhi/item/": { fertilizer: "sheaf-of-rice" },
} satisfies Pictures;
