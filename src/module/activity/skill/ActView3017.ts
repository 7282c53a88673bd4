import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { football } from "@/rules/activity/skillGames";
import { ActView3017Evn } from "../../min_game/games/football/ActView3017Evn";
import { activity } from "../ActivityConfig";
import { canReachStep, gamePage } from "./gamePage";

@RefClass
export class ActView3017 extends gamePage(football, ActView3017Evn, { unit: "分数" }) {
  override skinName = "activity/prefabs/views/games/ActView3017";
}

activity(football)([Act.FootballShot], { view: ActView3017, noticeFunc: canReachStep });
