import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { FishingGroundLO, FishLO } from "@/config/fishing";
import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BTN_COLOR, ITEM_COLOR_2_FRAME } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { MsgUtils } from "@/core/utils/MsgUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BaseView } from "@/core/view/BaseView";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { type IUpdate, UpdateMgr } from "@/extension/update/UpdateMgr";
import { bind } from "@/extension/view/ResBase";
import {
  EColorType_Common_Enum as Color, EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature,
} from "@/proxy/proto/CommonProto";
import { EFishingResult_Fishing_Enum as Result } from "@/proxy/proto/FishingProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { FISHERS_CARD } from "@/rules/activity/card";
import { ActivityModule } from "../../activity/ActivityModule";
import { BagModule, BagModuleEventType } from "../../bag/BagModule";
import { openScreen } from "../../common/openScreen";
import { ResourceBarComponent } from "../../common/ResourceBarComponent";
import { GMModule } from "../../gm/GMModule";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { TaskModule, TaskModuleEventType } from "../../task/TaskModule";
import { FishItemTweenComponent } from "../component/FishItemTweenComponent";
import type { FishingEntry } from "../component/FishingEntryItem";
import { FishingLine, FishingRodAction } from "../component/FishingLine";
import { FISH_COLOR_CONFIG } from "../FishingEnum";
import { FishingEventType, FishingModule, FishingStatusType, GEAR_DOTS, LANDING_SECONDS } from "../FishingModule";

/** Number of catches of a species before its records count as news. */
const MIN_CATCHES_FOR_RECORD = 5;
/** Item id that stands for energy in the purchase panel. */
const POWER_ITEM = 37000021;
/** Seconds between two updates of energy and button. */
const REFRESH_SECONDS = 0.5;

/** Buttons to the other fishing screens. */
const ENTRIES: FishingEntry[] = [
  { icon: "box", text: "鱼护", screen: "FishingBoxView", notices: [NoticeType.FishingNewBoxFish] },
  { icon: "gear", text: "渔具", screen: "FishingEquipUpgradeView", notices: GEAR_DOTS },
  { icon: "book", text: "图鉴", screen: "FishingHandBookDetailView", notices: [NoticeType.FishingHandBookEntrance] },
  { icon: "order", text: "订单", screen: "FishingDailyTaskView", notices: [NoticeType.FishingDailyTask] },
  { icon: "ground", text: "渔场", screen: "FishingGroundView", notices: [NoticeType.FishingNewGround] },
  { icon: "shop", text: "商店", screen: "FishingBaitShopView", notices: [] },
];

