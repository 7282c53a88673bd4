import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { SkipSwitch } from "@/component/ui/SkipSwitch";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { eggs, goldenEggs, Operation, stockOf } from "@/rules/activity/eggs";
import { multiply } from "@/rules/costs";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { Ladder } from "../Ladder";
import type { EggPrize } from "./ActView422ChooseItem";
import type { ActView422Item } from "./ActView422Item";

const SECONDS = { poll: 10, smash: 1 };

/** Nine eggs, golden and silver, to smash. */
@RefClass
export class ActView422 extends bind(ActivityBaseView<typeof eggs>, {
  taskProgressBar: Ladder, eggLayer: ListView, list: ListView, talkScrollView: ListView, bigRewardSpine: GameSpine, refreshSpine: GameSpine,
  all_time_lb: GameLabel, limit_reward_achievement_tip_lb: GameLabel,
  btn_refresh: ColorCostBtnComponent, clickAllBtn: ColorCostBtnComponent, toggle_skip: SkipSwitch,
}) {
  /** Tells which wins are shown: their number, and the newest one's id. */
  private shownWins = "";

  override addEvents(): void {
    super.addEvents();
    const { eggLayer, btn_refresh, clickAllBtn } = this.ui;
    this.shownWins = "";
    this.onPick(eggLayer, (_egg, i) => this.smash(Operation.One, [i + 1]));
    this.onPress(clickAllBtn, () => this.smash(Operation.All, this.golden));
    this.onPress(btn_refresh, () => this.refreshEggs());
    this.every(SECONDS.poll, () => ActivityModule.Ins.requestData(this.code));
  }

  private get golden(): number[] {
    return goldenEggs(this.data);
  }

  override draw(): void {
    const { ui, config, data, rows, golden } = this;
    const { t_const: { cost, refreshcost, baodicnt, round }, t_eggpool1 } = config;
    ui.bigRewardSpine.node.active = ui.refreshSpine.node.active = false;
    ui.taskProgressBar.show(this, rows, round);
    ui.eggLayer.dataProvider = data.eggList.map(([kind, state]) => ({ kind, isSmashed: state > 0 }));
    ui.all_time_lb.string = i18n`累计砸蛋${data.accCnt}次`;
    ui.limit_reward_achievement_tip_lb.string = i18n`再砸${baodicnt - data.baodicnt}次必得大奖`;
    const prizes = t_eggpool1.map((prize): EggPrize => {
      const reward = prize.rewards[0]!;
      const [type, code] = reward;
      const color = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.color ?? 0;
      return { reward, curNum: stockOf(config, data, prize), color, type: prize.type };
    });
    ui.list.dataProvider = prizes.sort((a, b) => a.type - b.type || b.color - a.color);
    ui.btn_refresh.cost = refreshcost;
    ui.clickAllBtn.cost = multiply(cost, golden.length);
    const [[costType, costCode]] = cost;
    if (!golden.length) ui.clickAllBtn.showCondition("x0", EntityDataLoader.Ins.getDataLoaderByTypeCode(costType, costCode)?.icon);
    ui.clickAllBtn.color = golden.length ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    ui.clickAllBtn.enabled = golden.length > 0;
    ui.toggle_skip.data = "ActView422ToggleSkip";
    this.drawWins();
  }

  private drawWins(): void {
    const { talkScrollView } = this.ui;
    const { rewardRecode: wins } = this.data;
    const currentWins = `${wins.length} ${wins.at(-1)?.id}`;
    if (currentWins === this.shownWins) return;
    this.shownWins = currentWins;
    talkScrollView.dataProvider = [...wins];
    this.after(0, () => talkScrollView.scrollView?.scrollToBottom());
  }

  private smash(id: Operation, places: readonly number[]): void {
    if (!canPay(multiply(this.config.t_const.cost, places.length))) return;
    // The request calls the places `times`.
    this.operate({ id, times: places }, (reward) => {
      if (this.ui.toggle_skip.isOn) return this.finish(reward);
      AudioMgr.Ins.playSound(AudioConfig.UI_DigCrystal);
      for (const place of places) this.ui.eggLayer.getItemCompByIndex<ActView422Item>(place - 1)?.smash();
      this.after(SECONDS.smash, () => this.finish(reward));
    });
  }

  private finish(reward: HeldReward): void {
    const show = (): void => reward.show();
    if (!(reward.info as { isBigReward: number }).isBigReward) return show();
    AudioMgr.Ins.playSound(AudioConfig.UI_GetHero);
    this.undo(showOnce(this.ui.bigRewardSpine, "ui_yd_zj", show));
  }

  private refreshEggs(): void {
    if (!canPay(this.config.t_const.refreshcost)) return;
    const refresh = () => this.operate({ id: Operation.Refresh }, (reward) => {
      if (this.ui.toggle_skip.isOn) return reward.show();
      this.undo(showOnce(this.ui.refreshSpine, "ui_yd_jdqp", () => reward.show()));
    });
    if (!this.golden.length) refresh();
    else this.askFirst({ commonTips: i18n("当前尚有未砸的金蛋，确定再次进行刷新吗？"), cb: true, source: "ActView422" }, refresh);
  }
}

activity(eggs)([Act.LuckyGoldenEgg], {
  view: ActView422,
  bar: paymentItems, hasMoney: false, ranks: { board: "ActView422Rank", prizes: "ActView422Reward" },
});
