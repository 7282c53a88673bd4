import { RefClass } from "@/extension/basecore/ClassUtils";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { tower } from "@/rules/activity/skillGames";
import { ActViewTowerEvn } from "../../min_game/games/tower/ActViewTowerEvn";
import { activity } from "../ActivityConfig";
import { canReachStep, gamePage } from "./gamePage";

interface Edition {
  perfectAddNum: number;
  art: string;
}

const dataByCode: Readonly<Record<number, Edition>> = {
  [Act.Activity1071]: { perfectAddNum: 1, art: "activity/new_ui/1071/" },
  11071: { perfectAddNum: 2, art: "activity/new_ui/11071/" },
};

@RefClass
export class ActView1071 extends gamePage(tower, ActViewTowerEvn, { unit: "层数", units: { 11071: "分数" } }) {
  override skinName = "activity/prefabs/views/games/ActView1071";

  override updateByCode(code: number): void {
    const { perfectAddNum, art } = dataByCode[code] ?? dataByCode[Act.Activity1071]!;
    this.ui.bgSprite.source = `${art}bg`;
    this.field.dress(perfectAddNum, art);
  }
}

activity(tower)([Act.Activity1071, 11071], { view: ActView1071, noticeFunc: canReachStep });
