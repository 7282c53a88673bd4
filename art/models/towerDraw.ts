import { bursts, singleEffect } from "./bursts";

/** The light of blocks with something in them, and what a jump at one and a new tower look like. */
export default {
  "activity/new_ui/385/spine/ui_qmtq/ui_qmtq_fg": bursts({ ui_qmtq_fg_lv: "teal", ui_qmtq_fg_hong: "gold" }, "glow"),
  ...Object.fromEntries([
    singleEffect("activity/new_ui/385/spine/ui_qmtq/ui_qmtq_sj", "yellow", "burst"),
    singleEffect("activity/new_ui/385/spine/ui_gc/ui_gc", "gold", "burst"),
  ]),
};
