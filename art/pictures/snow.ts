// A field of snow, and what is made of it.
import { cloud, ellipse, pine } from "../scenes";
import { circle, drawEmoji, gradient, icon, ink, path, picture, type Pictures, rect } from "../kit";

export default {
  "activity/new_ui/249/": {
    field: picture(
      720, 1000,
      rect(0, 0, 720, 1000, 0, gradient("#9fd4f7", "#f4fbff")) + cloud(80, 200, 1.2) + cloud(500, 240, 1.4) +
        ([[60, 420, 1.1], [660, 460, 1.2], [30, 760, 1.2], [690, 820, 1.1]] as const).map((place) => pine([...place], ["#3f7f8a", "#6fb7b8", "#ffffff"])).join(""),
    ),
    land: picture(214, 104, ellipse(107, 60, 104, 42, ink) + ellipse(107, 57, 100, 39, "#a9cdf0") + ellipse(107, 48, 100, 38, "#ffffff") + ellipse(86, 40, 56, 15, "#e3f1fd")),
    heap: picture(92, 70, path("M6 62Q8 34 28 34Q30 8 50 10Q68 12 68 34Q86 36 86 62z", "#ffffff", `stroke="${ink}" stroke-width="5" stroke-linejoin="round"`) + ellipse(40, 50, 20, 7, "#cfe6fb")),
    flake: "snowflake",
    ball: picture(48, 48, circle(24, 24, 22, ink) + circle(24, 24, 18, "#ffffff") + circle(19, 18, 7, "#d6eafc")),
    ready: icon("sparkles", 80),
  },
  "activity/ui/249/ui/": { sdj_icon_xueren: picture(128, 128, drawEmoji("snowman-without-snow", 4, 4, 120, 3)) },
} satisfies Pictures;
