// The workshop where toys and treasures are transformed.
import { circle, gradient, icon, ink, medal, path, picture, type Pictures, rect, stroke, tones } from "../kit";

/** Hangs from the upper right and strikes what stands in the tube. */
const arm = picture(
  220,
  190,
  path("M199 20L118 42L84 112", "none", stroke(ink, 34)) + path("M199 20L118 42L84 112", "none", stroke(tones.yellow[1], 22)) +
    path("M192 17L118 37", "none", `${stroke("#fff", 5)} opacity=".6"`) +
    [[199, 21], [118, 42]].map(([x, y]) => circle(x!, y!, 17, tones.night[1], stroke(ink, 5)) + circle(x!, y!, 6, "#fff")).join("") +
    rect(62, 100, 44, 34, 8, gradient("#e8edff", "#9aa6d8"), stroke(ink, 5)) + path("M70 134L58 168L78 156L84 178L92 156L110 168L98 134z", tones.orange[1], stroke(ink, 5)),
);

export default {
  "toyTransform/new_ui/": {
    arm,
    stage_0: icon("joystick", 80),
    stage_1: icon("test-tube", 80),
    stage_2: icon("wrench", 80),
    stage_3: icon("magnifying-glass-tilted-left", 80),
    stage_4: icon("trophy", 80),
    way_choose: medal("wrapped-gift", "orange"),
    way_reset: medal("counterclockwise-arrows-button", "blue"),
  },
} satisfies Pictures;
