// The laboratory where heroes are transformed.
import { backdrop, box, circle, drawEmoji, gradient, icon, ink, medal, path, picture, type Pictures, plate, stroke, tones } from "../kit";

const cell = (tone: "teal" | "yellow" | "night") => picture(112, 112, circle(56, 58, 52, ink) + circle(56, 56, 50, tones[tone][2]) + circle(56, 56, 43, gradient(tones[tone][0], tones[tone][1])));

const tube = picture(
  440,
  540,
  `<ellipse cx="220" cy="486" rx="200" ry="48" fill="${ink}"/><ellipse cx="220" cy="474" rx="196" ry="46" fill="${tones.teal[2]}"/><ellipse cx="220" cy="464" rx="168" ry="36" fill="${tones.teal[0]}"/>` +
    path("M40 460V120Q40 30 220 30T400 120V460", "#8ff0e4", 'opacity=".18"') +
    path("M40 460V120Q40 30 220 30T400 120V460", "none", `${stroke("#c9fff6", 8)} opacity=".55"`) +
    path("M74 400V140", "none", `${stroke("#fff", 12)} opacity=".4"`) +
    [[110, 300], [330, 220], [300, 380], [130, 180]].map(([x, y]) => circle(x!, y!, 9, "#fff", 'opacity=".35"')).join(""),
);

export default {
  "heroTransform/new_ui/": {
    bg: backdrop("#2f8f9a", "#243a6b"),
    tube,
    cell_done: cell("teal"),
    cell_next: cell("yellow"),
    cell_idle: cell("night"),
    part_0: icon("dog-face", 80),
    part_1: icon("anatomical-heart", 80),
    part_2: icon("paw-prints", 80),
    part_3: icon("feather", 80),
    part_4: icon("dna", 80),
    way_choose: medal("dog", "orange"),
    way_talent: medal("glowing-star", "purple"),
    way_task: medal("clipboard", "green"),
    way_attr: medal("flexed-biceps", "blue"),
    talent_on: box(96, 24, "teal", "#35c9bd", "#16838a"),
    talent_off: plate(96, 96, 24, "#4a4f93", "#343870", ink),
    wire_on: plate(24, 24, 6, "#ffd65c", "#ff9f2b", ink),
    wire_off: plate(24, 24, 6, "#4a4f93", "#343870", ink),
    section: picture(76, 76, circle(38, 38, 36, ink) + circle(38, 37, 33, tones.teal[2]) + drawEmoji("gear", 10, 9, 56, 0, 'opacity=".4"')),
  },
} satisfies Pictures;
