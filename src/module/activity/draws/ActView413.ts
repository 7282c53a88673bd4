import { ListView } from "@/component/ui/list/ListView";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type Jackpot, JackpotRewardType as Type, luckyWheel, Operation, stockOf } from "@/rules/activity/luckyWheel";
import { activity } from "../ActivityConfig";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { Ladder } from "../Ladder";
import { TriesBar } from "../TriesBar";
import { showPrize } from "./ActView413RewardItem";

const SlotCount = 10;
const CricleAngle = 360;
/** Full turns before the wheel stops. */
const Round = 4;
/** Degrees a second. */
const Speed = 300;
/** Beginnings of the pictures' names, and the light. */
const LOOKS: Readonly<Record<number, { pictures: string; light: string }>> = {
  1: { pictures: "xyzp", light: "ui_zp" }, 2: { pictures: "xyzp1", light: "ui_zp_02" },
};

/** Returns the angle at which the wheel stops with a cell at its pointer, after some full turns. */
export function sweepTo(cell: number, from: number): number {
  const angle = from % CricleAngle;
  const cellAngle = (angle + (CricleAngle / SlotCount) * cell) % CricleAngle;
  return Round * CricleAngle + CricleAngle - cellAngle + angle;
}

/** A wheel of prizes, and the grand one beside it. */
@RefClass
export class ActView413 extends bind(ActivityBaseView<typeof luckyWheel>, {
  taskProgressBar: Ladder, bg_img_1: GameSprite, bg_img_2: GameSprite, show_eff: GameSpine, turntable_gp: Node, turntable_gp_bg: GameSprite,
  cells: ListView, arrow_img: GameSprite, big_reward_icon: BaseItem, xingxing_eff: Node, boom_eff: GameSpine,
  all_time_lb: GameLabel, limit_reward_achievement_tip_lb: GameLabel, start: TriesBar,
}) {
  override addEvents(): void {
    super.addEvents();
    const { turntable_gp, big_reward_icon } = this.ui;
    this.undo(() => {
      for (const node of [turntable_gp, big_reward_icon.node]) stopTweens(node);
      this.turn(0);
      Object.assign(big_reward_icon.node, { scaleX: 1, scaleY: 1 });
    });
  }

  override draw(): void {
    const { ui, config: { t_const, t_jackpot }, data, rows } = this;
    const { pictures, light } = LOOKS[t_const.ui ?? 1] ?? LOOKS[1]!;
    const folder = "activity/new_ui/413/";
    ui.bg_img_1.source = `${folder}${pictures}_bg_zp`;
    ui.bg_img_2.source = `${folder}${pictures}_img_zp1`;
    ui.turntable_gp_bg.source = `${folder}${pictures}_img_zp2`;
    ui.arrow_img.source = `${folder}auto/${pictures}_img_zp3`;
    ui.show_eff.source = `${folder}spine/${light}/${light}`;
    ui.show_eff.repeat(light);
    ui.boom_eff.node.active = false;
    ui.taskProgressBar.show(this, rows, t_const.round);
    showPrize(ui.big_reward_icon, t_jackpot.find(({ type }) => type === Type.GrandPrix)?.reward[0]);
    this.decorateGrandPrize(true);
    ui.cells.dataProvider = this.prizes.map((prize, index) => ({ index, prize, stock: stockOf(data, prize) }));
    this.turn(ui.turntable_gp.angle);
    ui.all_time_lb.string = i18n`累计转动${data.accumulatecnt}次`;
    ui.limit_reward_achievement_tip_lb.string = i18n`再转${data.limitcnt}次必得大奖`;
    ui.start.node.active = !!t_const.cost;
    if (!t_const.cost) return;
    ui.start.data = {
      captions: [i18n("转1次"), i18n("转10次")], cost: t_const.cost, skip: `ActViewToggleSkip${this.code}`,
      onTry: (num) => void this.operate({ id: num > 1 ? Operation.Ten : Operation.One }, (reward) => this.play(reward)),
    };
  }

  /** The prizes on the wheel, in order. */
  private get prizes(): Jackpot[] {
    return this.config.t_jackpot.filter(({ type }) => type !== Type.GrandPrix);
  }

  /** Turns the wheel and keeps the prizes on it upright. */
  private turn(angle: number): void {
    const { turntable_gp, cells } = this.ui;
    turntable_gp.angle = angle;
    for (const cell of cells.node.children) cell.angle = -angle;
  }

  private play(reward: HeldReward): void {
    const { turntable_gp, start } = this.ui;
    const { isgrandprix, itemindex = [] } = reward.info as { isgrandprix?: number; itemindex?: number[] };
    const show = (): void => reward.show({ mulConfig: start.repeatConfig((num) => i18n`再转${num}次`, { showsPrices: true }) });
    const finish = (): void => (isgrandprix ? this.celebrate(show) : show());
    if (start.isSkipped) return finish();
    const hits = itemindex.map((id) => this.prizes.findIndex(({ itemid }) => itemid === id)).filter((cell) => cell >= 0);
    // The grand prize has no cell: the wheel stops at another one, then the prize bursts.
    const target = hits[RandomUtils.getRandomInt(0, hits.length - 1)] ?? RandomUtils.getRandomInt(0, SlotCount - 1);
    const from = turntable_gp.angle % CricleAngle;
    const sweep = sweepTo(target, from);
    AudioMgr.Ins.playSound(AudioConfig.UI_RollToy);
    tween(turntable_gp)
      .to(sweep / Speed, {}, { ease: ease.outCirc, onUpdate: (part) => this.turn(from + (sweep - from) * part) })
      .delay(0.3)
      .call(finish)
      .start();
  }

  /** Shows the amount of the grand prize and the stars around it, or leaves the place to its burst. */
  private decorateGrandPrize(isDecorated: boolean): void {
    const { xingxing_eff, big_reward_icon: { num } } = this.ui;
    xingxing_eff.active = isDecorated;
    if (num) num.node.opacity = isDecorated ? 255 : 0;
  }

  private celebrate(done: () => void): void {
    const { boom_eff, big_reward_icon: { node } } = this.ui;
    this.decorateGrandPrize(false);
    AudioMgr.Ins.playSound(AudioConfig.UI_GetHero);
    boom_eff.node.active = true;
    this.undo(playOnce(boom_eff, "ui_zp_tsjl", () => {
      tween(node).to(0.3, { scaleX: 2, scaleY: 2 }).start();
      this.undo(playOnce(boom_eff, "ui_zp_jlcx", () => {
        node.scale = 1;
        done();
      }));
    }));
  }
}

activity(luckyWheel)([Act.HeroLuckyTurntable], { view: ActView413, bar: paymentItems });
