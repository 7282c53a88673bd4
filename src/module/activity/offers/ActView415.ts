import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIUtils } from "@/core/utils/UIUtils";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { whenWhole } from "@/core/view/whenWhole";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { SpineAsset } from "@/extension/resources/parsers/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { boxOf, moneyBox } from "@/rules/activity/moneyBox";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { CommonRewardPreviewView } from "../../common/CommonRewardPreviewView";
import { RewardList } from "../../common/entites/RewardList";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { activityPorts } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

const SPINE = "activity/new_ui/415/spine/ui_xzcq/";
const BREAKING_PIG = `${SPINE}ui_xzcq`;

/** A piggy bank that fills as the player plays, and breaks when it's bought. */
@RefClass
export class ActView415 extends bind(ActivityBasePanel<typeof moneyBox>, {
  pigImg1: Node, pigImg2: Node, lightEffect: GameSpine, buyEffect: GameSpine, starEffect: GameSpine,
  percentTxt1: GameLabel, percentTxt2: GameLabel, expBar: commonProgressBar, expBarFullGp: Node,
  rewardList: ListView, tips: GameLabel, buyBtn: CommonButtonComponent, previewBtn: GameButton,
}) {
  private get box() {
    return boxOf(this.config, this.data);
  }

  override addEvents(): void {
    super.addEvents();
    const { buyBtn, previewBtn, lightEffect, buyEffect, starEffect } = this.ui;
    for (const { node } of [lightEffect, buyEffect, starEffect]) node.active = false;
    // Preloaded, so that the pig breaks at once.
    ResourceManager.sInstance.preload([BREAKING_PIG], SpineAsset);
    this.onPress(buyBtn, this._onBuyBtnClick);
    this.onPress(previewBtn, this._onPreviewBtnClick);
  }

  override draw(): void {
    const { exp, canreceive } = this.data;
    const { exp: fullExp, rewards, code } = this.box ?? { exp: 1, rewards: [], code: 0 };
    const { percentTips1 = "", percentTips2 = "" } = this.config.t_const ?? {};
    const { pigImg1, pigImg2, percentTxt1, percentTxt2, expBar, expBarFullGp, rewardList, tips, buyBtn } = this.ui;
    const isFull = exp >= fullExp;
    pigImg2.active = exp > fullExp / 2;
    pigImg1.active = !pigImg2.active;
    percentTxt1.string = this.getLang(percentTips1);
    percentTxt2.string = this.getLang(percentTips2);
    expBar.init(exp, fullExp);
    expBarFullGp.active = isFull;
    const savedRewards = rewards.map(([type, code, num]) => ({ type, code, num: Math.floor((num * exp) / fullExp) }));
    rewardList.dataProvider = savedRewards;
    // Rewards still at 0 are dark.
    for (const [i, { num }] of savedRewards.entries()) UIUtils.setBlack(rewardList.getItemNodeByIndex(i)!, !num, 0.6);
    tips.string = isFull
      ? i18n("小猪存钱罐已满！不能继续积攒奖励了，赶快打碎它吧！")
      : i18n("通过日常玩法可以累积更多奖励，等到满了就可以打碎存钱罐收获积攒的奖励！");
    const buyColor = isFull ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    buyBtn.string = canreceive ? i18n("领取") : activityPorts.price(code) || i18n("商品信息错误");
    buyBtn.color = canreceive ? BTN_COLOR.GREEN : buyColor;
  }

  _onBuyBtnClick(): void {
    // While the pig breaks, the data are already those of the next one.
    if (this.isBusy) return;
    const { rows } = this;
    const paidBox = rows.find(({ kind, status }) => kind === "box" && status === Status.AVAILABLE);
    const order = rows.find(({ kind, status }) => kind === "order" && status === Status.CANBUY);
    if (paidBox) this.claim(paidBox, () => this._playSuccEff());
    else if (order) this.buy({ ...order, rewards: this.box!.rewards });
    else PopMgr.Ins.show(i18n("请把存钱罐存满后再来购买解锁哦"));
  }

  /** Plays the breaking animation, then closes: the reward shows as the player leaves, whenever that is. */
  _playSuccEff(): void {
    const { pigImg1, pigImg2, lightEffect, buyEffect, starEffect } = this.ui;
    for (const effect of [lightEffect, starEffect, buyEffect]) effect.node.active = true;
    lightEffect.source = `${SPINE}ui_xzcq_gm`;
    lightEffect.restartLoop("ui_xzcq_gm");
    starEffect.source = `${SPINE}ui_xzcq_xh`;
    starEffect.restartLoop("ui_xzcq_xh");
    buyEffect.source = BREAKING_PIG;
    // The model may load late: until then the whole pig stays.
    this.undo(whenWhole([buyEffect.node], () => {
      pigImg1.active = false;
      pigImg2.active = false;
    }));
    this.undo(playOnce(buyEffect, "ui_xzcq", () => this.close()));
  }

  _onPreviewBtnClick(): void {
    if (!this.box) return;
    const entityList = new RewardList(this.box.rewards.flat());
    openScreen(CommonRewardPreviewView, { entityList, tip: i18n("当存钱罐存满时，可领取以下奖励") });
  }
}

activity(moneyBox)([Act.MoneyBox], { view: ActView415 });