/** The fishing screen: the rod over the water, what the player fishes with, and the ways to all about it. */
@RefClass
export class FishingMainView extends bind(BaseView, {
  img_bg: GameSprite,
  lb_power: GameLabel,
  lb_power_time: GameLabel,
  btn_power: GameButton,
  btn_level: GameButton,
  lb_level: GameLabel,
  exp_bar: commonProgressBar,
  lb_exp: GameLabel,
  img_brocken: Node,
  btn_debug: GameButton,
  line: FishingLine,
  rod: GameSpine,
  toast: Node,
  lb_toast: GameLabel,
  lb_hint: GameLabel,
  btn_fishing: CommonButtonComponent,
  bite_sign: Node,
  btn_card: GameButton,
  btn_bait: GameButton,
  frame_bait: GameSprite,
  img_bait: GameSprite,
  lb_bait: GameLabel,
  btn_host: GameButton,
  img_host: GameSprite,
  lb_unlokc_tips: GameLabel,
  _gp_host_work: Node,
  levelUp: GameSpine,
  lb_level_up: GameLabel,
  entries: ListView,
  shells: ResourceBarComponent,
  fly: FishItemTweenComponent,
}) implements IUpdate {
  override skinName = "fishing/prefabs/fishingMainView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private biteTimer = 0;
  private sinceRefresh = 0;

  override addEvents(): void {
    const { btn_fishing, btn_host, btn_bait, btn_power, btn_level, btn_debug, btn_card } = this.ui;
    const fishing = FishingModule.Ins;
    this.onPress(btn_fishing, this.cast);
    this.onPress(btn_host, this.toggleAutomaticFishing);
    this.onPress(btn_bait, () => openScreen("FishingBaitView"));
    this.onPress(btn_power, this.buyPower);
    this.onPress(btn_level, () => openScreen("FishingLevelView"));
    this.onPress(btn_debug, this._onBtnDebugClick);
    this.onPress(btn_card, () => ActivityModule.Ins.openViewByCode(FISHERS_CARD));
    this.listen(fishing, FishingEventType.FishingInfoUpdate, this._onRefreshInfo);
    this.listen(fishing, FishingEventType.FishingStatueUpdate, this._onFishingResultHandler);
    this.listen(fishing, FishingEventType.FishingPowerInfoUpdate, this._updatePowerInfo);
    this.listen(fishing, FishingEventType.FishingExpInfoUpdate, this.onExpUpdate);
    this.listen(fishing, FishingEventType.FishingLevelInfoUpdate, this._updateFishingLevel);
    this.listen(fishing, FishingEventType.FishBaitUpdate, this.updateBait);
    this.listen(fishing, FishingEventType.FishingHostChange, this._updateFishingHost);
    this.listen(fishing, FishingEventType.FishingChangeResultUpdate, this._onRefreshInfo);
    this.listen(fishing, FishingEventType.FishingSellResultUpdate, this.onSold);
    this.listen(fishing, FishingEventType.FishingListUpdate, this.clearHook);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.updateBait);
    this.listen(TaskModule.Ins, TaskModuleEventType.TaskUpdate, this.updateBreakthrough);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.FishingNewBait, btn_bait.node, { x: 44, y: 61 }));
    // The key also lights the entrance to fishing.
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.FishingPowerFull, btn_fishing.node, { x: 156, y: 48 }));
    UpdateMgr.Ins.addUpdateHandler(this);
    this.undo(() => UpdateMgr.Ins.removeUpdateHandler(this));
    this.undo(() => this.stopBite());
  }

  override updateView(): void {
    for (const node of [this.ui.toast, this.ui.levelUp.node, this.ui.lb_level_up.node]) node.opacity = 0;
    this.ui.rod.source = "fishing/spine/fisher/fisher";
    this.ui.entries.dataProvider = ENTRIES;
    this.ui.btn_card.node.active = ActivityModule.Ins.isOpen(FISHERS_CARD);
    this.ui.btn_debug.node.active = GMModule.Ins.checkOpen();
    this.ui.shells.setData({ data: [[Entity.EEntityTypeMoney, Currency.EPropertyTypeFishGold]] });
    this._playeRodAction(FishingRodAction.Idle);
    this._onRefreshInfo();
    this._updateFishingHost();
    if (FishingModule.Ins.fishingRes) this.onStart();
    FishingModule.Ins.scheduleHostCast();
  }

  onUpdate(dt: number): void {
    this.ui.line.followHook();
    this.sinceRefresh += dt;
    if (this.sinceRefresh < REFRESH_SECONDS) return;
    this.sinceRefresh = 0;
    this._updateTime();
    this.updateButton();
  }

  // Values of the player

  _onRefreshInfo(): void {
    this.ui.img_bg.source = FishingGroundLO.get(FishingModule.Ins.fishingInfo?.sceneId ?? 1)?.bg ?? "";
    this._updatePowerInfo();
    this.updateExp();
    this.updateBait();
    this.updateHook();
    this.updateButton();
  }

  private updateHook(): void {
    const { line } = this.ui;
    const { currentfish, waitingFishing } = FishingModule.Ins;
    if (!currentfish?.uuid) return line.hideFish();
    if (waitingFishing) return;
    this._playeRodAction(FishingRodAction.SuccessIdel);
    line.showFish(currentfish);
  }

  _updatePowerInfo(): void {
    this._updateTime();
  }

  private _updateTime(): void {
    const { power, secondsToNextPower, _CONFIG_FishingMaxPower: maxPower } = FishingModule.Ins;
    this.ui.lb_power.string = `${power}/${maxPower}`;
    this.ui.lb_power_time.string = secondsToNextPower ? TimerManager.Ins.getFormatBySecond3(secondsToNextPower) : "";
  }

  /** New experience marks the end of a cast. */
  private onExpUpdate(): void {
    this.updateExp();
    this.updateButton();
  }

  private updateExp(): void {
    const { fishingInfo, level, isHostUnlocked, hostUnlockCasts } = FishingModule.Ins;
    const { fishingLevel = 1, fishingExp = 0, fishTimes = 0 } = fishingInfo ?? {};
    const { lb_level, exp_bar, lb_exp, lb_unlokc_tips, img_host } = this.ui;
    lb_level.string = i18n`渔夫等级\nLv.${fishingLevel}`;
    // The highest level has no such number.
    const expToNextLevel = level?.exp ?? 0;
    lb_exp.string = expToNextLevel ? `${fishingExp}/${expToNextLevel}` : i18n("已满级");
    exp_bar.init(expToNextLevel ? fishingExp : 1, expToNextLevel || 1);
    lb_unlokc_tips.node.active = !isHostUnlocked;
    lb_unlokc_tips.string = i18n`抛竿${fishTimes}/${hostUnlockCasts}次解锁`;
    UIUtils.setGrey(img_host.node, !isHostUnlocked);
    this.updateBreakthrough();
  }

  /** The badge pulsates while a breakthrough is due. */
  private updateBreakthrough(): void {
    const { img_brocken: badge } = this.ui;
    const fishing = FishingModule.Ins;
    const isDue = fishing.mayShow(NoticeType.FishingLevelUpgrade) && fishing.checkFishingBreakthrough();
    if (isDue === badge.active) return;
    badge.active = isDue;
    stopTweens(badge);
    if (isDue) tween(badge).to(0.5, { scaleX: 1.15, scaleY: 1.15 }).to(0.5, { scaleX: 1, scaleY: 1 }).repeat().start();
  }

  private updateBait(): void {
    const { bait, _CONFIG_FishingNormalBait: normalBait } = FishingModule.Ins;
    const item = ItemLO.get(bait);
    const { lb_bait, img_bait, frame_bait } = this.ui;
    lb_bait.string = bait === normalBait ? i18n("无限") : `x${BagModule.Ins.getItemNumByID(bait)}`;
    img_bait.source = ResPathUtils.getShuzhiPath(item?.icon ?? "");
    frame_bait.source = ITEM_COLOR_2_FRAME[item?.color ?? 1] ?? "";
  }

  _updateFishingHost(): void {
    const { hostFishing } = FishingModule.Ins;
    this.ui._gp_host_work.active = hostFishing;
    this.ui.img_host.source = `fishing/new_ui/dy_btn_tuoguan${hostFishing ? 2 : 1}`;
  }

  _updateFishingLevel(): void {
    const { levelUp, lb_level_up } = this.ui;
    AudioMgr.Ins.playSound(AudioConfig.UI_Leve_Up);
    this.updateExp();
    levelUp.node.opacity = 255;
    levelUp.source = "fishing/spine/ui_yufushengjila/ui_yufushengjila";
    levelUp.restart("ui_yufushengjila");
    levelUp.setCompleteListener(() => {
      levelUp.setCompleteListener();
      levelUp.node.opacity = lb_level_up.node.opacity = 0;
    });
    lb_level_up.node.opacity = 0;
    tween(lb_level_up.node).delay(0.5).to(0.5, { opacity: 255 }).to(1, { opacity: 0 }).start();
  }

  // A cast

  _playeRodAction(action: FishingRodAction, done?: () => void): void {
    this.ui.line.play(action, done);
    this.updateHint();
  }

  _onFishingResultHandler(_event: number, [status]: [status: FishingStatusType]): void {
    if (status === FishingStatusType.Start) this.onStart();
    else if (status === FishingStatusType.Result) this.onResult();
    else this.onReset();
    this.updateButton();
  }

  private onStart(): void {
    this.updateBait();
    this._updateTime();
    this.ui.line.hideFish();
    const { waitingFishing, waitTimeDt } = FishingModule.Ins;
    if (!waitingFishing || this.biteTimer) return;
    const secondsToBite = Math.max(waitTimeDt - TimerManager.Ins.getServerTime(), 0);
    this.biteTimer = TimeMgr.Ins.callLater(secondsToBite, () => this.bite());
    AudioMgr.Ins.playSound(AudioConfig.Fish_Cast);
    this._playeRodAction(FishingRodAction.Attack);
  }

  private bite(): void {
    this.biteTimer = 0;
    AudioMgr.Ins.playSound(AudioConfig.Fish_Bite);
    this._playeRodAction(FishingRodAction.Hit, () => this._playeRodAction(FishingRodAction.Pull));
    const fish = FishingModule.Ins.fishingRes?.fishingInfo?.fish;
    if (!fish) return;
    this.ui.line.showShadow(fish);
    this.updateButton();
  }

  private onResult(): void {
    this.stopBite();
    const reply = FishingModule.Ins.fishingRes;
    if (!reply) return;
    this.ui.line.hideShadow();
    if (reply.result === Result.Success) this.land(reply.fishingInfo!.fish!);
    else if (reply.result === Result.Break) this.lose(FishingRodAction.BreakLine, i18n("鱼线断了"));
    else this.lose(FishingRodAction.RunAway, i18n("鱼逃跑了"));
  }

  private land(fish: Fish): void {
    AudioMgr.Ins.playSound(AudioConfig.Fish_Catch);
    this.ui.line.showFish(fish);
    this._playeRodAction(FishingRodAction.Success);
    this.showCatch(fish);
  }

  private lose(action: FishingRodAction, text: string): void {
    AudioMgr.Ins.playSound(AudioConfig.Fish_Lost);
    this._playeRodAction(action);
    this._fishingToast(text);
  }

  /** Opens a panel for new species, rare fish and records. Other catches, and all automatic ones, get a short message. */
  private showCatch(fish: Fish): void {
    const { code = 0, size = 0 } = fish;
    const { name = "", color = 1 } = FishLO.get(code) ?? {};
    const { num = 0, size: largest = 0 } = FishingModule.Ins.fishingHistoryInfoMap.getValue(code) ?? {};
    const isRecord = num > MIN_CATCHES_FOR_RECORD && size >= largest;
    const isNews = num === 1 || color >= Color.EColorTypePurple || isRecord;
    if (FishingModule.Ins.hostFishing || !isNews) {
      return this._fishingToast(i18n`${name} ${size}厘米`, parseColor(FISH_COLOR_CONFIG[color]!.color));
    }
    this.after(LANDING_SECONDS, () => {
      if (!FishingModule.Ins.waitingFishing) openScreen("FishDetailView", fish);
    });
  }

  /** Lets the earned shells fly to the counter. */
  private onSold(_event: number, [price]: [price: readonly Triple[]]): void {
    const { fly, line, shells } = this.ui;
    const [_type, _code, num = 0] = price[0] ?? [];
    if (!num) return;
    fly.setAddPosition(shells.node);
    fly.fly(num, line.ui.fish.node);
  }

  private onReset(): void {
    this.stopBite();
    this.ui.line.hideShadow();
    this.ui.line.hideFish();
    this._playeRodAction(FishingRodAction.Idle);
  }

  private stopBite(): void {
    TimeMgr.Ins.remove(this.biteTimer);
    this.biteTimer = 0;
  }

  /** Clears the hook after the fish was sold or put into the box. */
  private clearHook(): void {
    const { line } = this.ui;
    const { currentfish, fishingRes } = FishingModule.Ins;
    if (line.action !== FishingRodAction.SuccessIdel || currentfish || fishingRes) return;
    line.hideFish();
    this._playeRodAction(FishingRodAction.Idle);
  }

  private _fishingToast(text: string, color = 0xffffff): void {
    const { toast, lb_toast } = this.ui;
    lb_toast.string = text;
    lb_toast.node.color = color;
    stopTweens(toast);
    toast.opacity = 255;
    tween(toast).delay(1.2).to(0.4, { opacity: 0 }).start();
  }

  // Buttons

  private updateButton(): void {
    const { btn_fishing, bite_sign, line } = this.ui;
    const { waitingFishing } = FishingModule.Ins;
    this.updateHint();
    const isPulling = waitingFishing && line.isPulling;
    btn_fishing.node.active = !isPulling;
    bite_sign.active = isPulling;
    btn_fishing.enabled = !waitingFishing;
    btn_fishing.string = waitingFishing ? i18n("等待上钩") : i18n("抛 竿");
    btn_fishing.color = waitingFishing ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
  }

  private updateHint(): void {
    this.ui.lb_hint.node.active = this.ui.line.action === FishingRodAction.Idle && !FishingModule.Ins.waitingFishing;
  }

  private cast(): void {
    const fishing = FishingModule.Ins;
    if (fishing.waitingFishing) return;
    fishing.startFishing();
    this.updateButton();
    if (fishing.power > 0 && !fishing.waitingFishing && fishing.isBaitUsedUp(fishing.bait)) openScreen("FishingBaitView");
  }

  private toggleAutomaticFishing(): void {
    const fishing = FishingModule.Ins;
    if (fishing.hostFishing) fishing.hostFishing = false;
    else if (fishing.isHostUnlocked) openScreen("FishingHostView");
    else MsgUtils.Ins.addMidMsg(i18n`抛竿${fishing.hostUnlockCasts}次后解锁自动钓鱼`);
  }

  private _onBtnDebugClick(): void {
    openScreen("FishDebugView");
  }

  private buyPower(): void {
    openScreen("CommonBuyTimesPanel", {
      itemCfg: { type: Entity.EEntityTypeItem, code: POWER_ITEM, num: ConfigMgr.getConstJson<number>("FishingBuyPower") ?? 1 },
      moduleId: Feature.FishPower,
      get hasBuyNum() {
        return FishingModule.Ins.fishingInfo?.buyTimes ?? 0;
      },
      maxBuyNum: ConfigMgr.getConstJson<number>("FishingBuyPowerLimit") ?? 99,
      buyCB: (num) => FishingProxy.Ins.BuyPowerRequest({ num }),
    });
  }
}
