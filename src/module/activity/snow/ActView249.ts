import { EffectPool } from "@/component/effects/EffectPool";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { firstTime } from "@/extension/basecore/firstTime";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { hasClaimable } from "@/rules/activity";
import { fieldOf, FULL, type Land, landOf, LANDS, Operation, snowman, type SnowmanData } from "@/rules/activity/snowman";
import { canPay } from "../../common/entites/EntityDataLoader";
import type { IEntityDataLoader } from "../../common/entites/entities";
import { rewardPorts } from "../../common/entites/EntityDataParser";
import { RewardList } from "../../common/entites/RewardList";
import { openScreen } from "../../common/openScreen";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { FoundThings } from "../FoundThings";
import { linkedActivity } from "../linked";
import { ActView249Game, SECONDS } from "./ActView249Game";
import { ActView249Level, ActView249Standard } from "./ActView249Panels";
import { sizeOf } from "./SnowManComp";

const FLIGHT_SECONDS = 0.25;
/** Where thrown snow comes from. */
const THROW_START = { x: 0, y: -420 };
/** Delay and duration of the announcement's growth, in seconds. */
const GROWTH_SECONDS = 0.3;

/** Lands on which thrown snow piles up into snowmen. */
@RefClass
export class ActView249 extends bind(ActivityBaseView<typeof snowman>, {
  _lb_snowback_class: GameLabel, _lb_snowback_target: GameLabel, _snowMan_model: Node, _baseItem: BaseItem, lands: ListView,
  balls: EffectPool, finds: FoundThings, _center_spine: GameSpine, btn_standard: CommonButtonComponent, btn_level: CommonButtonComponent,
  _autoBtn: CommonButtonComponent, conver_btn: CommonButtonComponent,
  _gp_reward_show: Node, burst: GameSpine, _spine_tip: Node, sheen: GameSpine,
  lb_risen: GameLabel, _reward_show: BaseItem, _lb_mid_tip: GameLabel,
}) {
  override skinName = "activity/prefabs/views/249/ActView249";
  /** The data as last drawn. */
  private drawnData: SnowmanData | undefined;
  /** What lands show until their animation is over, by id. */
  private readonly animated = new Map<number, Land>();
  /** A snowman is being given away, and the field's new level celebrated. */
  private isRising = false;

  override addEvents(): void {
    super.addEvents();
    const { lands, btn_standard, btn_level, _autoBtn, conver_btn, balls, finds } = this.ui;
    this.drawnData = undefined;
    this.animated.clear();
    this.onPick(lands, ({ id }: Land) => this.play(id));
    this.onPress(btn_standard, () => openScreen(ActView249Standard, { activityCode: this.code }));
    this.onPress(btn_level, () => openScreen(ActView249Level, { activityCode: this.code }));
    this.onPress(_autoBtn, this.toggle);
    this.linkActivity(conver_btn, linkedActivity(this.code) ?? Act.FestivalExchangeShop, () => {
      const market = linkedActivity(this.code);
      if (market && ActivityModule.Ins.getData(market)) ActivityModule.Ins.openViewByCode(market);
      else PopMgr.Ins.show(i18n("找不到对应活动"));
    });
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.ACT_249_REDPOINT, btn_standard.node, { scale: 0.6, x: 90, y: 16 }));
    const game = ActView249Game.Ins;
    const previousOnGain = game.onGain;
    game.onGain = (land, operation, things) => this.showGain(land, operation, things);
    this.undo(() => {
      game.onGain = previousOnGain;
      balls.clear();
      finds.clear();
    });
    this.undo(() => this.endFeast());
    // The automatic mode may end by itself.
    this.every(1, this.showAuto.bind(this));
  }

  override draw(): void {
    const { ui: { lands }, data, drawnData } = this;
    lands.reSetDataProvider = Array.from({ length: LANDS }, (_, i) => this.animateLand(landOf(data, i + 1), drawnData));
    this.drawnData = structuredClone(data);
    this.showAuto();
    if (drawnData && data.placeLevel > drawnData.placeLevel) {
      this.setRising(true);
      this.after(SECONDS.look + SECONDS.cheer, () => this.celebrate());
    }
    if (!this.isRising) this.showGoal();
  }

  /** Shows the field's level, with the snowman that lifts it and the reward for that. */
  private showGoal(): void {
    const { ui, config, data } = this;
    const { rewards: [reward], target } = fieldOf(config, data);
    ui._lb_snowback_class.string = i18n`雪场Lv.${data.placeLevel}`;
    ui._lb_snowback_target.string = i18n`雪场目标:${target}级雪人`;
    ui._snowMan_model.scale = sizeOf(target);
    ui._baseItem.data = GeneralConfig.entityOf(reward);
  }

  /** Meanwhile the page takes no taps. */
  private setRising(isRising: boolean): void {
    this.isRising = isRising;
    this.root.ignoresTouches = isRising;
  }

  /** Announces the field's new level and the reward for its next snowman. */
  private celebrate(): void {
    const { _gp_reward_show, burst, _spine_tip, sheen, lb_risen, _reward_show, _lb_mid_tip, _lb_snowback_target } = this.ui;
    this.showGoal();
    lb_risen.string = i18n`雪场升到${this.data.placeLevel}级！`;
    _reward_show.data = GeneralConfig.entityOf(fieldOf(this.config, this.data).rewards[0]);
    _lb_mid_tip.string = _lb_snowback_target.string;
    this.blockWindow(true);
    _gp_reward_show.active = true;
    burst.restart("ui_tsjl");
    sheen.repeat("ui_saoguang");
    stopTweens(_spine_tip);
    _spine_tip.scale = 0;
    tween(_spine_tip)
      .delay(GROWTH_SECONDS)
      .to(GROWTH_SECONDS, { scale: 1 })
      .delay(SECONDS.feast - 2 * GROWTH_SECONDS)
      .call(() => this.endFeast())
      .start();
  }

  private endFeast(): void {
    const { _gp_reward_show, _spine_tip } = this.ui;
    this.setRising(false);
    if (!_gp_reward_show.active) return;
    stopTweens(_spine_tip);
    _gp_reward_show.active = false;
    this.blockWindow(false);
  }

  private blockWindow(isBlocked: boolean): void {
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.BLOCkVIEW, isBlocked);
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.BLOCkVIEW_LIST, isBlocked);
  }

  /** Returns what a land shows until its animation is over: snow is still in flight, or a finished snowman stays for a look. */
  private animateLand(land: Land, previousData: SnowmanData | undefined): Land {
    const { id } = land;
    const previous = previousData ? landOf(previousData, id) : land;
    const { lands, _snowMan_model, _center_spine } = this.ui;
    const shown = this.animated.get(id);
    const showCurrent = (): void => {
      this.animated.delete(id);
      lands.updateOneItem(id - 1, landOf(this.data, id));
    };
    const keep = (look: Land): Land => {
      this.animated.set(id, look);
      return look;
    };
    const placeOnScreen = (): Point => this.placeOf(lands.getItemNodeByIndex(id - 1)!);
    if (land.snow > previous.snow) {
      this.throwSnow("ball", THROW_START, placeOnScreen(), showCurrent);
      return keep(shown ?? previous);
    }
    // A snowman that reaches the field's target is given away.
    const isGivenAway = previous.snow >= FULL && !land.snow && land.level <= previous.level;
    if (!isGivenAway) return shown ?? land;
    this.after(SECONDS.look, () => {
      showCurrent();
      this.throwSnow("flake", placeOnScreen(), this.placeOf(_snowMan_model), () => this.undo(showOnce(_center_spine, "ui_xuechang_3")));
    });
    return keep({ id, snow: 0, level: previous.level + 1 });
  }

  private placeOf(node: Node): Point {
    return this.ui.balls.node.toLocal(node.toWorld());
  }

  private throwSnow(snow: "ball" | "flake", from: Point, to: Point, landed: () => void): void {
    const { balls } = this.ui;
    const ball = balls.lend(from);
    ball.getComponent(GameSprite)!.source = `activity/new_ui/249/${snow}`;
    tween(ball).bezier(FLIGHT_SECONDS, [{ x: (from.x + to.x) / 2, y: to.y + 160 }, to]).call(() => {
      balls.giveBack(ball);
      AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
      landed();
    }).start();
  }

  private showAuto(): void {
    const { _autoBtn } = this.ui;
    const { isOpenAuto } = ActView249Game.Ins;
    _autoBtn.string = isOpenAuto ? i18n("停止自动") : i18n("自动模式");
    _autoBtn.color = isOpenAuto ? BTN_COLOR.RED : BTN_COLOR.YELLOW;
  }

  private toggle(): void {
    const game = ActView249Game.Ins;
    if (game.isOpenAuto) game.stop();
    else game.start();
    this.showAuto();
  }

  /** Throws snow on a land, or makes a snowman of a full pile. */
  private play(land: number): void {
    const { data, rows } = this;
    const isFull = landOf(data, land).snow >= FULL;
    if (!isFull && !canPay(rows.find(({ isTry }) => isTry)!.costs!)) return;
    const operation = isFull ? Operation.Build : Operation.Throw;
    this.operate({ id: operation, land }, (reward) => this.whenDataArrives(reward, (now) => {
      const { loaders } = reward;
      reward.apply();
      this.applyShownData(now);
      this.showGain(land, operation, loaders);
    }));
  }

  /** Shows what a throw has found, or once the field's new level has been celebrated, the reward for that. */
  private showGain(land: number, operation: Operation, things: readonly IEntityDataLoader[]): void {
    const { finds, lands } = this.ui;
    if (operation === Operation.Throw) return finds.rise(finds.node.toLocal(lands.getItemNodeByIndex(land - 1)!.toWorld()), things);
    if (!things.length) return;
    const entityList = new RewardList(things.flatMap(({ type, code, num }) => [type, code, num]));
    // The activity may be over by then.
    const showRewards = firstTime(() => rewardPorts.show({ entityList, tip: i18n`雪场升到${this.drawnData!.placeLevel}级！` }));
    // Shown at once if the player leaves earlier.
    this.undo(showRewards);
    this.after(SECONDS.look + SECONDS.cheer + SECONDS.feast, showRewards);
  }
}

activity(snowman)([Act.BeachDiaoBao], {
  view: ActView249, bar: ({ config }) => config.cost, hasMoney: false,
  litBy: linkedActivity, noticeFunc: hasClaimable, ranks: { board: "SnowManRank", prizes: "SnowManReward" },
  onEnterGame() {
    NoticeMgr.Ins.registerCB(NoticeType.ACT_249_REDPOINT, () => {
      const context = ActivityModule.Ins.contextOf(Act.BeachDiaoBao, snowman);
      return !!context && hasClaimable(context);
    });
  },
});
