import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce, showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { blindBox, Operation, wishesLeft } from "@/rules/activity/blindBox";
import type { Chance, ChanceGroup } from "../../bag/BagItemProbabilityView";
import { EntityActionType } from "../../common/entites/EntityActionType";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import type { IEntityDataLoader } from "../../common/entites/entities";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { Ladder } from "../Ladder";
import { TriesBar } from "../TriesBar";
import { ActView414Choose } from "./ActView414Choose";
import { ActView414CLickItem } from "./ActView414CLickItem";
import type { ActView414Item } from "./ActView414Item";

const BOXES = 12;
const SECONDS = { door: 0.3, hop: 0.3, nextBox: 0.07, inTray: 0.5 };

const loaderOf = (reward: Triple | undefined): IEntityDataLoader | undefined => {
  const entity = GeneralConfig.entityOf(reward);
  return (entity && EntityDataLoader.Ins.getDataLoader(entity)) ?? undefined;
};

/** Puts the best prizes first. The exchanges also decide the order of those with the same quality. */
function byQuality(prizes: readonly Chance[]): Chance[] {
  const sorted = [...prizes];
  for (let i = 0; i < sorted.length; i++) {
    for (let j = i + 1; j < sorted.length; j++) {
      if (sorted[j]!.item.color > sorted[i]!.item.color) [sorted[i], sorted[j]] = [sorted[j]!, sorted[i]!];
    }
  }
  return sorted;
}

