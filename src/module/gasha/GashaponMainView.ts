import { GashaponEntryLO } from "@/config/gashapon";
import { AdvButtonComponent } from "@/component/ui/AdvButtonComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { SkipSwitch } from "@/component/ui/SkipSwitch";
import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { ADV_FUNTION_NAME, BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { BaseView } from "@/core/view/BaseView";
import { registerGame } from "@/core/view/running";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import {
  EEntityType_Common_Enum as Entity, GashaponType_Common_Enum as Type, MODULE_Common_Enum as Feature,
} from "@/proxy/proto/CommonProto";
import type { MakeGashaponR_Gashapon_S2C } from "@/proxy/proto/GashaponProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { GashaponProxy } from "@/proxy/proxy/GashaponProxy";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { askFirst } from "../common/CommonTipsDialog";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { EntityDataParser, rewardPorts } from "../common/entites/EntityDataParser";
import type { ServerRewardList } from "../common/entites/ServerRewardList";
import type { IEntityDataLoader } from "../common/entites/entities";
import { RewardList } from "../common/entites/RewardList";
import { requestOnce } from "../common/once";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { GashaponConfig, kindOf } from "./GashaConfig";
import { EGashaEventType, GashaponModule, PLAIN_TICKETS, TO_TOYS } from "./GashaponModule";
import { GashaponShowcase } from "./GashaponShowcase";

/** Storage key of the choice to skip the animation. */
const SKIP_KEY = "GashaponSkip";
/** Pictures of the capsule by quality; blue for all others. */
const CAPSULES: Readonly<Record<number, string>> = { 5: "orange", 6: "red", 7: "red" };

/** The pet shop: capsules with new heroes, one or ten at a time. */
@RefClass
export class GashaponMainView extends bind(BaseView, {
  resourceBar: ResourceBarComponent,
  machine: Node,
  capsule: GameSprite,
  btn_once: ColorCostBtnComponent,
  btn_ten: ColorCostBtnComponent,
  btn_close: GameButton,
  btn_detail: GameButton,
  btn_toy: CommonButtonComponent,
  btn_kind: CommonButtonComponent,
  lb_free: TimerComponent,
  lb_sure: GameLabel,
  togg_skip: SkipSwitch,
  adv: AdvButtonComponent,
  showcase: GashaponShowcase,
}) {
  override skinName = "gacha/prefabs/gashaponMainView";
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private _curType = Type.High;
  /** Whether a draw is being shown. */
  private _playing = false;
  private removeDots: () => void = () => {};

  override initRunData(): void {
    this._curType = Type.High;
    if (!kindOf(this._curType)?.Once) return PopMgr.Ins.show(i18n("找不到招募配置"));
    AudioMgr.Ins.playBgm(AudioConfig.StoreBgm);
    if (!GashaponModule.Ins.hasDrawn) SDKMgr.Ins.nodeRecord(ReportType.FirstEnterGashaponView);
  }

  override addEvents(): void {
    const { btn_once, btn_ten, btn_close, btn_detail, btn_toy, btn_kind } = this.ui;
    this.onPress(btn_once, () => this.recruitOne());
    this.onPress(btn_ten, () => this.recruit(10));
    this.onPress(btn_close, this.quit);
    this.onPress(btn_detail, () => openScreen("GashaponDetailPanel", { type: this._curType }));
    this.onPress(btn_toy, () => {
      if (UnlockMgr.Ins.checkPass(Feature.ToyMaker, true).allow) openScreen("ToyMakerView");
    });
    this.onPress(btn_kind, () => {
      if (!this._playing) this.showKind(this._curType === Type.High ? Type.Lower : Type.High);
    });
    this.listen(GashaponModule.Ins, EGashaEventType.GASHA_RESPONSE, this.onResponse);
    this.listen(GashaponModule.Ins, EGashaEventType.INFO_UPDATE, () => {
      this.showCosts();
      this.updateAd();
    });
    this.listen(GashaponModule.Ins, EGashaEventType.toggleEvent, this.showToggle);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.showCosts);
    this.listen(CommonModule.Ins, CommonModuleEventType.UnlockTypeUpdate, this.showToyShop);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.OnNewDayPush, () => this.ui.showcase.refresh());
    this.undo(() => this.removeDots());
    this.undo(registerGame(() => this._playing));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.gashapon10, btn_ten.node, { x: 100, y: 34 }));
    this.undo(NoticeMgr.Ins.addNoticeListener(TO_TOYS, btn_toy.node, { x: 62, y: 20 }));
  }

  override updateView(): void {
    this._playing = false;
    GashaponModule.Ins.temData = undefined;
    this.ui.capsule.node.active = false;
    this.showToggle();
    this.showKind(this._curType);
    this.showToyShop();
    this.updateAd();
    this.ui.showcase.refresh();
  }

  override quit(): void {
    if (!this._playing) this.close();
  }

  override onClose(): void {
    AudioMgr.Ins.stopBgm(true);
  }

  private showToyShop(): void {
    this.ui.btn_toy.color = UnlockMgr.Ins.checkPass(Feature.ToyMaker).allow ? BTN_COLOR.SMALL_BLUE : BTN_COLOR.SMALL_GREY;
  }

  private showToggle(): void {
    this.ui.togg_skip.data = SKIP_KEY;
  }

  // The kinds of draws, and their prices

  /** Switches between fine and plain draws. The latter are only offered while the player has plain contracts. */
  private showKind(type: Type): void {
    const { resourceBar, btn_kind, btn_detail, lb_sure } = this.ui;
    this._curType = type;
    const isFine = type === Type.High;
    this.showDots({ isFine });
    resourceBar.setData({ data: resourcesOf(type) });
    btn_kind.string = isFine ? i18n("普通招募") : i18n("高级招募");
    btn_detail.node.active = isFine;
    lb_sure.string = isFine ? i18n("招募10次必得红将") : i18n("招募券可换来狗将碎片");
    this.showCosts();
  }

  /** The selected kind's red dot is on its draw, the other one's on the button that selects it. */
  private showDots({ isFine }: { isFine: boolean }): void {
    const { btn_once, btn_kind } = this.ui;
    const [selectedDot, otherDot] = isFine ? [NoticeType.gashapon1, PLAIN_TICKETS] : [PLAIN_TICKETS, NoticeType.gashapon1];
    this.removeDots();
    const removeSelected = NoticeMgr.Ins.addNoticeListener(selectedDot, btn_once.node, { x: 100, y: 34 });
    const removeOther = NoticeMgr.Ins.addNoticeListener(otherDot, btn_kind.node, { x: 70, y: 28 });
    this.removeDots = () => {
      removeSelected();
      removeOther();
    };
  }

  private showCosts(): void {
    const { btn_once, btn_ten, btn_kind, lb_free } = this.ui;
    const { freeDt } = GashaponModule.Ins;
    btn_once.cost = this.costOf(1);
    if (this.isFree) btn_once.showCondition(i18n("免费"));
    btn_ten.cost = this.costOf(10);
    btn_kind.node.active = this._curType !== Type.High || GashaponModule.Ins.hasTicket(GashaponConfig.Low.Once);
    lb_free.node.active = this._curType === Type.High && !!freeDt;
    lb_free.decorate = (time) => (this.isFree ? i18n("本次免费") : i18n`${time}后免费`);
    const remainingSeconds = Math.max(freeDt - TimerManager.Ins.getServerTime(), 0);
    lb_free.setLeftTime(remainingSeconds, remainingSeconds ? this.showCosts : undefined, this, Countdown.DaysAndHours);
  }

  private get isFree(): boolean {
    return this._curType === Type.High && GashaponModule.Ins.isFree;
  }

  /** Returns the price in contracts, or in diamonds if there are too few contracts. */
  private costOf(times: number): IEntityDataLoader | undefined {
    const kind = kindOf(this._curType);
    const entry = GashaponEntryLO.get((times > 1 ? kind?.Ten : kind?.Once) ?? 0);
    if (!entry) return undefined;
    const [contracts] = entry.itemCosts.triples;
    const [diamonds] = entry.moneyCosts.triples;
    const hasContracts = contracts && EntityDataLoader.Ins.checkEnough([contracts]);
    const [type, code, num] = (hasContracts ? contracts : (diamonds ?? contracts))!;
    return EntityDataLoader.Ins.getDataLoader({ type, code, num });
  }

  // Drawing

  private recruitOne(): void {
    if (!this.isFree) return this.recruit(1);
    if (!this._playing) this.requestDraw({ code: GashaponConfig.High.Once, isFree: true });
  }

  private recruit(times: number): void {
    const entity = this.costOf(times);
    if (!entity || this._playing) return;
    const cost = [[entity.type, entity.code, entity.num]];
    if (!EntityDataLoader.Ins.checkEnough(cost, true)) return;
    const { Once, Ten } = kindOf(this._curType)!;
    const draw = (): void => this.requestDraw({ code: times > 1 ? Ten : Once });
    if (entity.type === Number(Entity.EEntityTypeItem)) draw();
    else askFirst({ cost, costTips: i18n`，招募${times}次？`, cb: true, source: "GashaponMainView" }, draw);
  }

  /** Sends one request at a time, as a second result would replace the first. */
  private requestDraw(draw: { code: number; isFree?: boolean }): void {
    requestOnce("draw", () => GashaponProxy.Ins.MakeGashaponRequest(draw));
  }

  private onResponse(_event: number, [reply]: EventArgs): void {
    const reward = EntityDataParser.Ins.takeReward(reply.clientReward);
    // Also counts if the player leaves before it's shown.
    this.undo(() => reward.handleClientReward());
    if (this.ui.togg_skip.isOn) this.showResult(reply, reward);
    else this.playMachine(reply, () => this.showResult(reply, reward));
  }

  /** Shakes the machine, until a capsule in the colour of the best result comes out. */
  private playMachine({ results }: MakeGashaponR_Gashapon_S2C, done: () => void): void {
    const { machine, capsule } = this.ui;
    this._playing = true;
    // For a draw from the reward window, which would cover the machine.
    UIMgr.Ins.close("CommonRewardView");
    const colorOf = (type = 0, code = 0): number => EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.color ?? 0;
    const colors = [...(results ?? [])].map(({ type, code }) => colorOf(type, code));
    capsule.source = `gacha/new_ui/capsule_${CAPSULES[Math.max(...colors)] ?? "blue"}`;
    Object.assign(capsule.node, { active: false, x: 92, y: -246, scaleX: 0.4, scaleY: 0.4 });
    AudioMgr.Ins.playSound(AudioConfig.UI_Click_1);
    shake(machine, () => {
      capsule.node.active = true;
      tween(capsule.node)
        .to(0.45, { x: 0, y: -426, scaleX: 1.5, scaleY: 1.5 }, { ease: ease.outBack })
        .to(0.12, { scaleX: 1.7, scaleY: 1.3 })
        .to(0.12, { scaleX: 1.3, scaleY: 1.8 })
        .call(done)
        .start();
    });
  }

  private showResult(reply: MakeGashaponR_Gashapon_S2C, serverReward: ServerRewardList): void {
    this._playing = false;
    this.ui.capsule.node.active = false;
    const { Ins } = GashaponModule;
    Ins.effectPlayDone = true;
    Ins.temData = undefined;
    const numbers = [...(reply.results ?? [])].flatMap(({ type = 0, code = 0, num = 0 }) => [type, code, num]);
    rewardPorts.show({
      entityList: new RewardList(numbers),
      converted: convertedOf(reply),
      serverReward,
      mulConfig: {
        toggleTag: SKIP_KEY,
        toggleChangedCallBakc: () => GashaponModule.Ins.dispatchEvent(EGashaEventType.toggleEvent),
        getTip1: () => i18n("招募1次"),
        getTip2: () => i18n("招募10次"),
        getCost1: () => this.costOf(1),
        getCost2: () => this.costOf(10),
        isFree: () => this.isFree,
        confirmHandle: (times) => (times > 1 ? this.recruit(times) : this.recruitOne()),
        getResourceBarData: () => resourcesOf(this._curType),
      },
    });
  }

  // Advertisements

  private updateAd(): void {
    const { adv } = this.ui;
    adv.node.active = GashaponModule.Ins.isAdOpen;
    if (!adv.node.active) return;
    const { times = 0, lDt = 0 } = GashaponModule.Ins.getInfoByType(Type.High)?.adInfo ?? {};
    const limit = ConfigMgr.getConstValue("HighGashaponWatchAdTimes");
    const nextDt = lDt + ConfigMgr.getConstValue("HighGashaponWatchAdInterval");
    const tip = i18n("立即领取1个招募契约");
    const remaining = limit - times;
    adv.data = { place: ADV_FUNTION_NAME.GashaponTimes, remaining, limit, nextDt, tip, pauseFirst: true, waitsWithoutTip: true };
  }
}

