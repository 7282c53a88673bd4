import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { dance } from "@/rules/activity/skillGames";
import { FlyMoonField } from "../../min_game/games/dance/FlyMoonField";
import { activity } from "../ActivityConfig";
import { canReachStep, gamePanel } from "./gamePage";

/** Pictures of the two kinds of targets, by code. */
const ARTS: Readonly<Record<number, readonly [string, string]>> = {
  [Act.FairyFlying]: ["activity/new_ui/17/auto/hhyy_img_yuebing1", "activity/new_ui/17/auto/hhyy_img_yuebing2"],
  [Act.Activity6017]: ["activity/new_ui/Lantern/entrance/6017/qlxr_img_xigua1", "activity/new_ui/Lantern/entrance/6017/qlxr_img_xigua2"],
  [ActCodeEnum.Act9017]: ["activity/new_ui/9017/auto/yxdh_img_ty5", "activity/new_ui/9017/auto/yxdh_img_ty4"],
};

@RefClass
export class FlyMoonView extends gamePanel(dance, FlyMoonField, { unit: "分数" }) {
  override skinName = "activity/prefabs/views/flyMoonView";

  override updateByCode(code: number): void {
    const { levels, avatar } = this.config;
    this.field.dress(ARTS[code] ?? ARTS[Act.FairyFlying]!, levels, avatar);
  }
}

activity(dance)([Act.FairyFlying, Act.Activity6017, ActCodeEnum.Act9017], { view: FlyMoonView, noticeFunc: canReachStep });
