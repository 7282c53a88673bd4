import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ToyMakerEntryLO, ToyMakerGradeLO } from "@/config/gashapon";
import { UIMgr } from "@/core/manager/UIMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { registerGame } from "@/core/view/running";
import { ease } from "@/engine/ease";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EColorType_Common_Enum as Color, EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { ToyMakerProxy } from "@/proxy/proxy/ToyMakerProxy";
import { EntityDataParser, rewardPorts } from "../common/entites/EntityDataParser";
import type { ServerRewardList } from "../common/entites/ServerRewardList";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { MachineType, type Round, ToyMakerEventType, ToyMakerModule, ToyMakerPropType } from "./ToyMakerModule";

const GRABS_TO_GUARANTEE = 10;
const CLAW_Y = { rest: 187, deep: 67 };
/** How far the claw swings to each side, in degrees. */
const SWING = 4;
/** Numbers of the ball's pictures, by the colour of the toy. */
const BALLS: Partial<Record<number, number>> = {
  [Color.EColorTypeBlue]: 2, [Color.EColorTypePurple]: 3, [Color.EColorTypeOrange]: 4, [Color.EColorTypeRed]: 5,
  [Color.EColorTypeLegend]: 5,
};

/** The claw machines. A golden token gives better toys than a normal one. */
@RefClass
export class ToyMakerView extends bind(BaseView, {
  resourceBar: ResourceBarComponent,
  claw: Node,
  ball: GameSprite,
  btn_common: ColorCostBtnComponent,
  btn_special: ColorCostBtnComponent,
  btn_detail: GameButton,
  btn_close: GameButton,
  lb_sure: GameRichText,
  gradeBar: commonProgressBar,
  btn_grade: GameButton,
  lb_grade: GameLabel,
  blocker: Node,
}) {
  override skinName = "toyMaker/prefabs/view/toyMakerView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;

  override init(): void {
    const tokens = [MachineType.Normal, MachineType.Advanced].flatMap((type) => ToyMakerEntryLO.get(type)?.itemCosts.triples ?? []);
    this.ui.resourceBar.setData({
      data: [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, true], ...tokens.map(([type, code]) => [type, code, true] as const)],
    });
  }

  override initRunData(): void {
    AudioMgr.Ins.playBgm(AudioConfig.StoreBgm);
    const { claw } = this.ui;
    claw.angle = -SWING;
    tween(claw).to(1.2, { angle: SWING }, { ease: ease.inOutSine }).to(1.2, { angle: -SWING }, { ease: ease.inOutSine }).repeat().start();
  }

  override addEvents(): void {
    const { btn_common, btn_special, btn_detail, btn_grade, btn_close, blocker } = this.ui;
    this.onPress(btn_common, () => this.openGrabPanel(MachineType.Normal));
    this.onPress(btn_special, () => this.openGrabPanel(MachineType.Advanced));
    this.onPress(btn_detail, () => openScreen("ToyMakerPreView"));
    this.onPress(btn_close, () => this.close());
    this.listen(blocker, NodeEvent.TouchStart, () => {});
    this.undo(registerGame(() => blocker.active));
    this.onPress(btn_grade, this.openGrade);
    this.listen(ToyMakerModule.Ins, ToyMakerEventType.toyMaker, this.onRound);
    // Also after a reconnect, when no round tells of grabs whose answer was lost.
    this.listen(ToyMakerModule.Ins, ToyMakerEventType.Update, () => {
      this.updateCost();
      this.updateGrade();
    });
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.toyMakerCommonRedpoint, btn_common.node, { x: 100, y: 34 }));
  }

  override updateView(): void {
    this.ui.blocker.active = false;
    this.ui.ball.node.active = false;
    this.ui.claw.y = CLAW_Y.rest;
    this.ui.btn_common.cost = ToyMakerEntryLO.get(MachineType.Normal)?.itemCosts.triples;
    this.ui.btn_special.cost = ToyMakerEntryLO.get(MachineType.Advanced)?.itemCosts.triples;
    this.updateCost();
    this.ui.gradeBar.init(0, 0);
    this.updateGrade();
  }

  override onClose(): void {
    for (const node of [this.ui.claw, this.ui.ball.node]) stopTweens(node);
    // The pet shop, where the player may go back to, has the same music.
    if (!UIMgr.Ins.isOpen("GashaponMainView")) AudioMgr.Ins.stopBgm(true);
  }

  private updateCost(): void {
    const remainingGrabs = GRABS_TO_GUARANTEE - ((ToyMakerModule.Ins.getSpecialInfo?.hTimes ?? 0) % GRABS_TO_GUARANTEE);
    const when = `<color=#fffac0>${i18n("再高级抓取")}${remainingGrabs}${i18n("次，必得")}</color>`;
    const prize = `<size=30><color=#FDED69>${i18n("橙色玩具及以上")}</color></size>`;
    this.ui.lb_sure.string = `<outline color=#000000 width=3>${when}${prize}</outline>`;
    ToyMakerModule.Ins.updateRedPoint();
  }

  private updateGrade(): void {
    const { gradeBar, btn_grade, lb_grade } = this.ui;
    const { grabs, nextGrade } = ToyMakerModule.Ins;
    const isReached = !!nextGrade && grabs >= nextGrade.times;
    gradeBar.maxValue = (nextGrade ?? ToyMakerGradeLO.rows.at(-1))?.times ?? 0;
    gradeBar.curValue = grabs;
    if (nextGrade) lb_grade.string = isReached ? i18n("点击礼盒领取累计奖励") : i18n("累计抓取奖励");
    else lb_grade.string = i18n("累计奖励已全部领取");
    UIUtils.setBlack(btn_grade.node, !nextGrade);
    btn_grade.enabled = !!nextGrade;
    NoticeMgr.Ins.setNoticeImg(btn_grade.node, isReached, { x: 34, y: 34 });
  }

  /** Claims what is reached, or else previews the next reward. */
  private openGrade(): void {
    const { grabs, nextGrade } = ToyMakerModule.Ins;
    if (!nextGrade) return;
    const { times, rewards } = nextGrade;
    const reachedGrades = ToyMakerGradeLO.rows.filter((grade) => grade.id >= nextGrade.id && grade.times <= grabs);
    for (const { id } of reachedGrades) ToyMakerProxy.Ins.ReceiveGradeRewardRequest({ code: id });
    if (!reachedGrades.length) openScreen("CommonRewardPreviewView", { entityList: rewards, tip: i18n`累计抓取${times}次可领取` });
  }

  /** Offers tokens if there are none. */
  private openGrabPanel(toyMakerType: MachineType): void {
    const hasToken = ToyMakerEntryLO.get(toyMakerType)?.itemCosts.checkEnough();
    openScreen("ToyMakerPropView", { type: hasToken ? ToyMakerPropType.Grab : ToyMakerPropType.BuyTokens, toyMakerType });
  }

  /** The claw brings a ball in the colour of the best toy. */
  private onRound(_event: number, [round]: [Round]): void {
    const { clientReward, bingo = 0 } = round as Round;
    const reward = EntityDataParser.Ins.takeReward(clientReward);
    this.undo(() => reward.handleClientReward());
    this.ui.blocker.active = true;
    const { claw, ball } = this.ui;
    ball.source = `toyMaker/new_ui/qiu_0${BALLS[bingo] ?? 1}`;
    Object.assign(ball.node, { active: false, x: 115, y: -265, scaleX: 0.3, scaleY: 0.3 });
    AudioMgr.Ins.playSound(AudioConfig.UI_RollToy);
    tween(claw)
      .to(0.2, { x: -90 }).to(0.25, { x: 60 })
      .to(0.35, { y: CLAW_Y.deep }, { ease: ease.outCubic }).delay(0.1).to(0.35, { y: CLAW_Y.rest })
      .to(0.2, { x: 0 })
      .call(() => {
        ball.node.active = true;
        tween(ball.node)
          .to(0.4, { x: 0, y: -120, scaleX: 1.6, scaleY: 1.6 }, { ease: ease.outBack })
          .delay(0.15)
          .call(() => this.showReward(reward))
          .start();
      })
      .start();
  }

  private showReward(serverReward: ServerRewardList): void {
    this.ui.blocker.active = false;
    this.ui.ball.node.active = false;
    rewardPorts.show({ entityList: serverReward.rewardList, serverReward });
  }
}
