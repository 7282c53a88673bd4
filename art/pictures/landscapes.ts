// Where the fights happen. The middle of the picture is that of the battlefield; figures stand there at 0.6 of their size.
import type { Picture } from "../../tools/art/atlas";
import { circle, drawEmoji, gradient, ink, move, path, picture, type Pictures, rect, stroke } from "../kit";
import {
  arena,
  bush,
  castle,
  cloud,
  ellipse,
  fence,
  flower,
  hill,
  house,
  kennel,
  landscape,
  mist,
  mountain,
  pine,
  pool,
  rock,
  type Shades,
  sky,
  stand,
  sun,
  things,
  tree,
  tuft,
  woods,
} from "../scenes";
import { lit } from "../lights";

const leaf: Shades = ["#3f9a4c", "#5fbf58", "#9fe27a"];
const deep: Shades = ["#2f7d4f", "#48a060", "#85d188"];
const amber: Shades = ["#c9661f", "#f0943a", "#ffc46b"];
const crimson: Shades = ["#a83a34", "#dc5f45", "#ff9a72"];
const straw: Shades = ["#c98f1e", "#f2bd3f", "#ffe283"];
const fir: Shades = ["#1f5a56", "#2f7a6e", "#5fa893"];
const frosted: Shades = ["#5f9fbd", "#8cc7dc", "#ffffff"];
const ash: Shades = ["#3a2438", "#54354a", "#80566a"];
const stone: Shades = ["#8b8fb0", "#a9aecb", "#ced3e8"];
const ice: Shades = ["#86c4e4", "#b9e3f5", "#ffffff"];
const white: Shades = ["#d9cfc0", "#fff9ec", "#ffffff"];
const plank: Shades = ["#a06a42", "#c98d5b", "#e3b27c"];
const red: Shades = ["#b93c44", "#e8625a", "#ff9680"];
const blue: Shades = ["#2f69a8", "#4d93d6", "#8cc4f2"];
const green: Shades = ["#3a7d5a", "#5aa879", "#93d3a3"];

const fountain = stand(
  path("M-96 0Q-100 -34 -92 -40H92Q100 -34 96 0z", stone[1]) +
    ellipse(0, -40, 94, 16, stone[2]) +
    ellipse(0, -40, 80, 11, "#7fd0f5") +
    rect(-11, -116, 22, 76, 8, stone[1]) +
    path("M-48 -112Q0 -84 48 -112z", stone[0], stroke(stone[0], 8)) +
    ellipse(0, -113, 46, 8, "#7fd0f5") +
    path(
      "M0 -118V-160M0 -158Q-44 -176 -52 -118M0 -158Q44 -176 52 -118M-40 -106Q-66 -92 -68 -46M40 -106Q66 -92 68 -46",
      "none",
      `${stroke("#d8f4ff", 7)} opacity=".9"`,
    ),
);
const lamp = stand(
  rect(-5, -150, 10, 152, 4, "#4c5478") +
    rect(-14, -8, 28, 10, 4, "#4c5478") +
    circle(0, -162, 34, "#fff3b0", 'opacity=".35"') +
    circle(0, -162, 19, "#fff3b0") +
    rect(-14, -186, 28, 9, 4, "#4c5478"),
);
const hurdle = stand(
  rect(-62, -78, 12, 80, 5, "#fff") +
    rect(50, -78, 12, 80, 5, "#fff") +
    rect(-56, -66, 112, 11, 5, "#fb5a5f") +
    rect(-56, -40, 112, 11, 5, "#3ba2fb") +
    path("M-30 -66V-55M0 -66V-55M30 -66V-55", "none", 'stroke="#fff" stroke-width="10"'),
);
const city = [
  [0, 150, 70],
  [62, 220, 64],
  [130, 170, 80],
  [214, 260, 62],
  [280, 190, 76],
  [360, 150, 70],
  [436, 230, 66],
  [504, 180, 84],
  [590, 270, 60],
  [652, 200, 80],
]
  .map(
    ([x, high, wide]) =>
      rect(x!, 640 - high!, wide!, high! + 40, 8, "#a9dcef") +
      path(
        `M${x! + 16} ${664 - high!}h${wide! - 32}M${x! + 16} ${690 - high!}h${wide! - 32}M${x! + 16} ${716 - high!}h${wide! - 32}`,
        "none",
        'stroke="#c9ecf7" stroke-width="9"',
      ),
  )
  .join("");

const turned = ([x, y, angle]: [number, number, number], body: string) =>
  `<g transform="translate(${x} ${y}) rotate(${angle})">${body}</g>`;
const flags = ["#fb5a5f", "#ffd65c", "#57c2b0"];
const bunting =
  path("M-10 330Q180 430 360 392T730 300", "none", stroke("#8a5a3c", 4)) +
  [
    [40, 356, 24],
    [110, 384, 18],
    [184, 402, 8],
    [262, 405, -4],
    [340, 396, -10],
    [420, 376, -16],
    [500, 354, -18],
    [580, 334, -16],
    [660, 316, -16],
  ]
    .map(([x, y, turn], i) => turned([x!, y!, turn!], path("M-18 0H18L0 34z", flags[i % 3]!, stroke(flags[i % 3]!, 4))))
    .join("");
const leaves = (...places: [x: number, y: number, turn: number, colour: string][]) =>
  places
    .map(([x, y, turn, colour]) =>
      turned([x, y, turn], path("M0 -16Q16 -6 0 16Q-16 -6 0 -16z", colour) + path("M0 -8V20", "none", stroke("#00000030", 2.5))),
    )
    .join("");

const trunk = (x: number, wide: number, colour: string) =>
  path(`M${x - wide} 760Q${x - wide * 0.5} 500 ${x - wide * 0.7} 0H${x + wide * 0.7}Q${x + wide * 0.5} 500 ${x + wide} 760z`, colour);
const canopy = (colour: string, low: number) =>
  [0, 90, 180, 270, 360, 450, 540, 630, 720]
    .map((x, i) => circle(x, low - Math.abs(i - 4) * -14 + (i % 2) * 24 - 60, 82, colour))
    .join("") + rect(0, 0, 720, low - 50, 0, colour);
