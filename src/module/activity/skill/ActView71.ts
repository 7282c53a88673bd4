import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { jumps } from "@/rules/activity/skillGames";
import { JumpViewComp } from "../../min_game/games/jump/JumpViewComp";
import { activity } from "../ActivityConfig";
import { canReachStep, gamePage } from "./gamePage";

@RefClass
export class ActView71 extends gamePage(jumps, JumpViewComp, { unit: "分数" }) {
  override skinName = "activity/prefabs/views/games/ActView71";

  override updateByCode(code: number): void {
    this.ui.bgSprite.source = code === (Act.UltimateJump as number) ? "activity/new_ui/71/ui/zdpd_bg_tyt" : `activity/new_ui/${code}/bg`;
    this.field.dress(`activity/new_ui/${code}/block`);
  }
}

activity(jumps)([Act.UltimateJump, ActCodeEnum.Act5071, ActCodeEnum.Act6071], { view: ActView71, noticeFunc: canReachStep });
