import { single } from "./bursts";

/** A snowman has grown, and so has the field. */
export default Object.fromEntries([
  single("activity/new_ui/249/spine/ui_xuechang_2", "blue", "burst"),
  single("activity/new_ui/249/spine/ui_xuechang_3", "gold", "burst"),
]);