const glowcap = (colour: string) =>
  stand(
    ellipse(0, -44, 70, 54, colour, 'opacity=".2"') +
      path("M-9 0Q-4 -24 -8 -40H8Q4 -24 9 0z", "#f4ead2") +
      path("M-36 -36Q-34 -78 0 -78T36 -36Q0 -26 -36 -36z", colour) +
      circle(-14, -54, 6, "#fff", 'opacity=".8"') +
      circle(10, -60, 8, "#fff", 'opacity=".8"') +
      circle(22, -44, 4, "#fff", 'opacity=".8"'),
  );

const lighthouse = stand(
  path("M-34 0L-22 -190H22L34 0z", "#fff") +
    path("M-31 -48L-28 -96H28L31 -48zM-25 -142L-22 -190H22L25 -142z", "#e8625a") +
    rect(-32, -204, 64, 14, 6, "#4c5478") +
    rect(-18, -240, 36, 38, 6, "#fff3b0") +
    path("M-28 -238Q0 -276 28 -238z", "#b93c44", stroke("#b93c44", 6)) +
    path("M18 -230L220 -262V-190L18 -216z", "#fff3b0", 'opacity=".35"'),
);
const igloo = stand(
  path("M-90 0A90 84 0 0 1 90 0z", "#e9f7fd") +
    path("M-90 0A90 84 0 0 1 -20 -82A120 100 0 0 0 -50 0z", "#fff") +
    path("M-78 -40H78M-50 -68H50M-60 -40V0M0 -84V-40M-26 -68V-40M30 -68V-40M62 -40V0", "none", stroke("#bcdff0", 4)) +
    path("M-32 2V-26A32 32 0 0 1 32 -26V2z", "#d3ecf7") +
    path("M-21 2V-22A21 21 0 0 1 21 -22V2z", "#3d6a92"),
);
const berg = stand(
  path("M-80 0L-52 -70L-14 -56L16 -104L64 -40L90 0z", ice[1], stroke(ice[1], 8)) +
    path("M16 -104L64 -40L90 0H30z", ice[0], stroke(ice[0], 6)) +
    path("M-70 -10L-50 -62L-30 -54z", "#fff", stroke("#fff", 6)),
);

const volcano =
  path("M40 690L250 372Q300 350 322 372Q360 392 398 370Q424 352 470 374L690 690z", gradient("#8a4350", "#4a2740")) +
  path("M250 372Q300 350 322 372Q360 392 398 370Q424 352 470 374L448 398Q360 420 272 398z", "#ffb347") +
  path(
    "M290 392Q282 470 236 520T204 690H262Q262 590 300 540T330 400zM392 400Q390 470 430 530T470 690H520Q510 590 474 530T430 396z",
    gradient("#ffc95c", "#f0562e"),
  ) +
  path("M470 374L690 690H590L440 410z", "#1f1b3d", 'opacity=".18"');
const smoke = [
  [350, 330, 62],
  [300, 280, 50],
  [396, 262, 66],
  [340, 210, 56],
  [420, 180, 44],
]
  .map(([x, y, r]) => circle(x!, y!, r!, "#6a3350", 'opacity=".55"'))
  .join("");
const crack = (d: string) =>
  path(d, "none", stroke("#7f2f2a", 16)) + path(d, "none", stroke("#ff8a35", 8)) + path(d, "none", stroke("#ffd36b", 3));

const spark = (colour: string) => picture(28, 28, circle(14, 14, 13, colour, 'opacity=".25"') + circle(14, 14, 8, colour, 'opacity=".5"') + circle(14, 14, 4, "#fff"));
const petal = (colour: string, vein: string) => picture(28, 28, path("M4 24Q2 6 24 4Q24 24 4 24z", colour) + path("M6 22L18 10", "none", stroke(vein, 2)));
const flake = path("M14 3V25M4.5 8.5L23.5 19.5M23.5 8.5L4.5 19.5", "none", stroke("#ffffff", 3.5));

/** Waves of sand, from far to near. */
const dune = (y: number, colour: string, shade: string, high = 60) =>
  move(0, y, path(`M0 ${high}C110 ${high - 10} 190 0 290 0C350 24 420 ${high} 720 ${high * 0.5}V700H0z`, colour) + path(`M290 0C240 50 300 ${high} 420 ${high + 20}C400 60 350 30 290 0z`, shade));
const pyramid = (x: number, y: number, size: number) => path(`M${x - size} ${y}L${x} ${y - size * 1.1}L${x + size} ${y}z`, "#f0c878") + path(`M${x} ${y - size * 1.1}L${x + size} ${y}H${x + size * 0.24}z`, "#cf9a52");
const lolly = (colour: string) =>
  stand(rect(-5, -120, 10, 122, 5, "#fff") + circle(0, -140, 40, colour) + path("M0 -140m0 -26a26 26 0 1 1 -24 34a17 17 0 1 1 30 -16", "none", stroke("#ffffff", 9)), 34);
