import { RefClass } from "@/extension/basecore/ClassUtils";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { bird } from "@/rules/activity/skillGames";
import { MGFlyBirdMainComponent } from "../../min_game/games/MinGameFlyBird/MGFlyBirdMainComponent";
import { activity } from "../ActivityConfig";
import { canReachStep, gamePage } from "./gamePage";

interface Art {
  bg: string;
  obstacle: string;
  floor: string;
  role: string;
  /** Animation in the sky. */
  bgSpine?: string;
}

const LOOKS: Readonly<Record<number, Art>> = {
  [Act.BirdieJump]: {
    bg: "activity/new_ui/3071/hdlx_img_lx1",
    obstacle: "activity/new_ui/3071/auto/hdlx_img_lx3",
    floor: "activity/new_ui/3071/auto/hdlx_img_lx2",
    role: "activity/new_ui/3071/auto/hdlx_img_tou",
  },
  [ActCodeEnum.Act13071]: {
    bg: "activity/new_ui/13071/bxkh_bg_bxlx",
    obstacle: "activity/new_ui/13071/bxkh_img_bxlx2",
    floor: "activity/new_ui/13071/bxkh_img_bxlx1",
    role: "activity/new_ui/13071/bxkh_img_bxlx3",
    bgSpine: "activity/new_ui/419/spine/ui_yxzh_zh/ui_yxzh_xh",
  },
};

/** The trainer flies between obstacles. */
@RefClass
export class ActView3071 extends bind(gamePage(bird, MGFlyBirdMainComponent, { unit: "关", runLabel: "过关数" }), {
  bgSpine: GameSpine,
}) {
  override skinName = "activity/prefabs/views/3071/ActView3071";

  override updateByCode(code: number): void {
    const { bg, floor, role, obstacle, bgSpine = "" } = LOOKS[code] ?? LOOKS[Act.BirdieJump]!;
    const { figure } = this.config;
    this.ui.bgSprite.source = bg;
    this.ui.bgSpine.source = bgSpine;
    if (bgSpine) this.ui.bgSpine.repeat("ui_yxzh_xh");
    // Servers that don't use this field may send something else in it.
    const hasPicture = typeof figure === "string" && figure;
    this.field.setDataByCodeData([floor, hasPicture ? `ext_ui/activity/ext/3071/${figure}` : role, obstacle]);
  }
}

activity(bird)([Act.BirdieJump, ActCodeEnum.Act13071], { view: ActView3071, noticeFunc: canReachStep });
