// The cave where crystals are broken open.
import { circle, gradient, path, picture, type Pictures, rect, stroke } from "../kit";
import { ellipse } from "../scenes";

const spike = (x: number, y: number, size: number, colour: string): string =>
  `<g transform="translate(${x} ${y}) scale(${size})">${path("M-26 0L-18 -88L0 -120L20 -84L28 0z", colour, stroke("#2b2357", 4))}${path("M-10 -4L-6 -84L0 -112L4 -60z", "#ffffff", 'opacity=".3"')}</g>`;

const cave = picture(
  720, 1800,
  rect(0, 0, 720, 1800, 0, gradient("#2b2357", "#5a4aa8")) + path("M0 0H720V260Q600 420 560 250T400 330T250 240T100 380T0 260z", "#231c4a") +
    ellipse(360, 800, 330, 380, "#7fd4ff", 'opacity=".12"') + ellipse(360, 800, 220, 270, "#7fd4ff", 'opacity=".14"') +
    spike(60, 760, 1.1, "#6d7bf0") + spike(120, 790, 0.7, "#57c2b0") + spike(650, 740, 1.2, "#c56df0") + spike(590, 780, 0.7, "#6d7bf0") +
    path("M0 780Q180 730 360 770T720 760V1800H0z", gradient("#473a8c", "#2b2357")) + [[80, 900], [640, 930], [180, 1560], [560, 1500]].map(([x, y]) => circle(x!, y!, 10, "#8fd8ff", 'opacity=".35"')).join(""),
);

export default { "crystal_tower/scene/": { cave } } satisfies Pictures;
