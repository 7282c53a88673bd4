import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { snake } from "@/rules/activity/skillGames";
import { openScreen } from "../../common/openScreen";
import { type SnakeArt, SnakeMain } from "../../min_game/games/snake/SnakeMain";
import { activity } from "../ActivityConfig";
import { ActRewardShowView } from "./ActRewardShowView";
import { canReachStep, gamePage } from "./gamePage";

const WOODS: SnakeArt = {
  foodSp: "activity/new_ui/354/auto/tctw_img_nl",
  bulletSp: "activity/new_ui/354/auto/tctw_img_pd",
  topBatterSp: "activity/new_ui/354/auto/tctw_img_pt",
  bottomBatterSp: "activity/new_ui/354/auto/tctw_img_ptdi",
  obstacleSp: "activity/new_ui/354/auto/tcs_img_zhangaiwu",
  bodySp: "activity/new_ui/354/auto/tcs_img_sheshen",
  headSp: "activity/new_ui/354/auto/tctw_img_st",
  labSize: 22,
  labSizeColor: 0x87ffba,
  labname: 22,
  labnameColor: 0xf38e3c,
  bgSp: "activity/new_ui/354/tctw_bg_ditu",
};

const Act354DataByCode: Readonly<Record<number, SnakeArt>> = {
  354: WOODS,
  1354: {
    foodSp: "activity/new_ui/1354/auto/stctw_img_lh",
    bulletSp: "activity/new_ui/1354/auto/stctw_img_zd",
    topBatterSp: "activity/new_ui/1354/auto/stctw_img_pt",
    bottomBatterSp: "activity/new_ui/1354/auto/stctw_img_ptdi",
    obstacleSp: "activity/new_ui/1354/auto/stctw_img_za",
    bodySp: "activity/new_ui/1354/auto/stctw_img_s",
    headSp: "activity/new_ui/1354/auto/stctw_img_st",
    labSize: 24,
    labSizeColor: 0x06fe00,
    labname: 24,
    labnameColor: 0xffffff,
    bgSp: "activity/new_ui/1354/stctw_bg_ditu",
  },
  2354: WOODS,
};

const SnakePage = gamePage(snake, SnakeMain, { unit: "分数" });

@RefClass
export class ActView354 extends bind(SnakePage, { btn_steps: CommonButtonComponent }) {
  override skinName = "activity/prefabs/views/games/ActView354";

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_steps, () => openScreen(ActRewardShowView, { activityCode: this.code }));
  }

  override updateByCode(code: number): void {
    this.field.dress(Act354DataByCode[code] ?? WOODS);
  }
}

activity(snake)([Act.GluttonousSnake, 1354, 2354], { view: ActView354, noticeFunc: canReachStep });
