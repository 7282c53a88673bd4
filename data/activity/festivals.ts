import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Tone } from "../../art/kit";

interface Festival {
  /** 12 to 26; its activities name it. */
  entrance: number;
  title: string;
  look: readonly [emoji: string, tone: Tone];
  /** An animation of `art/models/posters.ts`, whose texts stand in `ActPLTLabelConfig`. */
  poster?: string;
  /** The activity to which the poster leads first. */
  jump?: Act;
}

/** Windows with a button of their own, while one of their activities runs. */
export const festivals: readonly Festival[] = [
  { entrance: 12, title: "骨头庆典", look: ["party-popper", "orange"], poster: "ui_pailian_sea", jump: Act.DailyCommonTask2 },
  { entrance: 13, title: "团圆佳节", look: ["full-moon", "purple"], poster: "ui_pailiantu_03_sea", jump: Act.DailyLogin },
  { entrance: 14, title: "春日花会", look: ["cherry-blossom", "pink"], poster: "ui_pailiantu_04_sea", jump: Act.IWD_DogSendFlowers },
];
