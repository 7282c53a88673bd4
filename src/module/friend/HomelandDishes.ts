import { TimerComponent } from "@/component/ui/TimerComponent";
import { FriendCansLO } from "@/config/friend";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIUtils } from "@/core/utils/UIUtils";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { CanInfo_Friend_S2C as Dish } from "@/proxy/proto/FriendProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { DishState, dishState } from "@/rules/friend";
import { afterBattle } from "../battle/afterBattle";
import { openScreen } from "../common/openScreen";
import { findPlayer } from "../player/findPlayer";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { TittleItemComp } from "../summoner/TittleItemComp";
import { dishPicture, DishSlot, sparkle } from "./DishSlot";
import { CanBgMap } from "./FriendCanType";
import { FriendEventType as Event, FriendModule } from "./FriendModule";
import type { HomeVisit } from "./HomeVisit";
import { openHeldDish } from "./openHeldDish";

/** Background of a dish's name, unless the dish is free. */
const PLATE = "resources/new_ui/common/common_frame/common_img_zlheidi.png";
const TEXT_COLORS = { ready: 0x60ea50, free: 0xffffff };

/** The dish of a homeland with its holder, and at home the dishes that the player holds. */
@RefClass
export class HomelandDishes extends bind(BaseComponent<HomeVisit>, {
  slots: Node,
  gp_can0: DishSlot,
  gp_can1: DishSlot,
  gp_can2: DishSlot,
  left_can: GameButton,
  can_img: GameSprite,
  can_eff: GameSpine,
  can_plate: GameSprite,
  can_name: GameLabel,
  can_time: TimerComponent,
  bubble: Node,
  lb_bubble: GameLabel,
  occupant: Node,
  occupant_model: GameSpine,
  occupant_name_lb: GameLabel,
  tittleItem: TittleItemComp,
}) {
  /** The dish of a player who is no friend. */
  private _otherCanInfo: Dish | undefined;

  private get slotList(): DishSlot[] {
    return [this.ui.gp_can0, this.ui.gp_can1, this.ui.gp_can2];
  }

  override onEnable(): void {
    this.slotList.forEach((slot, i) => this.onPress(slot, () => openHeldDish(i)));
    this.onPress(this.ui.left_can, this.openLeftCan);
    this.listen(FriendModule.Ins, [Event.INFO_UPDATE, Event.CAN_UPDATE], afterBattle(this, () => {
      if (this.data) this.draw();
    }));
    // Taking a dish costs energy.
    this.listen(FriendModule.Ins, Event.POWER_INFO_UPDATE, afterBattle(this, () => {
      if (this.data) this.showBubble();
    }));
    this.listen(FriendModule.Ins, Event.GetPlayerCanInfo, (_event, [_request, { petCanInfo }]) => {
      if (!this.data || petCanInfo?.playerId !== this.data.playerId || this.isMyHome) return;
      this._otherCanInfo = petCanInfo.canInfo;
      this.showDish();
    });
  }

  /** Clears the previous homeland's dish at once. */
  override setData(visit: HomeVisit): void {
    super.setData(visit);
    this._otherCanInfo = undefined;
    this.draw();
  }

  private get isMyHome(): boolean {
    return this.data.playerId === PlayerModule.Ins.playerId;
  }

  private get dish(): Dish | undefined {
    return FriendModule.Ins.getCanByPlayerId(this.data.playerId)?.canInfo ?? this._otherCanInfo;
  }

  private draw(): void {
    const { playerId } = this.data;
    const { selfCans } = FriendModule.Ins;
    this.ui.slots.active = this.isMyHome;
    this.slotList.forEach((slot, i) => {
      slot.data = selfCans[i]?.canInfo;
    });
    this.showDish();
    if (!this.isMyHome && !FriendModule.Ins.getCanByPlayerId(playerId)?.canInfo) FriendModule.Ins.getOtherCanInfo(playerId, 0);
  }

  private showDish(): void {
    const { left_can, can_img, can_eff, can_plate, can_name, can_time } = this.ui;
    const { dish } = this;
    const now = TimerManager.Ins.getServerTime();
    const state = dishState(dish, now);
    const { level = 0, playerId, openDt = 0, refreshDt = 0 } = dish ?? {};
    const row = FriendCansLO.get(level);
    const isMine = !!playerId && playerId === PlayerModule.Ins.playerId;
    const isMaking = state === DishState.Making;
    const isFree = state === DishState.Free;
    const readyDt = isMaking ? refreshDt : openDt;
    left_can.node.active = state !== DishState.None;
    can_img.source = dishPicture(level, isMaking);
    can_eff.node.active = !isMaking || ZoneUtils.Ins.area === ZoneType.JA;
    if (can_eff.node.active) can_eff.repeat(isMaking ? "ui_shousi_hanqi" : sparkle());
    can_plate.node.active = isMaking || !(this.isMyHome && isMine);
    can_plate.source = isFree ? CanBgMap[row?.color ?? 0]! : PLATE;
    can_name.node.active = isFree || readyDt <= now;
    can_name.string = i18n(isFree ? (row?.name ?? "") : "可领取");
    can_name.node.color = isFree ? TEXT_COLORS.free : TEXT_COLORS.ready;
    can_time.node.active = !can_name.node.active;
    if (can_time.node.active) can_time.setLeftTime(readyDt - now, this.showDish, this);
    UIUtils.wag(can_img.node, isFree);
    this.showBubble();
    this.showOccupant();
    findPlayer(this, isMaking ? undefined : playerId, ({ baseInfo }) => this.showOccupant(baseInfo), { maxAgeSeconds: 180 });
  }

  /** Offers the dish, if the player can take it. */
  private showBubble(): void {
    const { dish, ui: { bubble, lb_bubble } } = this;
    const isFree = dishState(dish, TimerManager.Ins.getServerTime()) === DishState.Free;
    const isHeldByAnother = !!dish?.playerId && dish.playerId !== PlayerModule.Ins.playerId;
    const isOffered = isFree || (isHeldByAnother && !this.isMyHome);
    bubble.active = isOffered && FriendModule.Ins.canTake(dish, { showsReason: false });
    lb_bubble.string = i18n(isFree ? "可享用" : "可抢夺");
    UIUtils.wag(bubble, bubble.active);
  }

  private showOccupant(player?: BaseInfo_GameDef_S2C): void {
    const { occupant, occupant_model, occupant_name_lb, tittleItem } = this.ui;
    occupant.active = !!player;
    if (!player) return;
    occupant_model.source = SummonerUtils.getSummonerSkinPath(player.dermaCode ?? 0);
    occupant_model.repeat("daiji");
    occupant_name_lb.string = player.name ?? "";
    tittleItem.node.active = !!player.titleCode;
    tittleItem.setCode(player.titleCode ?? 0);
  }

  openLeftCan(): void {
    const { dish } = this;
    if (!FriendModule.Ins.canTake(dish, { includesFinished: true })) return;
    openScreen("FriendCanInfoPanel", { canInfo: dish!, ownerId: this.data.playerId });
  }
}
