import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { fruits } from "@/rules/activity/skillGames";
import { FruitField } from "../../min_game/games/fruits/FruitField";
import { activity } from "../ActivityConfig";
import { canReachStep, gamePage } from "./gamePage";

@RefClass
export class ActView2017 extends gamePage(fruits, FruitField, { unit: "分数" }) {
  override skinName = "activity/prefabs/views/games/ActView2017";
}

activity(fruits)([Act.HitWatermelon], { view: ActView2017, noticeFunc: canReachStep });
