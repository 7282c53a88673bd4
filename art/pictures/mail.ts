// The mailbox: letters, sealed and opened.
import { cream, drawEmoji, icon, ink, layers, path, type Pictures, plate, rect, stroke } from "../kit";

export default {
  "mail/new_ui/": {
    // Rows and icons of letters, read and unread.
    renwu_img_list1: plate(96, 96, 22, "#43498f", "#3b4083", "#565ca6"),
    renwu_img_list2: plate(96, 96, 22, "#8f7be8", "#6f5cd0", "#ffe39a"),
    youjian_icon_xingfeng01: icon("love-letter", 96),
    youjian_icon_xingfeng02: layers(
      96, 96,
      path("M10 42L48 12L86 42V84H10Z", "#c9a06a", stroke(ink, 5)) + rect(20, 24, 56, 46, 5, cream, stroke(ink, 4)) + drawEmoji("paw-prints", 34, 28, 28, 0) +
        path("M10 42L48 66L86 42V84H10Z", "#e8c795", stroke(ink, 5)),
    ),
  },
} satisfies Pictures;
