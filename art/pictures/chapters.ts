// Where the idle fights happen: the ground begins at two fifths of the height and leaves its middle free.
import { circle, down, line, path, picture, rect, type Pictures } from "../kit";
import {
  arena,
  bush,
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
    path("M-48 -112Q0 -84 48 -112z", stone[0], line(stone[0], 8)) +
    ellipse(0, -113, 46, 8, "#7fd0f5") +
    path(
      "M0 -118V-160M0 -158Q-44 -176 -52 -118M0 -158Q44 -176 52 -118M-40 -106Q-66 -92 -68 -46M40 -106Q66 -92 68 -46",
      "none",
      `${line("#d8f4ff", 7)} opacity=".9"`,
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
  path("M-10 330Q180 430 360 392T730 300", "none", line("#8a5a3c", 4)) +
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
    .map(([x, y, turn], i) => turned([x!, y!, turn!], path("M-18 0H18L0 34z", flags[i % 3]!, line(flags[i % 3]!, 4))))
    .join("");
const leaves = (...places: [x: number, y: number, turn: number, colour: string][]) =>
  places
    .map(([x, y, turn, colour]) =>
      turned([x, y, turn], path("M0 -16Q16 -6 0 16Q-16 -6 0 -16z", colour) + path("M0 -8V20", "none", line("#00000030", 2.5))),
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
    path("M-28 -238Q0 -276 28 -238z", "#b93c44", line("#b93c44", 6)) +
    path("M18 -230L220 -262V-190L18 -216z", "#fff3b0", 'opacity=".35"'),
);
const igloo = stand(
  path("M-90 0A90 84 0 0 1 90 0z", "#e9f7fd") +
    path("M-90 0A90 84 0 0 1 -20 -82A120 100 0 0 0 -50 0z", "#fff") +
    path("M-78 -40H78M-50 -68H50M-60 -40V0M0 -84V-40M-26 -68V-40M30 -68V-40M62 -40V0", "none", line("#bcdff0", 4)) +
    path("M-32 2V-26A32 32 0 0 1 32 -26V2z", "#d3ecf7") +
    path("M-21 2V-22A21 21 0 0 1 21 -22V2z", "#3d6a92"),
);
const berg = stand(
  path("M-80 0L-52 -70L-14 -56L16 -104L64 -40L90 0z", ice[1], line(ice[1], 8)) +
    path("M16 -104L64 -40L90 0H30z", ice[0], line(ice[0], 6)) +
    path("M-70 -10L-50 -62L-30 -54z", "#fff", line("#fff", 6)),
);

const volcano =
  path("M40 690L250 372Q300 350 322 372Q360 392 398 370Q424 352 470 374L690 690z", down("#8a4350", "#4a2740")) +
  path("M250 372Q300 350 322 372Q360 392 398 370Q424 352 470 374L448 398Q360 420 272 398z", "#ffb347") +
  path(
    "M290 392Q282 470 236 520T204 690H262Q262 590 300 540T330 400zM392 400Q390 470 430 530T470 690H520Q510 590 474 530T430 396z",
    down("#ffc95c", "#f0562e"),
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
  path(d, "none", line("#7f2f2a", 16)) + path(d, "none", line("#ff8a35", 8)) + path(d, "none", line("#ffd36b", 3));

const spark = (colour: string) => picture(28, 28, circle(14, 14, 13, colour, 'opacity=".25"') + circle(14, 14, 8, colour, 'opacity=".5"') + circle(14, 14, 4, "#fff"));
const petal = (colour: string, vein: string) => picture(28, 28, path("M4 24Q2 6 24 4Q24 24 4 24z", colour) + path("M6 22L18 10", "none", line(vein, 2)));
const flake = path("M14 3V25M4.5 8.5L23.5 19.5M23.5 8.5L4.5 19.5", "none", line("#ffffff", 3.5));

export default {
  "shuzhi/background/": {
    // What drifts through the air of each.
    chapter_1_air: petal("#ffb8d4", "#ff8fb8"),
    chapter_2_air: petal("#d6f5a8", "#a5d96c"),
    chapter_3_air: petal("#f0803c", "#b9502a"),
    chapter_4_air: spark("#b9ffe9"),
    chapter_5_air: picture(28, 28, flake),
    chapter_6_air: spark("#ffa640"),

    chapter_1: landscape(
      sky("#4fb0f5", "#e4f9ff"), sun(590, 280, "#fff0a0"), cloud(150, 330, 1.1), cloud(380, 220, 0.8, 0.8), cloud(440, 450, 1, 0.75),
      woods(560, "#a9dfb4"), hill(600, "M0 60C120 0 250 0 380 40S620 70 720 20", "#a5e08a", "#7ccb68"),
      house([226, 690, 1.15], "#fff0d0", red), tree([50, 696, 1.1], deep), tree([650, 696, 1.2], deep), fence(708, 344, 720, white, 0.9),
      fence(708, 0, 100, white, 0.9), hill(694, "M0 20C180 0 520 0 720 20", "#8bd969", "#57b554"),
      arena("#6cc25a", ["#c3ee92", "#a2de76"], "#93d468"), kennel([604, 806, 0.95], plank, red), bush([30, 880, 0.8], leaf),
      flower([120, 800, 0.8], "#ffffff"), flower([146, 812, 0.65], "#ffb84d"), tuft([440, 776, 0.8], "#6cc25a"),
      flower([690, 890, 0.8], "#ff9ac0"), flower([70, 1120, 1], "#ffffff"), flower([112, 1136, 0.8], "#ffb84d", "#fff"),
      tuft([210, 1130, 1.1], "#7fd063"), tuft([500, 1140, 1.1], "#7fd063"), things(["bone", 566, 1190, 56]),
      flower([640, 1160, 1], "#c79bff"), flower([676, 1176, 0.8], "#ffffff"), bush([684, 1320, 1.5], leaf),
      flower([566, 1290, 1.1], "#ff9ac0"), bush([10, 1440, 1.6], leaf), bush([420, 1560, 1.6], leaf),
    ),
    chapter_2: landscape(
      sky("#48b8ee", "#e6fbf4"), sun(130, 420, "#fff6b8", 54), cloud(500, 300, 1.1), cloud(250, 260, 0.9, 0.8), city,
      woods(600, "#8fd8a4"), hill(640, "M0 40C160 0 520 0 720 36", "#8fdc8a", "#62bd6e"), tree([96, 712, 1.15], green),
      tree([640, 706, 1.2], green), fountain([372, 716, 1.05]), lamp([232, 720, 1]), lamp([520, 720, 1]),
      hill(704, "M0 14C180 0 520 0 720 16", "#82d67c", "#46a45e"), path("M300 712H444Q470 760 520 800H214Q276 760 300 712z", "#f0dcaa"),
      arena("#cfab6c", ["#f7e6b6", "#ecd090"], "#e0c07c"), bush([26, 862, 0.8], green), hurdle([606, 800, 0.9]),
      flower([110, 800, 0.8], "#ffe27a", "#fff"), flower([60, 1120, 0.9], "#ffffff"), flower([96, 1138, 0.9], "#ff9ac0"),
      tuft([220, 1130, 1.1], "#6cc66c"), tuft([470, 1144, 1.1], "#6cc66c"), things(["soccer-ball", 586, 1200, 62]),
      flower([660, 1150, 1], "#ffe27a", "#fff"), bush([690, 1320, 1.5], green), bush([10, 1440, 1.6], green),
      bush([420, 1560, 1.6], green),
    ),
    chapter_3: landscape(
      sky("#f5a05c", "#fff0c8"), sun(560, 450, "#fff3b8", 70), cloud(90, 260, 1.1, 0.7, "#ffd9a8"), cloud(420, 230, 0.9, 0.6, "#ffd9a8"),
      woods(560, "#eeb277"), hill(610, "M0 40C160 0 520 0 720 36", "#e8b565", "#cf9448"), house([140, 700, 1.1], "#ffe9c8", blue),
      house([594, 700, 1.12], "#ffe2d0", red), house([372, 690, 0.95], "#f4f0e0", green), tree([268, 706, 0.9], amber),
      tree([478, 706, 0.85], crimson), tree([10, 712, 1], straw), tree([716, 716, 1], amber), bunting,
      hill(700, "M0 14C180 0 520 0 720 16", "#dfae5c", "#b97b3c"), arena("#b9803f", ["#f7dca4", "#e9c07c"], "#dcae68"),
      things(["jack-o-lantern", 628, 812, 70], ["jack-o-lantern", 682, 826, 50]), bush([36, 866, 0.75], amber),
      leaves(
        [120, 800, 30, "#e8743a"],
        [200, 1130, 80, "#dc5f45"],
        [70, 1120, 10, "#ffc46b"],
        [480, 1150, 120, "#f2bd3f"],
        [640, 1130, 40, "#dc5f45"],
        [560, 1200, -30, "#ffd27a"],
        [690, 1190, 70, "#e8743a"],
        [320, 1150, 20, "#f2bd3f"],
        [430, 760, 70, "#dc5f45"],
      ),
      bush([690, 1320, 1.5], crimson), bush([10, 1440, 1.6], amber), bush([420, 1560, 1.6], straw), things(["chestnut", 560, 1290, 56]),
    ),
    chapter_4: landscape(
      sky("#2b5a74", "#b6d9cf"), sun(520, 330, "#f2ffe6", 66), woods(520, "#7db0a8"), trunk(130, 20, "#6a9c98"),
      trunk(300, 16, "#6a9c98"), trunk(450, 18, "#6a9c98"), trunk(610, 22, "#6a9c98"), canopy("#3f7d7c", 190), mist(600, 0.35, "#d8f0e6"),
      trunk(30, 36, "#38686c"), trunk(690, 40, "#38686c"), canopy("#2a5f63", 130), pine([190, 716, 1.3], fir),
      pine([370, 704, 1.05], fir), pine([560, 716, 1.35], fir), mist(668, 0.4, "#d8f0e6"),
      hill(700, "M0 14C180 0 520 0 720 16", "#5c9c7c", "#285a4c"), arena("#3c7560", ["#8fc0a0", "#74a98a"], "#67997c"),
      rock([42, 870, 0.85], stone), glowcap("#7fe0d0")([624, 806, 1]), glowcap("#c79bff")([672, 822, 0.7]),
      glowcap("#ff9ac0")([110, 810, 0.6]), mist(790, 0.14, "#e6fff4"), tuft([210, 1130, 1.2], "#4c8c6c"),
      tuft([480, 1140, 1.2], "#4c8c6c"), glowcap("#ff9ac0")([66, 1140, 0.8]), glowcap("#7fe0d0")([600, 1210, 1.1]),
      glowcap("#ffe27a")([656, 1180, 0.7]), rock([690, 1310, 1.4], stone), bush([10, 1440, 1.6], fir), bush([420, 1560, 1.6], fir),
      mist(1250, 0.1, "#e6fff4"),
    ),
    chapter_5: landscape(
      sky("#5aaef0", "#f2fbff"), sun(300, 330, "#fff8cf", 54), cloud(450, 300, 1.1), cloud(170, 240, 0.8, 0.7),
      mountain([170, 640, 1], ["#8db6d6", "#a9cbe6", "#ffffff"]), mountain([370, 640, 0.8], ["#9cc2de", "#b7d5ec", "#ffffff"]),
      rect(0, 620, 720, 140, 0, down("#3f9fd8", "#7fd0ee")),
      path("M60 652h70M210 670h90M420 650h60M330 692h80M120 704h60", "none", line("#c9efff", 5)), berg([300, 668, 0.6]),
      berg([456, 690, 0.75]), things(["sailboat", 372, 700, 84]), lighthouse([606, 712, 1.15]),
      hill(700, "M0 20C120 0 200 30 330 26S560 -10 720 6", "#ffffff", "#cfeaf7"), arena("#b5dcf0", ["#d9f3fd", "#a9def5"], "#c3ebfa"),
      path("M150 880l90 -30M180 900l50 -16M470 1010l110 -40M520 1020l60 -22M300 830l40 -12", "none", line("#ffffff", 7)),
      pine([40, 770, 1.05], frosted), igloo([592, 806, 0.85]), rock([40, 1000, 0.6], ice), pine([676, 1230, 1.1], frosted),
      rock([600, 1180, 0.7], ice), things(["snowman-without-snow", 140, 1180, 100]), rock([20, 1420, 1.6], ice), pine([430, 1600, 1.4], frosted),
    ),
    chapter_6: landscape(
      sky("#41204e", "#ff9a5c"), sun(360, 400, "#ffd36b", 90), smoke, mountain([60, 660, 1.1], ["#52294a", "#6b3654", "#8a4a60"]),
      mountain([660, 660, 1.1], ["#52294a", "#6b3654", "#8a4a60"]), volcano, hill(660, "M0 30C160 0 520 0 720 30", "#6b3a4a", "#4a2740"),
      hill(704, "M0 14C180 0 520 0 720 16", "#7d4850", "#38203a"), arena("#4c2a3c", ["#b07a68", "#94604f"], "#84544a"),
      pool([616, 800, 0.8], "#4c2a3c", "#f0562e", "#ffb347", "#ffe283"), rock([52, 850, 1], ash), rock([690, 850, 0.8], ash),
      crack("M0 1120L70 1140L110 1124L170 1150"), crack("M470 1130L530 1160L580 1148L640 1190L720 1180"),
      pool([620, 1270, 1.1], "#2c1830", "#f0562e", "#ffb347", "#ffe283"), rock([520, 1240, 0.7], ash), rock([700, 1340, 1.3], ash),
      things(["bone", 250, 1150, 54]), rock([20, 1420, 1.7], ash), rock([430, 1560, 1.8], ash),
    ),
  },
} satisfies Pictures;
