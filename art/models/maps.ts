import { singleEffect } from "./bursts";

/** A place that the player reaches, and a box that holds twice as much. */
export default Object.fromEntries([
  singleEffect("activity/new_ui/348/spine/ui_hdlx/ui_hdlx_dianji", "yellow", "burst"),
  singleEffect("activity/new_ui/348/spine/ui_hdlx/ui_hdlx_sbjl", "green", "burst"),
]);