const cane = stand(path("M0 0V-96A26 26 0 0 1 52 -96V-84", "none", stroke("#ffffff", 22)) + path("M0 -8L0 -20M0 -44V-56M0 -80V-92M8 -112L18 -120M40 -116L48 -108", "none", stroke("#fb5a6f", 21)), 34);
const island = ([x, y, size]: [number, number, number], top: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${path("M-120 0C-110 60 -50 70 -30 130Q0 160 30 120C50 80 110 60 120 0z", gradient("#b58a66", "#7a5a56")) + ellipse(0, 0, 122, 26, top) + ellipse(-10, -5, 100, 17, "#ffffff", 'opacity=".25"')}</g>`;
const tall = (x: number, high: number, wide: number, wall: string, lit: string) =>
  rect(x, 700 - high, wide, high + 40, 6, wall) +
  Array.from({ length: Math.floor(high / 34) }, (_, row) => [0, 1, 2].map((column) => ((row * 7 + column * 5 + x) % 4 ? rect(x + 10 + column * ((wide - 16) / 3), 716 - high + row * 32, (wide - 34) / 3, 16, 3, lit, `opacity="${(row + column) % 3 ? 0.9 : 0.35}"`) : "")).join("")).join("");
const neon = (x: number, y: number, name: string, colour: string) => circle(x, y, 46, colour, 'opacity=".22"') + rect(x - 34, y - 34, 68, 68, 16, "#241d4a", stroke(colour, 7)) + drawEmoji(name, x - 23, y - 23, 46, 0);
const column = stand(rect(-26, -150, 52, 16, 5, "#8f7fd8") + rect(-20, -138, 40, 132, 4, "#6f5fc0") + rect(6, -138, 14, 132, 4, "#4a3f9a") + rect(-28, -12, 56, 16, 5, "#8f7fd8"), 40);
const rift = (x: number, y: number, size: number) =>
  [1, 0.78, 0.54, 0.3].map((scale, i) => `<ellipse cx="${x}" cy="${y}" rx="${size * scale}" ry="${size * scale * 1.25}" fill="${["#5a2f9e", "#a04fe0", "#ff7fe0", "#fff0ff"][i]}" opacity="${0.35 + i * 0.2}"/>`).join("");
const reef = (colour: string) => stand(path("M0 0V-70M0 -30Q-36 -40 -34 -84M0 -44Q34 -54 34 -96M0 -70Q-14 -90 -10 -110", "none", stroke(colour, 17)), 40);
const bubbles = (...places: [number, number, number][]) => places.map(([x, y, r]) => circle(x, y, r, "#ffffff", `fill-opacity=".2" stroke="#ffffff" stroke-width="3" stroke-opacity=".7"`)).join("");

const chapters: Picture[] = [
  landscape(
    [
      sky("#4fb0f5", "#e4f9ff"), sun(590, 300, "#fff0a0"), cloud(150, 330, 1.1), cloud(380, 240, 0.8, 0.8), cloud(440, 450, 1, 0.75),
      woods(560, "#a9dfb4"), hill(600, "M0 60C120 0 250 0 380 40S620 70 720 20", "#a5e08a", "#7ccb68"),
      house([226, 690, 1.15], "#fff0d0", red), tree([50, 696, 1.1], deep), tree([650, 696, 1.2], deep), fence(708, 344, 720, white, 0.9),
      fence(708, 0, 100, white, 0.9), hill(694, "M0 20C180 0 520 0 720 20", "#8bd969", "#57b554"), kennel([622, 778, 0.95], plank, red),
      flower([84, 772, 0.8], "#ffffff"), flower([110, 784, 0.65], "#ffb84d"), bush([16, 830, 0.8], leaf),
    ],
    arena("#6cc25a", ["#c3ee92", "#a2de76"], "#93d468"),
    [
      flower([690, 890, 0.8], "#ff9ac0"), flower([60, 1120, 1], "#ffffff"), flower([102, 1136, 0.8], "#ffb84d", "#fff"),
      tuft([210, 1150, 1.1], "#7fd063"), tuft([500, 1150, 1.1], "#7fd063"), things(["bone", 566, 1190, 56]),
      flower([640, 1130, 1], "#c79bff"), flower([676, 1146, 0.8], "#ffffff"), bush([684, 1320, 1.5], leaf),
      flower([566, 1290, 1.1], "#ff9ac0"), bush([10, 1440, 1.6], leaf), bush([420, 1560, 1.6], leaf),
    ],
  ),
  landscape(
    [
      sky("#48b8ee", "#e6fbf4"), sun(130, 420, "#fff6b8", 54), cloud(500, 300, 1.1), cloud(250, 260, 0.9, 0.8), city,
      woods(600, "#8fd8a4"), hill(640, "M0 40C160 0 520 0 720 36", "#8fdc8a", "#62bd6e"), tree([96, 712, 1.15], green),
      tree([640, 706, 1.2], green), fountain([372, 716, 1.05]), lamp([232, 720, 1]), lamp([520, 720, 1]),
      hill(704, "M0 14C180 0 520 0 720 16", "#82d67c", "#46a45e"), path("M300 712H444Q470 760 520 800H214Q276 760 300 712z", "#f0dcaa"),
      hurdle([640, 784, 0.85]), flower([80, 776, 0.8], "#ffe27a", "#fff"), bush([14, 820, 0.8], green),
    ],
    arena("#cfab6c", ["#f7e6b6", "#ecd090"], "#e0c07c"),
    [
      flower([60, 1120, 0.9], "#ffffff"), flower([96, 1138, 0.9], "#ff9ac0"), tuft([220, 1150, 1.1], "#6cc66c"), tuft([470, 1154, 1.1], "#6cc66c"),
      things(["soccer-ball", 586, 1200, 62]), flower([660, 1140, 1], "#ffe27a", "#fff"), bush([690, 1320, 1.5], green), bush([10, 1440, 1.6], green),
      bush([420, 1560, 1.6], green),
    ],
  ),
  landscape(
    [
      sky("#f5a05c", "#fff0c8"), sun(560, 450, "#fff3b8", 70), cloud(90, 260, 1.1, 0.7, "#ffd9a8"), cloud(420, 230, 0.9, 0.6, "#ffd9a8"),
      woods(560, "#eeb277"), hill(610, "M0 40C160 0 520 0 720 36", "#e8b565", "#cf9448"), house([140, 700, 1.1], "#ffe9c8", blue),
      house([594, 700, 1.12], "#ffe2d0", red), house([372, 690, 0.95], "#f4f0e0", green), tree([268, 706, 0.9], amber),
      tree([478, 706, 0.85], crimson), tree([10, 712, 1], straw), tree([716, 716, 1], amber), bunting,
      hill(700, "M0 14C180 0 520 0 720 16", "#dfae5c", "#b97b3c"), things(["jack-o-lantern", 640, 780, 70], ["jack-o-lantern", 694, 796, 50]), bush([16, 820, 0.75], amber),
    ],
    arena("#b9803f", ["#f7dca4", "#e9c07c"], "#dcae68"),
    [
      leaves([200, 1160, 80, "#dc5f45"], [70, 1120, 10, "#ffc46b"], [480, 1160, 120, "#f2bd3f"], [640, 1130, 40, "#dc5f45"], [560, 1200, -30, "#ffd27a"], [690, 1190, 70, "#e8743a"], [320, 1170, 20, "#f2bd3f"]),
      bush([690, 1320, 1.5], crimson), bush([10, 1440, 1.6], amber), bush([420, 1560, 1.6], straw), things(["chestnut", 560, 1290, 56]),
    ],
  ),
  landscape(
    [
      sky("#2b5a74", "#b6d9cf"), sun(520, 330, "#f2ffe6", 66), woods(520, "#7db0a8"), trunk(130, 20, "#6a9c98"),
      trunk(300, 16, "#6a9c98"), trunk(450, 18, "#6a9c98"), trunk(610, 22, "#6a9c98"), canopy("#3f7d7c", 190), mist(600, 0.35, "#d8f0e6"),
      trunk(30, 36, "#38686c"), trunk(690, 40, "#38686c"), canopy("#2a5f63", 130), pine([190, 716, 1.3], fir),
      pine([370, 704, 1.05], fir), pine([560, 716, 1.35], fir), mist(668, 0.4, "#d8f0e6"),
      hill(700, "M0 14C180 0 520 0 720 16", "#5c9c7c", "#285a4c"), rock([30, 820, 0.8], stone), glowcap("#7fe0d0")([640, 778, 1]), glowcap("#c79bff")([690, 800, 0.7]),
      glowcap("#ff9ac0")([80, 776, 0.6]),
    ],
    arena("#3c7560", ["#8fc0a0", "#74a98a"], "#67997c"),
    [
      tuft([210, 1150, 1.2], "#4c8c6c"), tuft([480, 1150, 1.2], "#4c8c6c"), glowcap("#ff9ac0")([66, 1140, 0.8]), glowcap("#7fe0d0")([600, 1210, 1.1]),
      glowcap("#ffe27a")([656, 1180, 0.7]), rock([690, 1310, 1.4], stone), bush([10, 1440, 1.6], fir), bush([420, 1560, 1.6], fir), mist(1250, 0.1, "#e6fff4"),
    ],
  ),
  landscape(
    [
      sky("#5aaef0", "#f2fbff"), sun(300, 330, "#fff8cf", 54), cloud(450, 300, 1.1), cloud(170, 240, 0.8, 0.7),
      mountain([170, 640, 1], ["#8db6d6", "#a9cbe6", "#ffffff"]), mountain([370, 640, 0.8], ["#9cc2de", "#b7d5ec", "#ffffff"]),
      rect(0, 620, 720, 140, 0, gradient("#3f9fd8", "#7fd0ee")),
      path("M60 652h70M210 670h90M420 650h60M330 692h80M120 704h60", "none", stroke("#c9efff", 5)), berg([300, 668, 0.6]),
      berg([456, 690, 0.75]), things(["sailboat", 372, 700, 84]), lighthouse([606, 712, 1.15]),
      hill(700, "M0 20C120 0 200 30 330 26S560 -10 720 6", "#ffffff", "#cfeaf7"), pine([36, 780, 1.05], frosted), igloo([640, 784, 0.8]),
    ],
    arena("#b5dcf0", ["#d9f3fd", "#a9def5"], "#c3ebfa") + path("M150 840l90 -30M180 860l50 -16M470 1050l110 -40M520 1060l60 -22M300 780l40 -12", "none", stroke("#ffffff", 7)),
    [
      rock([20, 1090, 0.6], ice), pine([676, 1230, 1.1], frosted), rock([600, 1180, 0.7], ice), things(["snowman-without-snow", 110, 1200, 100]),
      rock([20, 1420, 1.6], ice), pine([430, 1600, 1.4], frosted),
    ],
  ),
  landscape(
    [
      sky("#41204e", "#ff9a5c"), sun(360, 400, "#ffd36b", 90), smoke, mountain([60, 660, 1.1], ["#52294a", "#6b3654", "#8a4a60"]),
      mountain([660, 660, 1.1], ["#52294a", "#6b3654", "#8a4a60"]), volcano, hill(660, "M0 30C160 0 520 0 720 30", "#6b3a4a", "#4a2740"),
      hill(704, "M0 14C180 0 520 0 720 16", "#7d4850", "#38203a"), pool([640, 776, 0.8], "#4c2a3c", "#f0562e", "#ffb347", "#ffe69a"), rock([30, 810, 1], ash),
    ],
    arena("#4c2a3c", ["#b07a68", "#94604f"], "#84544a"),
    [
      crack("M0 1130L70 1150L110 1134L170 1160"), crack("M470 1150L530 1170L580 1158L640 1190L720 1180"),
      pool([620, 1270, 1.1], "#2c1830", "#f0562e", "#ffb347", "#ffe69a"), rock([520, 1240, 0.7], ash), rock([700, 1340, 1.3], ash),
      things(["bone", 250, 1190, 54]), rock([20, 1420, 1.7], ash), rock([430, 1560, 1.8], ash),
    ],
  ),
  landscape(
    [
      sky("#3fa8e8", "#ffe9b8"), sun(150, 340, "#fff3b0", 64), cloud(470, 260, 0.9, 0.7, "#ffe0b0"), pyramid(520, 640, 130), pyramid(360, 640, 80),
      dune(590, "#f2cf86", "#e0b468"), dune(640, "#eec074", "#d9a45a", 40), pool([330, 700, 1.5], "#8fc07a", "#4fb8d8", "#8fe0f0"),
      things(["palm-tree", 90, 712, 170], ["palm-tree", 196, 700, 120], ["camel", 600, 716, 110], ["palm-tree", 700, 720, 150]),
      hill(704, "M0 14C180 0 520 0 720 16", "#f7d58e", "#d59a52"), things(["cactus", 656, 790, 90], ["amphora", 60, 790, 60]),
    ],
    arena("#d09a50", ["#ffe9b4", "#f5cf88"], "#e8bc72"),
    [
      rock([80, 1140, 0.7], straw), things(["cactus", 640, 1190, 100], ["bone", 540, 1200, 54]), rock([690, 1340, 1.3], straw), things(["cactus", 20, 1440, 170]), rock([430, 1560, 1.7], straw),
    ],
  ),
  landscape(
    [
      sky("#ff9ad0", "#fff0e0"), sun(560, 320, "#fff6d8", 58), cloud(60, 280, 1.2, 1, "#ffd0ea"), cloud(380, 220, 0.9, 1, "#ffd0ea"), cloud(460, 430, 0.8, 0.9, "#ffd0ea"),
      mountain([180, 660, 1.1], ["#c98ad8", "#e0a8ea", "#ffffff"]), mountain([560, 660, 1.2], ["#8fc8e8", "#a9def5", "#ffffff"]), hill(620, "M0 40C160 0 520 0 720 36", "#ffd0ea", "#f7a8d4"),
      house([372, 704, 1.25], "#e3a86c", ["#c9527a", "#ff8fb8", "#ffffff"], "#7a4526"), lolly("#fb5a8f")([90, 716, 1.3]), lolly("#57c2e8")([190, 712, 0.95]), lolly("#ffbd2b")([560, 712, 1.05]), cane([650, 718, 1.3]),
      hill(704, "M0 14C180 0 520 0 720 16", "#ffc0e0", "#e888c0"), things(["cupcake", 660, 786, 84], ["doughnut", 60, 790, 70]),
    ],
    arena("#f59ccb", ["#fff6ee", "#ffe0ee"], "#ffcbe2"),
    [
      things(["candy", 90, 1160, 64], ["lollipop", 640, 1190, 90], ["cookie", 540, 1200, 58], ["shortcake", 690, 1350, 130], ["cupcake", 24, 1430, 170], ["soft-ice-cream", 430, 1560, 170]),
    ],
  ),
  landscape(
    [
      sky("#1f6fb8", "#7fe0e8"), path("M120 -60L40 700H200L260 -60zM420 -60L380 700H560L520 -60z", "#ffffff", 'opacity=".14"'), bubbles([110, 300, 14], [140, 250, 9], [590, 360, 16], [560, 300, 8], [610, 260, 11], [360, 420, 8]),
      mountain([120, 670, 1.1], ["#2f7fb0", "#3f93c0", "#5fb4d8"]), mountain([600, 670, 1.2], ["#2f7fb0", "#3f93c0", "#5fb4d8"]), hill(630, "M0 40C160 0 520 0 720 36", "#5fc0cc", "#3f9fb4"),
      things(["classical-building", 372, 700, 190]), drawEmoji("tropical-fish", 150, 400, 74, 0), drawEmoji("fish", 490, 360, 60, 0), reef("#fb7a8f")([80, 714, 1.4]), reef("#ffbd5a")([190, 710, 1]), reef("#c98af0")([560, 712, 1.1]), reef("#fb7a8f")([670, 716, 1.4]),
      hill(704, "M0 14C180 0 520 0 720 16", "#f7e0b0", "#c9a878"), things(["spiral-shell", 650, 790, 74], ["amphora", 66, 794, 64]),
    ],
    arena("#b99a6c", ["#fff3d0", "#f2dca8"], "#e8cd94"),
    [
      reef("#ffbd5a")([60, 1170, 0.9]), things(["crab", 600, 1200, 74], ["spiral-shell", 500, 1190, 50]), reef("#c98af0")([690, 1340, 1.5]), reef("#fb7a8f")([20, 1440, 1.8]), reef("#57c9a8")([430, 1570, 1.7]), bubbles([130, 1240, 12], [160, 1200, 7], [600, 1360, 14]),
    ],
  ),
  landscape(
    [
      sky("#4a8df0", "#e8e0ff"), sun(360, 320, "#fff8d8", 66), cloud(30, 240, 1.3), cloud(500, 220, 1.1), island([150, 460, 0.8], "#8fdc8a"), things(["castle", 150, 462, 120]), island([590, 420, 0.62], "#a5e08a"), tree([590, 424, 0.5], leaf),
      path("M110 560Q360 250 640 560", "none", 'stroke="#ff8f9c" stroke-width="12" opacity=".6"') + path("M126 560Q360 272 624 560", "none", 'stroke="#ffe27a" stroke-width="12" opacity=".6"') + path("M142 560Q360 294 608 560", "none", 'stroke="#7fd4ff" stroke-width="12" opacity=".6"'),
      ...[[-40, 580, 2], [180, 600, 1.8], [400, 590, 2], [560, 600, 2.1]].map(([x, y, size]) => cloud(x!, y!, size!, 0.95)),
      hill(704, "M0 14C180 0 520 0 720 16", "#a5e89a", "#6cc08a"), column([60, 770, 0.8]), column([660, 772, 0.9]),
    ],
    arena("#7fb89a", ["#f4fff0", "#c9f0c0"], "#b0e4ac"),
    [
      ...[[-80, 1170, 1.6], [560, 1190, 1.7], [-60, 1380, 2.2], [330, 1430, 2.4], [560, 1340, 2]].map(([x, y, size]) => cloud(x!, y!, size!, 0.95)), flower([250, 1170, 1], "#c79bff"), flower([470, 1170, 0.9], "#ff9ac0"),
    ],
  ),
  landscape(
    [
      sky("#1a1440", "#a04f9e"), path("M590 190A64 64 0 1 1 500 270A52 52 0 0 0 590 190z", "#ffe9f0"), ...[[90, 160], [200, 260], [330, 140], [440, 330], [650, 400], [60, 380], [270, 380]].map(([x, y], i) => circle(x!, y!, 2 + (i % 3), "#ffffff", 'opacity=".8"')),
      tall(0, 330, 84, "#3a2f6e", "#ffd98a"), tall(94, 430, 76, "#43367c", "#8ff0ff"), tall(180, 270, 90, "#3a2f6e", "#ff9ae0"), tall(280, 380, 80, "#43367c", "#ffd98a"), tall(370, 300, 88, "#3a2f6e", "#8ff0ff"), tall(470, 450, 78, "#43367c", "#ffd98a"), tall(558, 290, 80, "#3a2f6e", "#ff9ae0"), tall(640, 390, 84, "#43367c", "#8ff0ff"),
      neon(222, 470, "steaming-bowl", "#ff7fd0"), neon(420, 450, "bone", "#5ff0e8"), neon(598, 470, "star", "#ffd24d"), lamp([120, 714, 1]), lamp([620, 714, 1]),
      hill(704, "M0 14C180 0 520 0 720 16", "#6a549c", "#382a66"), things(["vertical-traffic-light", 680, 790, 86], ["oil-drum", 46, 790, 66]),
    ],
    arena("#3f3270", ["#9a86cc", "#7a66ae"], "#6c58a0"),
    [path("M0 1190H720M0 1330H720", "none", 'stroke="#ffd98a" stroke-width="12" stroke-dasharray="70 46" opacity=".7"'), things(["oil-drum", 660, 1180, 74], ["bone", 90, 1170, 54]), lamp([30, 1440, 1.6]), lamp([690, 1420, 1.6])],
  ),
  landscape(
    [
      sky("#150f33", "#7a3fb0"), rift(360, 330, 130), ...[[80, 170], [180, 420], [250, 120], [520, 150], [640, 300], [600, 470], [110, 300]].map(([x, y], i) => circle(x!, y!, 2 + (i % 3), "#ffd8ff", 'opacity=".9"')),
      island([110, 520, 0.5], "#8f7fd8"), island([610, 500, 0.62], "#8f7fd8"), column([610, 504, 0.6]), mountain([150, 670, 1.2], ["#2c1f5c", "#3d2d78", "#6f5cc0"]), mountain([570, 670, 1.3], ["#2c1f5c", "#3d2d78", "#6f5cc0"]),
      hill(650, "M0 30C160 0 520 0 720 30", "#4f3d94", "#33266a"), column([100, 716, 1.2]), column([230, 708, 0.95]), column([500, 708, 0.95]), column([630, 716, 1.2]),
      hill(704, "M0 14C180 0 520 0 720 16", "#6450ac", "#2a1f58"), glowcap("#ff7fe0")([660, 780, 0.9]), glowcap("#8ff0ff")([60, 784, 0.8]),
    ],
    arena("#33266a", ["#a08ae0", "#7f68c4"], "#705ab4"),
    [
      glowcap("#8ff0ff")([630, 1200, 1.1]), glowcap("#ff7fe0")([80, 1160, 0.8]), rock([690, 1340, 1.4], ["#3a2d78", "#54449c", "#8f7fd8"]), rock([20, 1430, 1.7], ["#3a2d78", "#54449c", "#8f7fd8"]), rock([430, 1560, 1.8], ["#3a2d78", "#54449c", "#8f7fd8"]),
    ],
  ),
];

/** Rows of onlookers behind a wall. */
const crowd = [0, 1, 2]
  .map((row) => Array.from({ length: 16 }, (_, i) => {
    const [x, y] = [i * 50 - 10 + (row % 2) * 25, 560 + row * 44];
    const coat = ["#f0a04b", "#8b95a8", "#f3d9a8", "#ffffff", "#6b4a38", "#c98a55"][(i * 5 + row * 3) % 6]!;
    return circle(x - 12, y - 14, 8, coat) + circle(x + 12, y - 14, 8, coat) + circle(x, y, 19, coat) + path(`M${x - 7} ${y}v1M${x + 7} ${y}v1`, "none", stroke("#2c2452", 5)) + rect(x - 17, y + 15, 34, 30, 10, ["#e8625a", "#4d93d6", "#5aa879", "#ffc93c"][(i + row) % 4]!);
  }).join(""))
  .join("");
const banner = (x: number, colour: string) => path(`M${x - 30} 640V760L${x} 738L${x + 30} 760V640z`, colour) + drawEmoji("paw-prints", x - 20, 660, 40, 0, 'opacity=".6"');
const spire = ([x, y, size]: [number, number, number], lit: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${rect(-46, -330, 92, 332, 6, "#5b3f78") + rect(12, -330, 34, 332, 6, "#452f62") + path("M-62 -324L0 -440L62 -324z", "#a8344a", stroke("#a8344a", 10)) + [0, 1, 2, 3].map((floor) => path(`M-12 ${-40 - floor * 78}v-24a12 12 0 0 1 24 0v24z`, lit)).join("") + rect(-54, -84, 108, 10, 4, "#7a5a9c") + rect(-54, -162, 108, 10, 4, "#7a5a9c") + rect(-54, -240, 108, 10, 4, "#7a5a9c")}</g>`;
const cliff = (x: number, wide: number, top: number) => path(`M${x} ${top + 20}Q${x + wide * 0.1} ${top} ${x + wide * 0.3} ${top + 6}T${x + wide * 0.8} ${top + 4}L${x + wide} ${top + 40}L${x + wide * 1.06} 730H${x - wide * 0.06}z`, gradient("#e89a5c", "#a85a3c")) + path(`M${x + wide * 0.02} ${top + 90}H${x + wide}M${x} ${top + 160}H${x + wide * 1.02}`, "none", stroke("#c9774a", 12));
const hedge = (y: number, colour: string, lit: string) => rect(-10, y, 740, 90, 16, colour) + Array.from({ length: 13 }, (_, i) => circle(i * 60, y + 6, 34, colour) + ellipse(i * 60 - 8, y - 12, 14, 8, lit, 'opacity=".6"')).join("");

const battlefields: Record<string, Picture> = {
  "battle/bg/common_bg_zjmcj1": landscape(
    [
      sky("#5a9cf0", "#f0f4ff"), sun(140, 300, "#fff6c8", 58), cloud(420, 240, 1.1), cloud(80, 420, 0.8, 0.8), mountain([140, 660, 1.1], ["#8fa8d8", "#a9c0ea", "#ffffff"]), mountain([620, 660, 1.2], ["#8fa8d8", "#a9c0ea", "#ffffff"]),
      woods(610, "#8fcfa0"), castle([364, 712, 0.9]), hill(700, "M0 14C180 0 520 0 720 16", "#a0d870", "#5fa84c"), things(["bullseye", 80, 780, 90], ["bullseye", 650, 780, 90]),
    ],
    arena("#b58a52", ["#f3dca6", "#e0c07c"], "#d4b06c"),
    [tuft([90, 1150, 1.1], "#7fc860"), tuft([620, 1160, 1.2], "#7fc860"), bush([690, 1320, 1.5], leaf), bush([10, 1440, 1.6], leaf), bush([430, 1560, 1.6], leaf)],
  ),
  "battle/bg/jingjichang_bg_zdcj": landscape(
    [
      sky("#4fa0f0", "#fff0d0"), cloud(60, 200, 1), cloud(480, 160, 1.2), rect(-10, 500, 740, 240, 0, "#c9a070"), crowd, rect(-10, 660, 740, 60, 0, gradient("#e3b884", "#b5844f")), rect(-10, 652, 740, 14, 4, "#f7dcae"),
      banner(90, "#e8625a"), banner(270, "#4d93d6"), banner(450, "#e8625a"), banner(630, "#4d93d6"), hill(712, "M0 14C180 0 520 0 720 16", "#f0d098", "#c99a5c"),
    ],
    arena("#b5844f", ["#ffecc0", "#f0d090"], "#e3be7c"),
    [rock([70, 1160, 0.7], straw), rock([660, 1190, 0.9], straw), rock([690, 1390, 1.5], plank), rock([20, 1440, 1.7], plank), rock([430, 1570, 1.8], plank)],
  ),
  "battle/bg/zhandou_bg_zdcj": landscape(
    [
      sky("#2a1a4a", "#f0705c"), sun(360, 470, "#ffd0a0", 80), cloud(60, 260, 1, 0.3, "#a8446c"), cloud(460, 220, 1.2, 0.3, "#a8446c"), spire([130, 700, 0.8], "#ffd98a"), spire([590, 700, 0.85], "#ffd98a"), spire([360, 712, 1.05], "#ffe9a8"),
      hill(700, "M0 14C180 0 520 0 720 16", "#6a4a80", "#34224c"), lamp([70, 780, 0.9]), lamp([650, 780, 0.9]),
    ],
    arena("#3a2650", ["#b08ab4", "#8a6696"], "#7c5a88"),
    [rock([660, 1180, 0.9], ash), rock([70, 1150, 0.7], ash), rock([690, 1350, 1.5], ash), rock([20, 1430, 1.7], ash), rock([430, 1570, 1.8], ash)],
  ),
  "battle/bg/jiayuan_bg_zdcj": landscape(
    [
      sky("#56b4f0", "#f0ffe0"), sun(580, 280, "#fff3b0"), cloud(120, 260, 1), woods(600, "#9fdc9a"), hill(640, "M0 40C160 0 520 0 720 36", "#a5e08a", "#7ccb68"), house([190, 704, 1.3], "#fff0d0", blue), tree([420, 704, 1.1], green), kennel([600, 708, 1.2], plank, green),
      fence(724, 0, 720, white, 0.8), hill(706, "M0 14C180 0 520 0 720 16", "#9be07c", "#56b060"), things(["sunflower", 660, 790, 80], ["tulip", 60, 790, 70]),
    ],
    arena("#8fc96a", ["#d9f5a8", "#b5e487"], "#a3d877"),
    [things(["canned-food", 90, 1170, 60], ["bone", 620, 1190, 56], ["sunflower", 690, 1340, 130], ["tulip", 24, 1430, 130]), bush([430, 1560, 1.6], leaf)],
  ),
  "battle/bg/canyon": landscape(
    [sky("#58a8e0", "#ffe8c0"), sun(370, 330, "#fff3c0", 60), cloud(260, 220, 0.9, 0.8), cliff(-60, 250, 330), cliff(530, 260, 300), cliff(150, 110, 480), cliff(450, 100, 500), hill(700, "M0 14C180 0 520 0 720 16", "#eab078", "#a8623c"), rock([660, 780, 0.9], plank), things(["cactus", 60, 790, 80])],
    arena("#a8623c", ["#ffdcae", "#efba84"], "#e0a46c"),
    [rock([80, 1160, 0.8], plank), rock([650, 1200, 0.9], plank), rock([690, 1360, 1.6], plank), things(["cactus", 24, 1440, 160]), rock([430, 1570, 1.8], plank)],
  ),
  "battle/bg/race": landscape(
    [
      sky("#7a5ae0", "#ffd0e4"), cloud(90, 230, 1.1, 0.7), cloud(480, 170, 1, 0.7), rect(-10, 500, 740, 240, 0, "#9a6fc0"), crowd, rect(-10, 660, 740, 60, 0, gradient("#f7a3d0", "#c95a9c")), rect(-10, 652, 740, 14, 4, "#ffe0f0"),
      banner(90, "#ffb02e"), banner(270, "#3fb8c9"), banner(450, "#ffb02e"), banner(630, "#3fb8c9"), hill(712, "M0 14C180 0 520 0 720 16", "#ffb48a", "#c9603c"), things(["chequered-flag", 70, 790, 96], ["chequered-flag", 650, 790, 96]),
    ],
    arena("#a84a2c", ["#ffb88a", "#ee8a5a"], "#e07c4c"),
    [tuft([90, 1150, 1.1], "#7fc860"), tuft([620, 1160, 1.2], "#7fc860"), bush([690, 1340, 1.5], leaf), bush([10, 1440, 1.6], leaf), bush([430, 1560, 1.6], leaf)],
  ),
  "battle/bg/fortress": landscape(
    [
      sky("#3a4a90", "#d0b8e8"), circle(540, 250, 50, "#fff6e0"), cloud(80, 280, 1.1, 0.4, "#8f8fd0"), castle([364, 712, 1.5]), hill(700, "M0 14C180 0 520 0 720 16", "#8a8fc8", "#454a86"), rock([650, 780, 0.8], stone), rock([60, 790, 0.7], stone),
    ],
    arena("#454a86", ["#cdd0f0", "#a6abdc"], "#979ccf"),
    [rock([650, 1190, 0.9], stone), rock([80, 1160, 0.7], stone), rock([690, 1360, 1.5], stone), rock([20, 1430, 1.7], stone), rock([430, 1570, 1.8], stone)],
  ),
  "MineClearance/new_ui/yewaiboss_bg_zdcj3": landscape(
    [
      sky("#1f2f50", "#5f8f90"), circle(96, 510, 46, "#e0fff4"), mist(480, 0.3, "#b0e0d8"), hedge(560, "#2f6a5c", "#5fa890"), hedge(620, "#245448", "#4f9480"), column([180, 716, 1]), column([540, 716, 1]), hill(706, "M0 14C180 0 520 0 720 16", "#5f8f84", "#244a48"), glowcap("#7fe0d0")([650, 780, 0.8]), glowcap("#c79bff")([64, 784, 0.7]),
    ],
    arena("#244a48", ["#a8ccc0", "#84aea4"], "#75a096"),
    [glowcap("#c79bff")([640, 1190, 1]), glowcap("#7fe0d0")([80, 1160, 0.8]), bush([690, 1340, 1.5], fir), bush([10, 1440, 1.6], fir), bush([430, 1560, 1.6], fir)],
  ),
};

const lanterns = (y: number, sag: number, from: number): string =>
  path(`M-10 ${y}Q360 ${y + 2 * sag} 730 ${y}`, "none", stroke("#5a3a6a", 4)) +
  things(...[0, 1, 2, 3, 4].map((i): [string, number, number, number] => {
    const part = (from + i * 0.2) % 1;
    return ["red-paper-lantern", 720 * part, y + 4 * sag * part * (1 - part) + 62, 74 - (i % 2) * 14];
  }));
const mooncakes: [string, number, number, number][] = [["moon-cake", 70, 1170, 80], ["moon-cake", 640, 1190, 90], ["teapot", 560, 1150, 64]];
const fullMoon = landscape(
  [
    sky("#1b2060", "#b07ac8"), circle(360, 440, 250, "#fff3c0", 'opacity=".12"'), circle(360, 440, 190, "#fff3c0", 'opacity=".2"'),
    circle(360, 440, 140, "#fff0b8"), circle(310, 400, 26, "#f2dc96"), circle(404, 470, 36, "#f2dc96"), circle(380, 370, 16, "#f2dc96"),
    cloud(150, 500, 1, 0.45, "#b8a0e0"), cloud(560, 380, 0.9, 0.4, "#b8a0e0"), lanterns(210, 40, 0.1), lanterns(300, 56, 0.02),
    mountain([120, 680, 1], ["#4a4a90", "#5f5fae", "#a9a0e0"]), mountain([620, 680, 1.1], ["#4a4a90", "#5f5fae", "#a9a0e0"]),
    woods(640, "#5a4a92"), house([150, 716, 1.1], "#ffe2b0", red), tree([600, 712, 1.2], amber), lamp([360, 730, 0.8]),
    hill(704, "M0 14C180 0 520 0 720 16", "#8a7ad0", "#4a4088"),
  ],
  arena("#4a4088", ["#cdbcf5", "#a594dc"], "#9a88d4"),
  [things(...mooncakes), bush([690, 1340, 1.5], amber), bush([10, 1440, 1.6], amber), bush([430, 1560, 1.6], amber)],
);

/** What drifts through the air of each landscape. */
const air: Picture[] = [
  petal("#ffb8d4", "#ff8fb8"), petal("#d6f5a8", "#a5d96c"), petal("#f0803c", "#b9502a"), spark("#b9ffe9"), picture(28, 28, flake), spark("#ffa640"),
  petal("#fff0c0", "#e8c27c"), petal("#ffffff", "#ff9ad0"), picture(28, 28, bubbles([14, 14, 10])), petal("#ffffff", "#c9d8ff"), spark("#ff9ae0"), spark("#c79bff"),
];

/** Makes each shape transparent instead of whole layers, which are drawn wrongly if a part lies outside of the card. */
const flat = (body: string) => body.replace(/ opacity="([^"]+)"/g, ' fill-opacity="$1" stroke-opacity="$1"');
/** The middle of a landscape on a card. */
const card = ({ body }: Picture, i: number): Picture =>
  picture(
    440,
    250,
    `<clipPath id="chapter-${i}">${rect(8, 8, 424, 230, 28, "#000")}</clipPath>${rect(2, 2, 436, 246, 34, ink)}${rect(5, 5, 430, 238, 31, "#ffd24d")}<g clip-path="url(#chapter-${i})"><g transform="translate(8 -168) scale(.59)">${flat(body)}</g></g>`,
  );

/** Light by which later chapters show a place: morning, evening, night. */
const LIGHTS = { m: "morning", e: "evening", n: "night" } as const;
const returns = ["nnennnnenmne", "meemnmeemnem", "nmeemnemnemn", "enemnemmemne", "memnnemeneen", "nmemenen"].flatMap((round, turn) =>
  [...round].map((light, place) => lit(chapters[place]!, LIGHTS[light as keyof typeof LIGHTS], turn % 2 === 0)),
);
const places = [...chapters, ...returns];

export default {
  "shuzhi/background/": Object.fromEntries(
    places.flatMap((picture, i) => [[`chapter_${i + 1}`, picture], [`chapter_${i + 1}_air`, air[i % air.length]!]]),
  ),
  "shuzhi/background/full_moon": fullMoon,
  "shuzhi/background/full_moon_air": petal("#ffd88a", "#f0a040"),
  "shuzhi/chapter/": Object.fromEntries(places.map((picture, i) => [i + 1, card(picture, i)])),
  ...battlefields,
} satisfies Pictures;