function shake(node: Node, done: () => void): void {
  const rattle = tween(node);
  for (const angle of [5, -5, 6, -6, 4, -3, 0]) rattle.to(0.08, { angle });
  rattle.call(done).start();
}

type Resource = readonly [type: number, code: number, canBuy?: boolean];

/** Returns the currencies of a kind of draw: its contracts, then diamonds. */
function resourcesOf(drawType: Type): readonly Resource[] {
  const diamonds: Resource = [Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, true];
  const [contracts] = GashaponEntryLO.get(kindOf(drawType)?.Once ?? 0)?.itemCosts.triples ?? [];
  if (!contracts) return [diamonds];
  const [type, code] = contracts;
  return [[type, code], diamonds];
}

/** Returns the indexes of drawn heroes that were converted into something else. */
function convertedOf({ results, clientReward }: MakeGashaponR_Gashapon_S2C): Set<number> {
  const newHeroCodes = [...(clientReward?.heros ?? [])].map(({ code }) => code);
  const convertedIndexes = new Set<number>();
  [...(results ?? [])].forEach(({ type, code }, i) => {
    const newHeroIndex = newHeroCodes.indexOf(code);
    if (newHeroIndex >= 0) newHeroCodes.splice(newHeroIndex, 1);
    else if (type === Number(Entity.EEntityTypeHero)) convertedIndexes.add(i);
  });
  return convertedIndexes;
}
