// The pet shop: a room full of toys, and the machine whose capsules hold new friends.
import { heroes } from "../figures";
import { capsule, circle, drawEmoji, gradient, ink, layers, path, picture, type Pictures, rect, stroke, tones } from "../kit";
import { headOf, still } from "../rig";
import { ellipse } from "../scenes";

const stripes = Array.from({ length: 12 }, (_, i) => rect(i * 60, 0, 30, 900, 0, "#ffffff", 'opacity=".13"')).join("");
const shelf = (y: number, x: number, wide: number, ...goods: [emoji: string, x: number, size: number][]): string =>
  rect(x, y, wide, 20, 6, "#b67c47") + rect(x, y + 12, wide, 10, 4, "#8a5a3c") + goods.map(([name, at, size]) => drawEmoji(name, x + at, y - size + 6, size, 0)).join("");
const pane = (x: number): string =>
  rect(x, 330, 180, 210, 26, "#8a5a3c") + rect(x + 12, 342, 156, 186, 18, gradient("#9fe0ff", "#e4f8ff")) + rect(x + 84, 342, 12, 186, 0, "#8a5a3c") + rect(x + 12, 428, 156, 12, 0, "#8a5a3c") + circle(x + 130, 380, 18, "#fff6b8");
const bulb = (x: number, colour: string): string => path(`M${x} 0V210`, "none", stroke("#7a4a6b", 5)) + ellipse(x, 236, 40, 30, colour) + circle(x, 254, 16, "#fff6b8");
const plank = (y: number): string => path(`M0 ${y}H720`, "none", stroke("#c08a58", 4));

const room = picture(
  720, 1600,
  rect(0, 0, 720, 900, 0, gradient("#ff9fb8", "#ffd3b0")) + stripes + bulb(60, "#57c2b0") + bulb(660, "#a765f5") +
    pane(30) + pane(510) +
    shelf(650, 14, 176, ["teddy-bear", 4, 74], ["soccer-ball", 84, 60]) + shelf(650, 530, 176, ["wrapped-gift", 8, 66], ["bone", 88, 64]) +
    shelf(770, 14, 150, ["yarn", 10, 60], ["cookie", 76, 56]) + shelf(770, 556, 150, ["baseball", 8, 56], ["balloon", 72, 70]) +
    rect(0, 860, 720, 740, 0, gradient("#eab47c", "#c98a55")) + [930, 1010, 1100, 1200, 1310, 1430].map(plank).join("") +
    rect(0, 846, 720, 24, 0, "#fff3dd") + ellipse(360, 1080, 320, 120, "#a765f5") + ellipse(360, 1076, 296, 106, "#d9a8ff") + ellipse(360, 1076, 240, 82, "#a765f5", 'opacity=".45"'),
);

const [light, middle, dark] = tones.red;
const guests = ["1001", "1007", "1003", "1005", "1002", "1009", "1010"];
const seats = [[96, 190], [196, 204], [292, 188], [60, 108], [150, 112], [244, 112], [334, 110]] as const;
const head = (name: string, [x, y]: readonly [number, number]): string => {
  const face = headOf(heroes[name]!, 92);
  return circle(x + 4, y + 4, 46, "#ffffff", 'opacity=".4"') + `<g transform="translate(${x - 46} ${y - 46})">${face}</g>`;
};
const machine = layers(
  400, 560,
  ellipse(200, 540, 180, 20, ink, 'opacity=".25"') +
    rect(24, 280, 352, 250, 40, ink) + rect(32, 288, 336, 234, 34, gradient(middle, dark)) + rect(44, 296, 312, 30, 15, light, 'opacity=".55"') +
    circle(200, 170, 172, ink) + circle(200, 170, 164, gradient("#e6f8ff", "#8fd0f5")) +
    `<clipPath id="dome">${circle(200, 170, 160, "#000")}</clipPath><g clip-path="url(#dome)">${seats.map((seat, i) => head(guests[i]!, seat)).join("")}</g>` +
    path("M78 96Q110 34 176 24", "none", stroke("#ffffff", 14)) + circle(64, 128, 8, "#ffffff") +
    rect(40, 268, 320, 34, 17, ink) + rect(46, 272, 308, 24, 12, tones.gold[1]) +
    circle(132, 404, 54, ink) + circle(132, 404, 46, tones.gold[1]) + circle(132, 404, 34, tones.gold[0]) + rect(122, 362, 20, 84, 10, tones.gold[2]) +
    rect(216, 360, 120, 110, 22, ink) + rect(224, 368, 104, 94, 16, "#3f2440") + drawEmoji("paw-prints", 250, 388, 52, 0, 'opacity=".5"'),
);

const card = (name: string) => picture(
  220, 260,
  rect(2, 2, 216, 256, 34, ink) + rect(7, 7, 206, 246, 30, gradient("#ffe9a8", "#ff9fb8")) +
    `<clipPath id="card-${name}">${rect(9, 9, 202, 242, 28, "#000")}</clipPath><g clip-path="url(#card-${name})"><g transform="translate(110 246) scale(.8)">${still(heroes[name]!)}</g></g>`,
);

export default {
  "gacha/new_ui/": { room, machine, capsule_blue: capsule("blue"), capsule_orange: capsule("orange"), capsule_red: capsule("red") },
  "shuzhi/showcase/": Object.fromEntries(["1005", "1007", "1009"].map((name) => [name, card(name)])),
} satisfies Pictures;
