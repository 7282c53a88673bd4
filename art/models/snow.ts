import { singleEffect } from "./bursts";

/** A snowman has grown, and so has the field. */
export default Object.fromEntries([
  singleEffect("activity/new_ui/249/spine/ui_xuechang_2", "blue", "burst"),
  singleEffect("activity/new_ui/249/spine/ui_xuechang_3", "gold", "burst"),
]);
