import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cardFlip, CARDS, keyOf, Operation, turnedCards } from "@/rules/activity/cardFlip";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import type { ActView1353Card, Flower } from "./ActView1353Card";

const CELL = { width: 186, height: 190 };
const SECONDS = { quickHalfTurn: 0.12, deal: 1.2 };
/** Boards by their tabs: the second board of the settings is shown first. */
const BOARDS = [1, 0];

/** Two boards of flower cards to turn over. */
@RefClass
export class ActView1353 extends bind(ActivityBaseView<typeof cardFlip>, {
  cardBg_use: GameSprite, cardLayer: ListView, tabs: TabBarComponent, Label_top_tips: GameLabel,
  btn_refresh: CommonButtonComponent, flipCardBtn: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/1353/ActView1353";
  /** Index of the shown board in the settings and the server's data. */
  private board = BOARDS[0]!;

  override addEvents(): void {
    super.addEvents();
    const { cardLayer, tabs, btn_refresh, flipCardBtn } = this.ui;
    this.board = BOARDS[0]!;
    tabs.onItemSelectCallback = (index) => {
      // The board stays until its cards have turned.
      if (this.isBusy) return tabs.setIndex(BOARDS.indexOf(this.board), false);
      this.board = BOARDS[index]!;
      this.draw();
    };
    this.onPick(cardLayer, ({ key, card }: Flower) => (card ? PopMgr.Ins.show(i18n("已经翻开")) : this.flip(key)));
    this.onPress(btn_refresh, () => this.deal());
    this.onPress(flipCardBtn, () => this.flipAll());
  }

  private get cost() {
    return this.config[this.board]!.cost;
  }

  private get turned() {
    return turnedCards(this.config, this.data, this.board);
  }

  private canFlip(board = this.board): boolean {
    return EntityDataLoader.Ins.checkEnough(this.config[board]!.cost);
  }

  override draw(): void {
    const { ui, board, turned, cost: [[type, code, num]] } = this;
    const tab = BOARDS.indexOf(board);
    ui.cardBg_use.source = `activity/new_ui/1353/bxkh_bg_dt${tab + 1}`;
    ui.tabs.currentIndex = tab;
    ui.tabs.data = [i18n("花牌一"), i18n("花牌二")].map((text, index) => ({ index, text, isDue: this.canFlip(BOARDS[index]) }));
    const name = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.name ?? "";
    ui.Label_top_tips.string = i18n`每翻一次消耗${num}个${name}，获得物品奖励和积分`;
    ui.cardLayer.dataProvider = Array.from({ length: CARDS }, (_, i): Flower => {
      const key = keyOf(board, i + 1);
      const card = turned.find((flipped) => flipped.key === key)?.card;
      return { key, board, card, x: ((i % 3) - 1) * CELL.width, y: (1 - Math.floor(i / 3)) * CELL.height };
    });
  }

  // Cards

  private args(key: number): object {
    return { actionType: Operation.Turn, id: this.board + 1, num: key };
  }

  private flip(key: number): void {
    if (canPay(this.cost)) this.operate(this.args(key), (reward) => this.turn(reward, key, () => reward.show()));
  }

  private turn(reward: HeldReward, key: number, done: () => void, half?: number): void {
    this.whenDataArrives(reward, (data) => {
      const card = turnedCards(this.config, data, this.board).find((flipped) => flipped.key === key)?.card;
      if (!card) return done();
      AudioMgr.Ins.playSound(card.isTop ? AudioConfig.UI_GetHero : AudioConfig.UI_Switch);
      this.ui.cardLayer.getItemCompByIndex<ActView1353Card>(key - keyOf(this.board, 1))!.flipCard(card, done, half);
    });
  }

  private flipAll(): void {
    if (this.isBusy) return;
    const isAllTurned = this.turned.length === CARDS;
    const question = isAllTurned
      ? i18n("您已经全部翻开本轮所有牌，是否进行下一轮翻牌？")
      : i18n`一键翻牌将直接翻开所有${CARDS - this.turned.length}张花牌，是否确认？`;
    this.askFirst({ commonTips: question, cb: true, source: "actView1353_use_string" }, () => {
      if (isAllTurned) return this.deal();
      if (!canPay(this.cost)) return;
      const turnedKeys = this.turned.map(({ key }) => key);
      const keys = Array.from({ length: CARDS }, (_, i) => keyOf(this.board, i + 1)).filter((key) => !turnedKeys.includes(key));
      const turnOn = (reward: HeldReward, key: number): void => this.turn(reward, key, () => {
        if (keys.length && this.canFlip()) {
          const nextKey = keys.shift()!;
          reward.operate(this.args(nextKey), (nextReward) => turnOn(nextReward, nextKey));
          return;
        }
        PopMgr.Ins.show(keys.length ? i18n("道具不足，停止自动翻牌") : i18n("已经全部翻开，停止自动翻牌"));
        reward.show();
      }, SECONDS.quickHalfTurn);
      const firstKey = keys.shift()!;
      this.operate(this.args(firstKey), (reward) => turnOn(reward, firstKey));
    });
  }

  private deal(): void {
    if (!this.turned.some(({ card }) => card?.isTop)) return PopMgr.Ins.show(i18n("未获得最高级奖励，不可重置"));
    this.operate({ actionType: Operation.Deal, id: this.board + 1 }, (reward) => {
      for (let i = 0; i < CARDS; i++) this.ui.cardLayer.getItemCompByIndex<ActView1353Card>(i)?.movefun();
      this.after(SECONDS.deal, () => reward.show());
    });
  }
}

activity(cardFlip)([Act.FlopGame], {
  view: ActView1353,
  // In the order of the tabs.
  bar: ({ rows }) => [...paymentItems({ rows })].reverse(), hasMoney: false,
  ranks: { board: "ActView1353Rank", prizes: "ActView1353Reward" },
});
