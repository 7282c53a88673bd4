import { TimerComponent } from "@/component/ui/TimerComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { FriendCansLO } from "@/config/friend";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { PublicPlayerInfo_PlayerInfo_S2C as PublicPlayer } from "@/proxy/proto/PlayerInfoProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { DishState, dishState, openingCosts } from "@/rules/friend";
import { ownRows } from "@/rules/rows";
import { askFirst } from "../common/CommonTipsDialog";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { showEnergyCost } from "../friendPet/showEnergyCost";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { findPlayer } from "../player/findPlayer";
import { PlayerModule } from "../player/PlayerModule";
import { askToClean } from "./askToClean";
import { dishPicture } from "./DishSlot";
import { changedDish, type DishOffer } from "./FriendCanFormationView";
import { FriendEventType, FriendModule } from "./FriendModule";

/** Returns the player's dish of a level; there is at most one. */
const heldDish = (level: number | undefined) => FriendModule.Ins.selfCans.find(({ canInfo }) => canInfo.level === level)?.canInfo;

/** Details of a dish: its possible content, its holder, and the player's options. */
@RefClass
export class FriendCanInfoPanel extends bind(BasePanel, {
  lb_title: GameLabel,
  img_dish: GameSprite,
  rewards: ListView,
  holder: Node,
  holder_head: PlayerHeadDataComponent,
  holder_name: GameLabel,
  lb_state: GameLabel,
  lb_time: TimerComponent,
  _btn_capture: ColorCostBtnComponent,
  _btn_giveup: CommonButtonComponent,
  _btn_speedUp: ColorCostBtnComponent,
}) {
  static override readonly demo = (): DishOffer => ({
    canInfo: { level: 4, playerId: PlayerModule.Ins.playerId, openDt: TimerManager.Ins.getServerTime() + 3000 }, ownerId: 121,
  });

  override skinName = "friend/prefabs/friendCanInfoPanel";
  private offer!: DishOffer;

  override addEvents(): void {
    const { _btn_capture, _btn_giveup, _btn_speedUp } = this.ui;
    this.onPress(_btn_capture, this.onBtnCaptureCanTap);
    this.onPress(_btn_giveup, this.onBtnGiveupTap);
    this.onPress(_btn_speedUp, this.onBtnSpeedUpTap);
    this.listen(FriendModule.Ins, [FriendEventType.CAN_UPDATE, FriendEventType.GetPlayerCanInfo], () => {
      const dish = changedDish(this.offer);
      if (!dish) return;
      // The player's three slots don't tell in whose homeland a dish stands, so its news can't be followed from there.
      const myId = PlayerModule.Ins.playerId;
      if (this.offer.canInfo.playerId === myId && this.offer.ownerId === myId) this.close();
      else this.updateView({ ...this.offer, canInfo: dish });
    });
  }

  override updateView(offer: DishOffer): void {
    this.offer = offer;
    const { lb_title, img_dish, rewards, holder, holder_name, lb_state, lb_time, _btn_capture, _btn_giveup, _btn_speedUp } = this.ui;
    const { canInfo: dish } = offer;
    const { level = 0, playerId, openDt = 0 } = dish;
    const row = FriendCansLO.get(level);
    const now = TimerManager.Ins.getServerTime();
    const isMine = !!playerId && playerId === PlayerModule.Ins.playerId;
    const isWaiting = dishState(dish, now) === DishState.Occupied;
    lb_title.string = i18n(row?.name ?? "");
    img_dish.source = dishPicture(level);
    rewards.dataProvider = GeneralConfig.convertRewardList(row?.showRewards);
    holder.active = !!playerId;
    holder_name.string = "";
    if (playerId) lb_state.string = i18n(isWaiting ? "享用倒计时" : "可领取");
    else lb_state.string = i18n("无人占领");
    lb_time.node.active = isWaiting;
    if (isWaiting) lb_time.setLeftTime(openDt - now, () => this.updateView(this.offer));
    _btn_capture.node.active = !isMine;
    _btn_capture.string = i18n(playerId ? "抢 夺" : "占 领");
    showEnergyCost(_btn_capture, FriendModule.Ins.takePowerCost);
    _btn_giveup.node.active = isMine;
    _btn_speedUp.node.active = isMine;
    _btn_speedUp.cost = openingCosts(dish, now, ownRows);
    findPlayer(this, playerId, (player) => this.showHolder(player), { maxAgeSeconds: 180 });
  }

  private showHolder({ baseInfo }: PublicPlayer): void {
    this.ui.holder_head.setData({ baseInfo });
    this.ui.holder_name.string = baseInfo?.name ?? "";
  }

  /** Friends' rows open this panel for any dish, so only this tells whether it can be taken. */
  onBtnCaptureCanTap(): void {
    if (FriendModule.Ins.canTake(this.offer.canInfo)) openScreen("FriendCanFormationView", this.offer);
  }

  onBtnGiveupTap(): void {
    const { level } = this.offer.canInfo;
    askFirst({ commonTips: i18n("确定要放弃这份料理吗？"), isDue: () => !!heldDish(level) }, () => {
      FriendProxy.Ins.GiveUpCanRequest({ level });
      this.close();
    });
  }

  onBtnSpeedUpTap(): void {
    const damage = FriendModule.Ins.getMyDisturbInfo();
    if (!damage || damage.beDisturbFlagDic.length) return askToClean(PlayerModule.Ins.playerId, () => this.close());
    const { level } = this.offer.canInfo;
    const cost = openingCosts(this.offer.canInfo, TimerManager.Ins.getServerTime(), ownRows);
    const open = (): void => {
      if (!EntityDataLoader.Ins.checkEnough(cost, true)) return;
      FriendProxy.Ins.OpenCanRequest({ level });
      this.close();
    };
    // Opening a finished dish is free.
    const isDue = (): boolean => (heldDish(level)?.openDt ?? 0) > TimerManager.Ins.getServerTime();
    if (cost.length) askFirst({ cost, costTips: i18n("立即享用该料理"), isDue }, open);
    else open();
  }
}
