import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { AvatarLO } from "@/config/hero";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce, showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { ConfigOf } from "@/rules/activity";
import { auction, type AuctionData, Operation, priceOf } from "@/rules/activity/auction";
import { isAffordable } from "@/rules/activity/exchange";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import type { HeldReward } from "../HeldReward";
import type { Bidder } from "./Actview424Item";

/** Seconds from a bid to a comment on it, until nobody speaks any more, and for which the last words, the verdict and the shards stay. */
const SECONDS = { comment: 2, silence: 6, lastWords: 3.7, verdict: 2, shards: 1 };
/** Lights behind the verdict. */
const LIGHTS = { success: "ui_qqjs_jscg_di", failure: "ui_qqjs_jssb_di" };

const randomOf = <T>(items: readonly T[]): T | undefined => items[RandomUtils.getRandomInt(0, items.length - 1)];
const shuffled = <T>(items: readonly T[]): T[] => {
  const remaining = [...items];
  return items.map(() => remaining.splice(RandomUtils.getRandomInt(0, remaining.length - 1), 1)[0]!);
};

/** An antique, and those who bid for it. */
@RefClass
export class Actview424 extends bind(ActivityBaseView<typeof auction>, {
  rolelayer: ListView, Label_title: GameLabel, lb_layers: GameLabel, auction: Node, auctionNum: GameLabel, auctionIcon: GameSprite,
  centerspine: GameSpine, centerspinepo: GameSpine, hammer: GameSpine, light: GameSpine, verdict: GameLabel,
  blacknode: Node,
  btn_start: ColorCostBtnComponent, btn_demo: CommonButtonComponent, btn_again: CommonButtonComponent, btn_sure: CommonButtonComponent,
  btn_shop: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/424/ActView424";
  override readonly blocksWindow = true;
  /** The bidders in the order of their places. */
  private bidders: ConfigOf<typeof auction>["t_npc_bid_talk"] = [];
  /** The current speaker and text. */
  private talk = { npcCode: 0, text: "" };
  private stopTalk = (): void => {};

  override addEvents(): void {
    super.addEvents();
    const { btn_start, btn_demo, btn_again, btn_sure, btn_shop, verdict } = this.ui;
    this.bidders = [];
    this.talk = { npcCode: 0, text: "" };
    this.onPress(btn_start, () => canPay(this.config.t_const.costs) && this.ask(Operation.Start));
    this.onPress(btn_demo, () => this.ask(Operation.Demo));
    this.onPress(btn_again, () => (this.data.isFinish ? PopMgr.Ins.show(i18n("鉴定已结束")) : this.ask(Operation.Again)));
    this.onPress(btn_sure, () => {
      const { curRound } = this.data;
      const isDue = (): boolean => this.data.curRound === curRound;
      this.askFirst({ commonTips: i18n("确定以当前竞拍价格进行成交该古董吗？"), isDue }, () => this.sell());
    });
    this.linkActivity(btn_shop, Act.FantasticExchangeShop);
    this.undo(() => stopTweens(verdict.node));
    // Settles an auction that had finished when the player left.
    if (this.data?.isFinish) this.operate({ type: Operation.Sell });
  }

  override draw(): void {
    const { ui, config: { t_const: { costs } }, data } = this;
    const isOn = !!data.curRound;
    if ((!isOn && this.hasNewData) || !this.bidders.length) this.bidders = shuffled(this.config.t_npc_bid_talk);
    for (const part of [ui.hammer, ui.light]) part.node.active = false;
    ui.centerspinepo.node.opacity = 0;
    ui.blacknode.active = false;
    ui.verdict.node.opacity = 0;
    ui.centerspine.node.active = true;
    for (const button of [ui.btn_start, ui.btn_demo]) button.node.active = !isOn;
    for (const button of [ui.btn_again, ui.btn_sure]) button.node.active = isOn;
    ui.btn_start.cost = costs;
    this.drawRound(data, { showsPrice: true });
  }

  /** Shows a round. The last price stays hidden until the hammer falls. */
  private drawRound(data: AuctionData, { showsPrice = !data.isFinish } = {}): void {
    const { ui, config } = this;
    const { curRound, isFinish } = data;
    const [type, code, price] = priceOf(config, data);
    const icon = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    ui.Label_title.string = isFinish ? i18n("已鉴定的古董") : i18n("未鉴定的古董");
    ui.lb_layers.string = curRound && !isFinish ? i18n`第${curRound}轮` : "";
    if (showsPrice) {
      ui.auction.active = curRound > 0;
      ui.auctionNum.string = String(price);
    }
    ui.auctionIcon.source = icon;
    ui.rolelayer.dataProvider = this.bidders.map(({ npcCode, isFinalNpc }): Bidder => {
      // The bid of the spirit (`isFinalNpc`) would tell the last price.
      const isCurrent = !isFinalNpc && npcCode === data.curNpcCode;
      const isPrevious = !isCurrent && npcCode === data.lastNpcCode;
      const previousBid = isPrevious ? data.lastRoundMoney : undefined;
      return {
        avatar: isFinalNpc ? undefined : npcCode,
        tips: npcCode === this.talk.npcCode ? this.talk.text : "",
        itemicon: icon,
        costnum: isCurrent ? data.curRoundMoney : previousBid,
        showline: isPrevious,
      };
    });
  }

  private ask(type: Operation): void {
    this.operate({ type }, (reward) => this.whenDataArrives(reward, (data) => {
      this.showTalk(data);
      if (data.isFinish) this.finish(reward, data);
      else reward.show();
    }));
  }

  /** Lets the bidder speak, then somebody else comment on the bid. */
  private showTalk(data: AuctionData): void {
    const { config: { t_npc_bid_talk, t_npc_advice_talk } } = this;
    const say = (npcCode: number, text: string): void => {
      this.talk = { npcCode, text };
      this.drawRound(data);
    };
    const bidder = t_npc_bid_talk.find(({ npcCode }) => npcCode === data.curNpcCode);
    this.stopTalk();
    say(bidder?.npcCode ?? 0, this.getLang(randomOf(this.getHelpLang(bidder?.text ?? [])) ?? ""));
    const others = t_npc_bid_talk.filter(({ npcCode, isFinalNpc }) => !isFinalNpc && npcCode !== data.curNpcCode);
    const comment = this.after(SECONDS.comment, () => {
      const words = this.getLang(randomOf(t_npc_advice_talk)?.text1 ?? "");
      say((randomOf(others) ?? bidder)?.npcCode ?? 0, `${AvatarLO.get(data.curNpcCode ?? 0)?.name ?? ""}, ${words}`);
    });
    const silence = this.after(SECONDS.silence, () => say(0, ""));
    this.stopTalk = () => {
      comment();
      silence();
    };
  }

  private playHammer(done: () => void): void {
    const { blacknode, hammer } = this.ui;
    blacknode.active = true;
    AudioMgr.Ins.playSound(AudioConfig.UI_DigCrystal);
    this.undo(showOnce(hammer, "ui_qqjs_pmcg", () => {
      blacknode.active = false;
      done();
    }));
  }

  private sell(): void {
    this.stopTalk();
    this.talk = { npcCode: 0, text: "" };
    this.operate({ type: Operation.Sell }, (reward) => this.playHammer(() => reward.show()));
  }

  /** Ends the auction: a last bid equal to the one before is a success, otherwise the antique breaks. */
  private finish(reward: HeldReward, data: AuctionData): void {
    const { btn_again, btn_sure, light, verdict } = this.ui;
    btn_again.node.active = btn_sure.node.active = false;
    this.stopTalk();
    const isSuccess = data.curRoundMoney === data.lastRoundMoney;
    const sell = (): void => reward.operate({ type: Operation.Sell }, (saleReward) => saleReward.show());
    this.after(SECONDS.lastWords, () => {
      this.talk = { npcCode: 0, text: "" };
      this.drawRound(data);
    });
    const playVerdict = (): void => {
      this.drawRound(data, { showsPrice: true });
      AudioMgr.Ins.playSound(isSuccess ? AudioConfig.Battle_Win : AudioConfig.Battle_Fail);
      verdict.string = isSuccess ? i18n("鉴定成功") : i18n("鉴定失败");
      light.node.active = true;
      light.restart(isSuccess ? LIGHTS.success : LIGHTS.failure);
      tween(verdict.node).delay(0.5).to(0.5, { opacity: 255 }).to(1, { opacity: 0 }).start();
      this.after(SECONDS.verdict, () => {
        light.node.active = false;
        if (isSuccess) sell();
        else this.shatter(sell);
      });
    };
    this.after(SECONDS.comment, () => this.playHammer(playVerdict));
  }

  private shatter(done: () => void): void {
    const { centerspine, centerspinepo } = this.ui;
    centerspine.node.active = false;
    centerspinepo.node.opacity = 255;
    this.undo(playOnce(centerspinepo, "ui_qqjs_pogd", () => this.after(SECONDS.shards, done)));
  }
}

activity(auction)([Act.FantasticAppreciate], {
  view: Actview424,
  noticeFunc: (context) => context.data.curRound > 0 || isAffordable(context),
  bar: ({ config: { t_const: { costs, rewards } } }) => [costs[0], rewards[0]],
  hasMoney: false,
});
