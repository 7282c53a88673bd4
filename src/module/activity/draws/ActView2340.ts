import { BaseItem } from "@/component/ui/item/BaseItem";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ease } from "@/engine/ease";
import { Node, NodeEvent } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { cans, type CansData, choiceOn, CHOSEN, floorOf, isChoiceFound, Operation } from "@/rules/activity/cans";
import { multiply } from "@/rules/costs";
import type { Chance } from "../../bag/BagItemProbabilityView";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { canPay, EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { paymentItems } from "../exchange/paymentItems";
import type { HeldReward } from "../HeldReward";
import { ActView340Chose } from "./ActView340Chose";
import type { ActView340Item, CanView } from "./ActView340Item";
import { CAN_LOOKS } from "./canLooks";

const SECONDS = { find: 0.5, hint: 3, beforeClimbButton: 0.2, beforeClimb: 1, climb: 2, afterClimb: 0.3 };
const PRIZE_COLORS = { available: "#84e1ff", allFound: "#ff666c" };

/** Floors of cans to break, with the prize that the player has chosen in one of them. */
@RefClass
export class ActView2340 extends bind(ActivityBaseView<typeof cans>, {
  _node_scroll: Node, _node_bg_main: Node, _list_can: ListView, list_above: ListView, _lb_floor: GameLabel, _btn_block: Node,
  _node_ui: Node, sides: Node,
  _btn_add: GameButton, _icon_big: BaseItem, _icon_sp_reward: BaseItem,
  _btn_choose: CommonButtonComponent, _btn_preview: CommonButtonComponent, _btn_shop: CommonButtonComponent,
  _ButtonGift: GameButton, _giftBtnTxt: TimerComponent, _img_ground: GameSprite,
  _spine_down: GameSpine, _gp_tip: Node, _spine_tip: Node, _icon_sp_tip: GameSprite, _lb_mid_tip: GameLabel,
  _spine_tip_d: GameSpine, _spine_tip_d2: GameSpine, _spine_tip_d3: GameSpine, _spine_tip_d4: GameSpine,
  _btn_next: CommonButtonComponent, _btn_one_tap: ColorCostBtnComponent,
}) {
  override skinName = "activity/prefabs/views/halloween/ActView2340";
  /** The last floor whose special prize was announced. */
  private announcedFloor = 0;
  /** The player has stopped a run. */
  private isStopped = false;

  override addEvents(): void {
    super.addEvents();
    const { ui } = this;
    this.announcedFloor = 0;
    const { shop, gifts } = this.info ? this.config : { shop: 0 };
    this.onPick(ui._list_can, ({ place }: CanView) => this.smash(place));
    for (const button of [ui._btn_add, ui._btn_choose]) this.onPress(button, () => this.chooseBig());
    this.onPress(ui._btn_preview, () => this.showFloor());
    this.onPress(ui._btn_next, () => this.climb());
    this.onPress(ui._btn_one_tap, () => this.smashAll());
    this.listen(ui._btn_block, NodeEvent.TouchEnd, () => {
      this.isStopped = true;
    });
    this.linkActivity(ui._btn_shop, shop ?? 0);
    this.onPress(ui._ButtonGift, () => gifts && ActivityModule.Ins.openViewByCode(gifts));
    this.undo(() => {
      stopTweens(ui._node_scroll);
      stopTweens(ui._spine_tip);
      ui._gp_tip.active = false;
    });
  }

  private get look() {
    return CAN_LOOKS[this.code]!;
  }

  private get choice(): Triple | undefined {
    return choiceOn(this.config, this.data);
  }

  override draw(): void {
    const { ui, config, data, choice } = this;
    const { shop, gifts } = config;
    const { special } = floorOf(config, data);
    stopTweens(ui._node_scroll);
    ui._node_scroll.y = 0;
    ui._btn_block.active = false;
    ui._img_ground.source = `activity/new_ui/340/ground_${this.code}`;
    this.showCans(data);
    ui.list_above.dataProvider = [];
    ui._node_ui.active = ui.sides.active = true;
    ui._spine_down.node.active = false;
    if (special && this.announcedFloor !== data.poollayerK) this._playSpTips(special);
    const canClimb = isChoiceFound(config, data);
    ui._btn_add.node.active = !choice;
    ui._icon_big.node.active = !!choice;
    ui._icon_big.data = GeneralConfig.entityOf(choice);
    ui._btn_choose.node.active = !!choice && !canClimb;
    ui._icon_sp_reward.data = GeneralConfig.entityOf(special);
    if (!canClimb) ui._btn_next.node.active = false;
    else {
      this.after(SECONDS.beforeClimbButton, () => {
        ui._btn_next.node.active = true;
      });
    }
    ui._btn_one_tap.node.active = data.places.length < data.gameJarShow.length;
    ui._btn_shop.node.active = !!shop;
    const isSold = !!gifts && ActivityModule.Ins.isOpen(gifts);
    ui._ButtonGift.node.active = isSold;
    const untilGiftsEnd = ActivityModule.Ins.getActivityEndDt(gifts ?? 0) - TimerManager.Ins.getServerTime();
    if (isSold) ui._giftBtnTxt.setLeftTime(untilGiftsEnd, () => this.updateView());
    ui._btn_one_tap.cost = this.runCost;
  }

  /** Cost of breaking all remaining cans, or as many as the player can pay for. */
  private get runCost(): Triple[] {
    const { config: { cost }, data: { gameJarShow, places } } = this;
    let count = gameJarShow.length - places.length;
    while (count > 1 && !EntityDataLoader.Ins.checkEnough(multiply(cost, count))) count--;
    return multiply(cost, count);
  }

  /** Announces the prize of the floor's last can. */
  private _playSpTips([type, code]: Triple): void {
    const { ui, data, look } = this;
    const { _gp_tip, _spine_tip, _icon_sp_tip, _lb_mid_tip, _spine_tip_d2, _spine_tip_d4 } = ui;
    this.announcedFloor = data.poollayerK;
    _icon_sp_tip.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    ui._spine_tip_d.restart("ui_tsjl_diban");
    ui._spine_tip_d3.restart(look.tip);
    const fade = (opacity: number): void => {
      for (const { node } of [_lb_mid_tip, _spine_tip_d2, _spine_tip_d4]) node.opacity = opacity;
    };
    fade(0);
    stopTweens(_spine_tip);
    _gp_tip.active = true;
    _spine_tip.scale = 0;
    tween(_spine_tip)
      .delay(0.3)
      .to(0.3, { scaleX: 1, scaleY: 1 })
      .call(() => {
        fade(255);
        _spine_tip_d2.repeat("ui_saoguang");
        _spine_tip_d4.repeat("ui_tsjl_xunhuan");
      })
      .delay(SECONDS.hint)
      .call(() => {
        _gp_tip.active = false;
      })
      .start();
  }

  /** Points at the prize that is still to be chosen. */
  private _playChooseEffect(): void {
    const { _spine_down } = this.ui;
    _spine_down.node.active = true;
    _spine_down.repeat(this.look.choose);
    this.after(SECONDS.hint, () => {
      _spine_down.node.active = false;
    });
  }

  private showCans(data: CansData): void {
    this.ui._lb_floor.string = i18n(this.look.tiers[data.poollayerK - 1]!.floor);
    this.ui._list_can.dataProvider = this.cansOf(data);
  }

  private cansOf(data: CansData): CanView[] {
    const looks = this.look.tiers[data.poollayerK - 1]!;
    return data.gameJarShow.map((_, i) => {
      const place = i + 1;
      const index = data.places.indexOf(place);
      return { place, looks, isBroken: index >= 0, prize: this.prizeOf(data, data.zMap[index]) };
    });
  }

  private prizeOf(data: CansData, id: number | undefined): Triple | undefined {
    const brokenCan = floorOf(this.config, data).cans.find((can) => can.id === id);
    return (brokenCan?.group === CHOSEN && choiceOn(this.config, data)) || brokenCan?.prizes[0];
  }

  // Cans

  /** Whether a can can be broken now; with `showTip` the player is told why not. */
  private isReady(showTip = true): boolean {
    if (!this.choice) {
      if (showTip) {
        PopMgr.Ins.show(i18n("请先选择这一层的心仪奖励"));
        this._playChooseEffect();
      }
      return false;
    }
    const { cost } = this.config;
    return showTip ? canPay(cost) : EntityDataLoader.Ins.checkEnough(cost);
  }

  private smash(place: number): void {
    if (this.isReady()) this.operate({ id: Operation.Break, place }, (reward) => this.crack(reward, place, () => reward.show()));
  }

  private crack(reward: HeldReward, place: number, done: (data: CansData) => void): void {
    this.whenDataArrives(reward, (data) => {
      AudioMgr.Ins.playSound(AudioConfig.UI_DigCrystal);
      this.ui._list_can.getItemCompByIndex<ActView340Item>(place - 1)?.smash(this.prizeOf(data, data.zMap.at(-1)));
      this.after(SECONDS.find, () => done(data));
    });
  }

  /** Breaks one can after another until the chosen prize is found, the player can't pay any more, or taps. */
  private smashAll(): void {
    if (!this.isReady()) return;
    const wasFound = isChoiceFound(this.config, this.data);
    const places = this.data.gameJarShow.map((_, i) => i + 1).filter((place) => !this.data.places.includes(place));
    this.isStopped = false;
    const smashOn = (reward: HeldReward, place: number): void => {
      // Touches must get through, since a tap ends the run.
      this.after(0, () => CommonModule.Ins.dispatchEvent(CommonModuleEventType.BlockTouchEvent, false));
      this.ui._btn_block.active = true;
      this.ui._btn_one_tap.node.active = false;
      this.crack(reward, place, (data) => this.after(this.look.tapSpeed, () => {
        const isOver = this.isStopped || (!wasFound && isChoiceFound(this.config, data)) || !this.isReady(false);
        const nextPlace = isOver ? undefined : places.shift();
        if (nextPlace === undefined) reward.show();
        else reward.operate({ id: Operation.Break, place: nextPlace }, (nextReward) => smashOn(nextReward, nextPlace));
      }));
    };
    const firstPlace = places.shift()!;
    this.operate({ id: Operation.Break, place: firstPlace }, (reward) => smashOn(reward, firstPlace));
  }

  private climb(): void {
    this.operate({ id: Operation.Climb }, (reward) => this.whenDataArrives(reward, (nextFloor) => {
      const { _node_scroll, _node_bg_main, list_above, _node_ui, sides, _ButtonGift, _gp_tip } = this.ui;
      list_above.dataProvider = this.cansOf(nextFloor);
      for (const node of [_node_ui, sides, _ButtonGift.node, _gp_tip]) node.active = false;
      tween(_node_scroll)
        .delay(SECONDS.beforeClimb)
        .to(SECONDS.climb, { y: -_node_bg_main.height }, { ease: ease.inOutSine })
        .call(() => this.showCans(nextFloor))
        .delay(SECONDS.afterClimb)
        .call(() => reward.show())
        .start();
    }));
  }

  // Around the cans

  private chooseBig(): void {
    const { config: { floors }, data, look: { tiers } } = this;
    openScreen(ActView340Chose, {
      floor: data.poollayerK - 1,
      floors: floors.map(({ choices }, floor) => ({
        tab: i18n(tiers[floor]!.floor), chosen: (data.chosen[floor] ?? 0) - 1,
        wishes: choices.map((reward) => ({ reward, remaining: 1, total: 0 })),
        choose: (place: number) => void this.operate({ id: Operation.Choose, floor: floor + 1, place: place + 1 }),
      })),
    });
  }

  /** Shows the floor's prizes, the best first, and how much of them has been found. */
  private showFloor(): void {
    const { config, data, look: { tiers } } = this;
    const groupOf = new Map(floorOf(config, data).cans.map(({ id, group }) => [id, group]));
    const onFloor = data.gameJarShow.map(([id]) => id);
    const items = [...new Set(groupOf.values())].sort((a, b) => a - b).flatMap((group): Chance[] => {
      const isInGroup = (id: number): boolean => groupOf.get(id) === group;
      const [type, code, num] = this.prizeOf(data, [...groupOf.keys()].findLast(isInGroup)) ?? [];
      const item = type && code ? EntityDataLoader.Ins.getDataLoader({ type, code, num }) : null;
      const total = onFloor.filter(isInGroup).length;
      const found = data.zMap.filter(isInGroup).length;
      if (!item || !total) return [];
      return [{ item, probability: `${found}/${total}`, numColor: found < total ? PRIZE_COLORS.available : PRIZE_COLORS.allFound }];
    });
    items.sort((a, b) => b.item.color - a.item.color);
    const name = i18n(tiers[data.poollayerK - 1]!.floor);
    openScreen("BagItemProbabilityView", { title: i18n("本层奖励"), groups: [{ color: 6, name, items }] });
  }
}

activity(cans)([Act.NanGuaDeng, Act.LanternKnockCan, ActCodeEnum.Act2340, ActCodeEnum.Act3340], {
  view: ActView2340,
  // Servers may leave out the places of broken cans; they are then found by the cans' ids.
  externalData: ({ gameJarShow, zMap, places }) =>
    places.length ? {} : { places: zMap.map((can) => gameJarShow.findIndex(([id]) => id === can) + 1) },
  bar: paymentItems, litBy: (code) => ActivityModule.Ins.configOf(code, cans)?.shop,
  ranks: { board: "ActView340Rank", prizes: "ActView340Reward" },
});