/** A machine full of boxes, and a prize to wish for. */
@RefClass
export class ActView414 extends bind(ActivityBaseView<typeof blindBox>, {
  taskProgressBar: Ladder, list_item: ListView, doorSp: Node, addSpine: GameSpine, boom_eff: GameSpine,
  IconFinalReward: GameSprite, addTitleLb: GameLabel, ButtonAdd: GameButton,
  jiaohuan_btn: CommonButtonComponent, Yulan_btn: CommonButtonComponent,
  all_time_lb: GameLabel, limit_reward_achievement_tip_lb: GameLabel, start: TriesBar,
}) {
  /** Id of the wish currently shown. */
  private wish = 0;
  /** Stops the effect of a new wish. */
  private stopLight = (): void => {};

  override addEvents(): void {
    super.addEvents();
    const { ButtonAdd, jiaohuan_btn, Yulan_btn, IconFinalReward, doorSp } = this.ui;
    for (const button of [ButtonAdd, jiaohuan_btn]) this.onPress(button, () => this.makeWish());
    this.onPress(Yulan_btn, () => this.showOdds());
    this.onPress(IconFinalReward, () => this.prize?.showDetails(EntityActionType.Detial, IconFinalReward.node.parent!.worldRect));
    this.wish = this.data?.wishRewardId ?? 0;
    this.undo(() => {
      stopTweens(doorSp);
      stopTweens(IconFinalReward.node);
      IconFinalReward.node.scale = 1;
    });
  }

  private get prize(): IEntityDataLoader | undefined {
    return loaderOf(this.config.t_wish[this.data.wishRewardId - 1]?.wishrewards[0]);
  }

  override draw(): void {
    const { ui, config: { t_const, t_wishcnt }, data, rows } = this;
    const { accCnt, grandPrixCnt } = data;
    ui.taskProgressBar.show(this, rows, t_const.round);
    this.tidy();
    ui.boom_eff.node.active = false;
    ui.all_time_lb.string = i18n`累计打开${accCnt}次`;
    ui.limit_reward_achievement_tip_lb.string = i18n`再开${t_wishcnt[0].baodicnt - grandPrixCnt}次必得心愿大奖`;
    this.drawWish();
    ui.start.node.active = !!t_const.cost;
    if (!t_const.cost) return;
    ui.start.data = {
      captions: [i18n("开1次"), i18n("开10次")], cost: t_const.cost, skip: "ActView414ToggleSkip",
      allows: (cost) => this.allows(cost),
      onTry: (num) => void this.operate({ id: num > 1 ? Operation.Ten : Operation.One }, (reward) => this.play(reward, num)),
    };
  }

  /** Whether the player can draw; tells why not. */
  private allows(cost: readonly Triple[]): boolean {
    let obstacle = "";
    if (!wishesLeft(this.data)) obstacle = i18n("终极大奖已全部抽取，无法继续抽奖");
    else if (!this.data.wishRewardId) obstacle = i18n("请选择超级大奖再进行抽取");
    else if (!EntityDataLoader.Ins.checkEnough(cost)) obstacle = i18n("道具不足");
    if (obstacle) PopMgr.Ins.show(obstacle);
    return !obstacle;
  }

  /** Shows the player's wish; a new one appears with an effect. */
  private drawWish(): void {
    const { ui, data: { wishRewardId }, prize } = this;
    this.stopLight();
    if (!prize) this.wish = 0;
    const isKnown = wishRewardId === this.wish;
    ui.ButtonAdd.node.active = !prize;
    ui.jiaohuan_btn.node.active = !!prize;
    ui.IconFinalReward.node.active = !!prize && isKnown;
    ui.IconFinalReward.source = prize?.icon ?? "";
    if (isKnown) ui.addTitleLb.string = prize ? i18n("终极大奖") : i18n("选择心愿");
    ui.addSpine.node.active = false;
    stopTweens(ui.ButtonAdd.node);
    ui.ButtonAdd.node.opacity = 255;
    if (!prize) tween(ui.ButtonAdd.node).to(1, { opacity: 0 }).to(1, { opacity: 255 }).repeat().start();
    if (isKnown) return;
    // Uses the earlier data: a draw may have won the wish meanwhile, which mustn't show before its end.
    const show = (): void => {
      this.wish = wishRewardId;
      ui.IconFinalReward.node.active = true;
      ui.addTitleLb.string = i18n("终极大奖");
    };
    this.stopLight = showOnce(ui.addSpine, "ui_mh_zjdj", show);
    this.undo(this.stopLight);
  }

  /** Fills the shelves and closes the door. */
  private tidy(): void {
    this.shelve([]);
    this.ui.doorSp.scaleY = 1;
  }

  /** Shows the shelves, with some boxes lit. */
  private shelve(litBoxes: readonly number[]): void {
    this.ui.list_item.dataProvider = Array.from({ length: BOXES }, (_, index) => ({ index, isLight: litBoxes.includes(index) }));
  }

  // A draw

  private play(reward: HeldReward, num: number): void {
    const { list_item, doorSp, start } = this.ui;
    const { isBigReward } = reward.info as { isBigReward: number };
    const show = (): void => reward.show({ mulConfig: start.repeatConfig((times) => i18n`再开${times}次`, { showsPrices: true }) });
    const finish = (): void => (isBigReward ? this.celebrate(show) : show());
    if (start.isSkipped) return finish();
    const otherBoxes = Array.from({ length: BOXES }, (_, i) => i);
    const drawnBoxes = Array.from({ length: num }, () => otherBoxes.splice(RandomUtils.getRandomInt(0, otherBoxes.length - 1), 1)[0]!);
    this.shelve(drawnBoxes);
    AudioMgr.Ins.playSound(AudioConfig.UI_SelectBox1);
    tween(doorSp).to(SECONDS.door, { scaleY: 0.06 }).start();
    const boxes = drawnBoxes.map((index) => list_item.getItemCompByIndex<ActView414Item>(index));
    this.after(SECONDS.door, () => boxes.forEach((box) => box?.hop()));
    this.after(SECONDS.door + SECONDS.hop, () => boxes.forEach((box, i) => box?.drop(i * SECONDS.nextBox)));
    this.after(SECONDS.door + SECONDS.hop + num * SECONDS.nextBox + SECONDS.inTray, () => {
      this.tidy();
      openScreen(ActView414CLickItem, { num, opened: finish });
    });
  }

  /** Celebrates a fulfilled wish. */
  private celebrate(done: () => void): void {
    const { boom_eff, IconFinalReward: { node } } = this.ui;
    AudioMgr.Ins.playSound(AudioConfig.UI_GetHero);
    boom_eff.node.active = true;
    this.undo(playOnce(boom_eff, "ui_zp_tsjl", () => {
      boom_eff.restart("ui_zp_jlcx");
      node.active = true;
      stopTweens(node);
      tween(node).to(0.3, { scaleX: 2, scaleY: 2 }).to(0.3, { scaleX: 1, scaleY: 1 }).call(done).start();
    }));
  }

  // Wishes and odds

  private makeWish(): void {
    const { config: { t_wish }, data: { wishItemCnt, wishRewardId } } = this;
    openScreen(ActView414Choose, {
      wishes: t_wish.map(({ wishrewards: [reward], wishcnt: total }, i) => (
        { reward, total, remaining: wishItemCnt.length ? (wishItemCnt[i]?.wishcnt ?? 0) : total }
      )),
      chosen: wishRewardId - 1,
      choose: (place: number) => void this.operate({ id: Operation.Wish, index: place + 1 }),
    });
  }

  private showOdds(): void {
    const { t_jackpot } = this.config;
    const itemsOf = (prizes: typeof t_jackpot): Chance[] =>
      // As text, the chance is shown as it comes.
      byQuality(prizes.map(({ reward: [prize], see: chance }) => ({ item: loaderOf(prize)!, probability: String(chance) })));
    const groups: ChanceGroup[] = [
      { name: i18n("终极大奖"), color: 7, items: itemsOf(t_jackpot.filter(({ weight }) => !weight)) },
      { name: i18n("盲盒奖励"), color: 6, items: itemsOf(t_jackpot.filter(({ weight }) => weight)) },
    ];
    openScreen("BagItemProbabilityView", { groups });
  }
}

activity(blindBox)([Act.QiquBlindBox], { view: ActView414, bar: paymentItems });
