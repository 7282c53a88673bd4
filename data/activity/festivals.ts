import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Tone } from "../../art/kit";

interface Festival {
  /** 12 to 26; its activities name it. */
  entrance: number;
  title: string;
  look: readonly [emoji: string, tone: Tone];
  /** Whether its button has a place in the row for good, without a countdown, or none; others take turns. */
  stands?: boolean;
  /** An animation of `art/models/posters.ts`, whose texts stand in `ActPLTLabelConfig`. */
  poster?: string;
  /** The activity to which the poster leads first. */
  jump?: Act;
  /** While that one runs, it lies behind the idle battles; for one festival. */
  background?: string;
}

/** Windows with a button of their own, while one of their activities runs. */
export const festivals: readonly Festival[] = [
  { entrance: 12, title: "骨头庆典", look: ["party-popper", "orange"], stands: true, poster: "ui_pailian_sea", jump: Act.DailyCommonTask2 },
  { entrance: 13, title: "团圆佳节", look: ["full-moon", "purple"], poster: "ui_pailiantu_03_sea", jump: Act.DailyLogin, background: "shuzhi/background/full_moon" },
  { entrance: 14, title: "春日花会", look: ["cherry-blossom", "pink"], poster: "ui_pailiantu_04_sea", jump: Act.IWD_DogSendFlowers },
  { entrance: 15, title: "海岛假日", look: ["desert-island", "teal"] },
  { entrance: 16, title: "万圣派对", look: ["jack-o-lantern", "orange"] },
  { entrance: 17, title: "冰雪乐园", look: ["snowman", "blue"] },
  { entrance: 18, title: "新春游园", look: ["firecracker", "red"] },
  { entrance: 19, title: "元宵灯会", look: ["red-paper-lantern", "red"] },
  { entrance: 20, title: "全民运动会", look: ["sports-medal", "green"] },
  { entrance: 21, title: "周年庆典", look: ["birthday-cake", "pink"] },
  { entrance: 22, title: "特惠商街", look: ["shopping-bags", "gold"], stands: false },
];
