import { circle, draw, icon, picture, plate, type Pictures } from "../kit";

export default {
  // The lantern board: lit, dark, and a cell without one.
  "activity/new_ui/423/auto/": {
    yxdh_img_dl1: picture(96, 96, circle(48, 50, 46, "#ffe27a", 'opacity=".45"') + draw("red-paper-lantern", 8, 8, 80)),
    yxdh_img_dl2: picture(96, 96, draw("red-paper-lantern", 8, 8, 80, 2, 'opacity=".45"')),
    yxdh_img_dl3: icon("rock", 96),
  },
  "activity/new_ui/366/auto/": {
    mrth_img_lbx: plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"),
    // The free chest, waiting and taken.
    mrth_icon_bx1: icon("wrapped-gift", 150),
    mrth_icon_bx2: picture(150, 150, draw("wrapped-gift", 8, 8, 134, 2, 'opacity=".45"')),
  },
  "activity/new_ui/8/auto/": {
    mrqd_img_hdk1: plate(96, 96, 22, "#ffb94d", "#f28a2e", "#ffe39a"),
    mrqd_img_hdk2: plate(96, 96, 22, "#6b72bb", "#585ea8", "#8b92d6"),
  },
} satisfies Pictures;
