// The flags that players show beside their heads.
import { circle, ink, move, path, picture, rect, type Pictures } from "../kit";

const [width, height] = [96, 64];

const flag = (...shapes: string[]) =>
  picture(width + 6, height + 6, move(3, 3, shapes.join("") + rect(0, 0, width, height, 5, "none", `stroke="${ink}" stroke-width="6"`)));

const bands = (...colours: string[]): string =>
  colours.map((colour, i) => rect(0, (i * height) / colours.length, width, height / colours.length + 0.5, 0, colour)).join("");

function star(x: number, y: number, radius: number, colour: string): string {
  const points = Array.from({ length: 10 }, (_, i) => {
    const size = i % 2 ? radius * 0.4 : radius;
    return `${(x + size * Math.sin((i * Math.PI) / 5)).toFixed(1)} ${(y - size * Math.cos((i * Math.PI) / 5)).toFixed(1)}`;
  });
  return path(`M${points.join("L")}z`, colour);
}

const around = (count: number, petal: (angle: number) => string): string =>
  Array.from({ length: count }, (_, i) => petal((i * 360) / count)).join("");

/** Petals around the middle. */
const blossom = (colour: string, more = ""): string =>
  around(5, (angle) => `<ellipse cx="48" cy="19" rx="8.5" ry="11" fill="${colour}" transform="rotate(${angle} 48 32)" ${more}/>`);

const crescent = (x: number, y: number, radius: number, colour: string, ground: string): string =>
  circle(x, y, radius, colour) + circle(x + radius * 0.38, y, radius * 0.84, ground);

const [red, white, blue, yellow] = ["#e8303a", "#ffffff", "#2747a8", "#ffd93b"];

export default {
  "shuzhi/flag/": {
    cn: flag(bands(red), star(19, 20, 13, yellow), ...[[38, 8], [45, 16], [45, 27], [38, 35]].map(([x, y]) => star(x!, y!, 4.5, yellow))),
    hk: flag(bands(red), blossom(white)),
    tw: flag(bands(white), blossom("#ff9db5", `stroke="${red}" stroke-width="2"`), circle(48, 32, 5, yellow)),
    sg: flag(bands(red, white), crescent(20, 16, 11, white, red), ...[[34, 8], [28, 14], [40, 14], [30, 22], [38, 22]].map(([x, y]) => star(x!, y!, 3.4, white))),
    my: flag(bands(red, white, red, white, red, white, red, white), rect(0, 0, 50, 32, 0, blue), crescent(18, 16, 11, yellow, blue), star(34, 16, 9, yellow)),
    th: flag(bands(red, white, blue, blue, white, red)),
    vn: flag(bands(red), star(48, 34, 20, yellow)),
    id: flag(bands(red, white)),
    ph: flag(bands(blue, red), path("M0 0L50 32L0 64z", white), circle(17, 32, 7, yellow), around(8, (angle) => `<rect x="16" y="20" width="2" height="24" fill="${yellow}" transform="rotate(${angle} 17 32)"/>`)),
    jp: flag(bands(white), circle(48, 32, 17, red)),
    kr: flag(
      bands(white),
      circle(48, 32, 15, blue),
      path("M33 32a15 15 0 0 1 30 0a7.5 7.5 0 0 1 -15 0a7.5 7.5 0 0 0 -15 0z", red, 'transform="rotate(30 48 32)"'),
      ...[[18, 14, -34], [78, 14, 34], [18, 50, 34], [78, 50, -34]].map(
        ([x, y, angle]) => `<g transform="rotate(${angle} ${x} ${y})">${[-5, 0, 5].map((dy) => rect(x! - 8, y! + dy - 1.5, 16, 3, 0, ink)).join("")}</g>`,
      ),
    ),
    us: flag(
      bands(red, white, red, white, red, white, red, white, red),
      rect(0, 0, 46, 36, 0, blue),
      ...[6, 17, 28, 39].flatMap((x) => [7, 18, 29].map((y) => star(x + 1, y, 4, white))),
    ),
  },
} satisfies Pictures;
