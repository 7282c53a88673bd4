import { textStyles } from "@/extension/game/textStyles";
import type { Sheet } from "../support/sheets";

export default {
  ...Object.fromEntries(Object.keys(textStyles).map((style) => [style, { GameLabel: { style, string: "忠犬英雄 1,234" } }])),
  "rich text": {
    GameRichText: {
      style: "text",
      maxWidth: 330,
      string:
        "击败<color=#ff8d86>黑店猫</color>，得 <img src=shuzhi/item/bone/> " +
        "<outline color=#2c2452 width=3><color=#ffd65c><size=32>x20</size></color></outline><br/>" +
        "<u><on click=go>前往查看</on></u> <b>粗</b> <i>斜</i>",
    },
  },
  gradient: {
    GameLabel: { style: "title", fontSize: 48, string: "大胜利" },
    LabelColorGradualEffect: { beginColor: "#fff27a", endColor: "#ff8a35" },
  },
  "number font": { GameLabel: { source: "resources/fonts/bmf/digits_gold", fontSize: 52, string: "9876.5萬億" } },
} satisfies Sheet;
