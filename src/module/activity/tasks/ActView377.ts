import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { ActivityProxy } from "@/proxy/proxy/ActivityProxy";
import { isClaimable, type Row } from "@/rules/activity";
import { type Jar, jar, jarSteps, jarTasks } from "@/rules/activity/jar";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { linkedActivity } from "../linked";
import { RewardStrip } from "../RewardStrip";

/** Height of the jar's content in pixels. */
const CONTENT_HEIGHT = { min: 60, max: 300 };

const dataCodeOf = (code: number): number => linkedActivity(code) ?? Act.MergeServerJar;
const dataOf = (code: number): Jar => ActivityModule.Ins.dataOf(dataCodeOf(code), jarTasks);

/** A jar that all players fill by tasks. The tasks are on another page. */
@RefClass
export class ActView377 extends bind(ActivityBaseView<typeof jar>, { level: Node, curNum: GameLabel, strip: RewardStrip }) {
  override addEvents(): void {
    super.addEvents();
    // The activity that has the data may be over.
    this.listen(ActivityModule.Ins, ActivityModuleEventType.DATA_UPDATE, (_event, [code]) => {
      if (code === dataCodeOf(this.code)) ActivityModule.Ins.refresh([this.code]);
    });
    ActivityProxy.Ins.GetCommonActivityInfoListRequest({ codes: [dataCodeOf(this.code)] });
  }

  override get data(): Jar {
    return dataOf(this.code);
  }

  override get rows(): Row[] {
    return jarSteps(this.config.steps, this.data).map((row) => ({ ...row, activity: dataCodeOf(this.code) }));
  }

  override draw(): void {
    const { level, curNum, strip } = this.ui;
    const { centerScore } = this.data;
    const { rows } = this;
    curNum.string = String(centerScore);
    const filledPart = Math.min(centerScore / (rows.at(-1)?.max || Infinity), 1);
    const { min, max } = CONTENT_HEIGHT;
    level.height = centerScore ? min + (max - min) * filledPart : 0;
    strip.show(this, rows, centerScore);
  }
}

activity(jar)([Act.MergeServerJarCenter], {
  view: ActView377,
  hasNoData: true,
  noticeFunc: ({ code, config: { steps } }) => jarSteps(steps, dataOf(code)).some(isClaimable),
});
