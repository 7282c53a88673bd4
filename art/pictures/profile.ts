// Buttons of the player's profile.
import { icon, type Pictures } from "../kit";

export default {
  "player/new_ui/": { rename: icon("pencil"), dice: icon("game-die"), lock: icon("locked"), gerenxinxi_img_xj: icon("camera-with-flash") },
  "friend/new_ui/": { jy_img_jianying: icon("bust-in-silhouette") },
} satisfies Pictures;
