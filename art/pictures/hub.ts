// The home screen's own signs.
import { icon, line, path, picture, type Pictures } from "../kit";

export default {
  "hangup/new_ui/": {
    cup: icon("trophy", 72),
    common_icon_liebiao: picture(72, 72, [20, 36, 52].map((y) => path(`M16 ${y}H56`, "none", line("#7a4a2b", 9))).join("")),
  },
  "shuzhi/emoji/0": icon("prohibited"),
} satisfies Pictures;
