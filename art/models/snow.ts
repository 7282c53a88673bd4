import { bursts, effect } from "./bursts";

export default {
  /** A snowman has grown; the second light follows when it's given away. */
  "activity/new_ui/249/spine/ui_xuechang_2": bursts({ ui_xuechang_2: "blue", ui_xuechang_6: "white" }),
  /** The field has grown. */
  "activity/new_ui/249/spine/ui_xuechang_3": effect("gold", { ui_xuechang_3: "burst" }),
};
