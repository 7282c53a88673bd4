import type { TabData } from "@/component/ui/TabBarItemComponent";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { RuneModule } from "./RuneModule";

const COLOURS = ["xhui", "xhong", "xlv", "xlan"];

/** A button for all runes, and one in the colour of each type. */
export const runeColourTabs = (): TabData[] =>
  [0, ...RuneModule.Ins.getAllRuneType()].map((index) => ({
    index,
    background: ResPathUtils.getCommonTexturePath(`btn/common_bth_${COLOURS[index]}`),
    foreground: "rune/new_ui/fuwen_img_xuanzhong2",
    ...(index ? { icon: "rune/new_ui/fuwen_img_fuwentuxing" } : { text: "All" }),
  }));
