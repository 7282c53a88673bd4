import { circle, drawEmoji, gradient, medal, move, picture, type Pictures, rect } from "../kit";
import { cloud, fence, height, hill, house, type Shades, sun, tree, width, woods } from "../scenes";

const stars = Array.from({ length: 46 }, (_, i) => circle((i * 97) % width, 30 + ((i * 61) % 620), 1.5 + (i % 3), "#fff", `opacity="${0.35 + (i % 4) * 0.15}"`)).join("");
const leaves: Shades = ["#b5792a", "#e2a53c", "#ffdc7a"];
const roof: Shades = ["#a8394a", "#d9566a", "#ff9a9a"];
/** A string of lanterns across the square. */
const lanterns = (y: number, size: number, count: number): string =>
  Array.from({ length: count }, (_, i) => {
    const x = ((i + 0.5) * width) / count;
    const sag = 50 * (1 - ((2 * (i + 0.5)) / count - 1) ** 2);
    return drawEmoji("red-paper-lantern", x - size / 2, y + sag, size, 3);
  }).join("");

export default {
  "activity/new_ui/square/": {
    moon: picture(
      width, height,
      rect(0, 0, width, height, 0, gradient("#2c2a6b", "#8f6fc4")) + stars + sun(360, 420, "#fff0b8", 150) + cloud(40, 330, 1.3, 0.4, "#b9a8e8") + cloud(520, 520, 1.1, 0.4, "#b9a8e8") +
        woods(760, "#4c3f8f") + hill(800, "M0 40Q180 -30 360 10T720 30", "#6b58b8", "#3b2f7a") + house([110, 900, 0.8], "#f3dcb4", roof) + house([620, 890, 0.7], "#f3dcb4", roof) +
        hill(930, "M0 10Q240 -40 480 0T720 -10", "#5aa06a", "#2d5f54") + tree([360, 1030, 2.1], leaves),
    ),
    lanterns: picture(
      width, height,
      rect(0, 0, width, height, 0, gradient("#2a1f5c", "#b5487a")) + stars + sun(560, 300, "#ffe6a8", 60) + woods(740, "#5a2f6b") +
        house([120, 900, 1.1], "#f7d9a8", roof) + house([360, 880, 1.2], "#f3cfa0", roof) + house([600, 900, 1.1], "#f7d9a8", roof) + lanterns(250, 84, 6) + lanterns(430, 64, 8) +
        hill(900, "M0 0Q360 -24 720 0", "#d9a06b", "#7a4a4f") + fence(960, 0, 720, ["#6a3a4a", "#8f5560", "#b97a80"]) + move(0, 0, drawEmoji("cooked-rice", 40, 1120, 120) + drawEmoji("firecracker", 560, 1130, 110)),
    ),
    axe: picture(128, 128, drawEmoji("axe", 6, 6, 116, 4)),
    game: medal("rabbit-face", "purple"), mooncake: medal("moon-cake", "gold"), tasks: medal("clipboard", "blue"), scroll: medal("scroll", "brown"), calendar: medal("calendar", "orange"),
    packs: medal("package", "teal"), offer: medal("wrapped-gift", "red"), store: medal("convenience-store", "green"), tree: medal("deciduous-tree", "green"),
    star: medal("glowing-star", "purple"), dumplings: medal("cooked-rice", "teal"), kitchen: medal("cooking", "orange"),
  },
} satisfies Pictures;
