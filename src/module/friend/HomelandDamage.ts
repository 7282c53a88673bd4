import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { onReconnected } from "@/core/manager/reconnect";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { escapeRichText } from "@/engine/richText";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameSpine } from "@/extension/game/GameSpine";
import { playOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { FriendDisturbType_Friend_Enum as Thing } from "@/proxy/proto/FriendProto";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { askFirst } from "../common/CommonTipsDialog";
import { openScreen, stillHere } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { askToClean, energyCost } from "./askToClean";
import { FriendEventType as Event, FriendModule } from "./FriendModule";
import { FriendHomelandMainViewOpenWay as Way } from "./FriendViewType";
import type { HomeVisit } from "./HomeVisit";
import { findNeighbours, type Neighbours } from "./neighbours";

/** For each thing: name of its widget, and the clips of new, lasting and cleaned damage. */
const ANIMATIONS = {
  [Thing.Sofa]: { widget: "ui_cj_eff", damage: "ui_cj", lasting: "ui_cj3", cleaning: "ui_cj5_xf" },
  [Thing.Wall]: { widget: "ui_cj2_eff", damage: "ui_cj2", lasting: "ui_cj4", cleaning: "ui_cj5_xf2" },
  [Thing.Floor]: { widget: "ui_jiayuan_eff", damage: "ui_jiayuan", lasting: "ui_jiayuan2", cleaning: "ui_jiayuan3_ql" },
  [Thing.Wall2]: { widget: "ui_ljt_eff", damage: "ui_ljt", lasting: "ui_ljt2", cleaning: "ui_ljt_qj" },
} as const;
const THINGS = [Thing.Sofa, Thing.Wall, Thing.Floor, Thing.Wall2] as const;

/** The state of a homeland, buttons to damage and clean it, and arrows to the next one. */
@RefClass
export class HomelandDamage extends bind(BaseComponent<HomeVisit>, {
  trouble_btn: GameButton,
  touch_to_clean: GameButton,
  environment_pro_bar: commonProgressBar,
  trouble_plate: Node,
  trouble_intervaltime_lb: TimerComponent,
  ui_cj_eff: GameSpine,
  ui_cj2_eff: GameSpine,
  ui_jiayuan_eff: GameSpine,
  ui_ljt_eff: GameSpine,
  left_btn: GameButton,
  right_btn: GameButton,
}) {
  /** Ends the animation under way. */
  private stop = (): void => {};

  override onEnable(): void {
    const { trouble_btn, touch_to_clean, left_btn, right_btn } = this.ui;
    const homelands = FriendModule.Ins;
    this.onPress(trouble_btn, this.disturb);
    this.onPress(touch_to_clean, this.clean);
    this.onPress(left_btn, () => this.openNeighbour("previous", Way.L2R));
    this.onPress(right_btn, () => this.openNeighbour("next", Way.R2L));
    NoticeMgr.Ins.addNoticeListener(NoticeType.Friend_DisturbTimes, trouble_btn.node, { x: 30, y: 30, scale: 0.6 });
    this.listen(homelands, Event.DisturbInfoUpdate, (_event, [owner]) => {
      if (owner === this.data?.playerId) this.show();
      homelands.handleCacheDisturbOrClientReward(true);
    });
    this.listen(homelands, Event.DisturbRResponse, (_event, [owner, type]) => {
      if (owner !== this.data?.playerId) return;
      this.show();
      this.play([type as Thing], "damage");
    });
    this.listen(homelands, Event.ClearHomeRResponse, (_event, [owner, types]) => {
      if (owner !== this.data?.playerId) return;
      this.show();
      this.play([...types].reverse() as Thing[], "cleaning");
    });
    this.undo(onReconnected(() => {
      // The own homeland's damage comes by itself.
      if (this.data && !this.isMyHome) this.requestDamage();
    }));
  }

  override onDisable(): void {
    this.stop();
    NoticeMgr.Ins.removeNoticeListener(NoticeType.Friend_DisturbTimes, this.ui.trouble_btn.node);
  }

  override setData(visit: HomeVisit): void {
    super.setData(visit);
    this.stop();
    const { left_btn, right_btn, trouble_btn } = this.ui;
    trouble_btn.node.active = !this.isMyHome;
    left_btn.node.active = right_btn.node.active = false;
    this.show();
    this.requestDamage();
    if (this.isMyHome) return;
    findNeighbours(visit, ({ previous, next }) => {
      if (this.data !== visit) return;
      left_btn.node.active = !!previous;
      right_btn.node.active = !!next;
    });
  }

  private requestDamage(): void {
    const { playerId } = this.data;
    FriendProxy.Ins.GetDisturbInfoRequest({ playerId }, [{ playerId }]);
  }

  private get isMyHome(): boolean {
    return this.data.playerId === PlayerModule.Ins.playerId;
  }

  private get damage() {
    return FriendModule.Ins.getDisturbInfoByPlayerId(this.data.playerId);
  }

  /** Seconds until the homeland can be damaged again. */
  private get protectedSeconds(): number {
    return Math.max((this.damage?.disturbInfo?.beDisturbDt ?? 0) - TimerManager.Ins.getServerTime(), 0);
  }

  private show(): void {
    const { ui, damage, protectedSeconds } = this;
    ui.environment_pro_bar.init(damage?.disturbInfo?.enviromentHp ?? 0, ConfigMgr.getConstValue("FriendEnviromentHpMax"));
    ui.trouble_plate.active = protectedSeconds > 0;
    if (protectedSeconds) {
      ui.trouble_intervaltime_lb.setLeftTime(protectedSeconds, () => {
        ui.trouble_plate.active = false;
      });
    }
    for (const thing of THINGS) {
      const { widget, lasting } = ANIMATIONS[thing];
      const spine = ui[widget];
      const isDamaged = !!damage?.beDisturbFlagDic.contains(thing);
      spine.node.opacity = isDamaged ? 255 : 0;
      spine.timeScale = 1;
      if (isDamaged) spine.repeat(lasting);
    }
    // Without damage, taps reach the dishes and pets behind the button.
    ui.touch_to_clean.node.active = !!damage?.beDisturbFlagDic.length;
  }

  /** Plays the animations one after the other. The reward is paid after the first. */
  private play([thing, ...nextThings]: readonly Thing[], change: "damage" | "cleaning"): void {
    if (!thing) return;
    this.stop();
    const animation = ANIMATIONS[thing];
    const spine = this.ui[animation.widget];
    spine.node.opacity = 255;
    spine.timeScale = change === "cleaning" ? 2.5 : 1;
    this.stop = playOnce(spine, animation[change], () => {
      this.stop = () => {};
      this.show();
      FriendModule.Ins.handleCacheDisturbOrClientReward(true);
      this.play(nextThings, change);
    });
  }

  private disturb(): void {
    const { damage, protectedSeconds } = this;
    const { playerId } = this.data;
    const cost = ConfigMgr.getConstValue<number>("FriendDisturbUsePower");
    if (this.isMyHome) return PopMgr.Ins.show(i18n("不能捣乱自己的家园"));
    if ((damage?.beDisturbFlagDic.length ?? 0) >= THINGS.length) return PopMgr.Ins.show(i18n("该家园已被破坏4次,无法继续破坏"));
    if (damage && !damage.disturbInfo?.enviromentHp) return PopMgr.Ins.show(i18n("TA环境度为零，无法捣乱"));
    if (protectedSeconds) return PopMgr.Ins.show(i18n`该家园正遭到破坏，请${TimerManager.Ins.getFormatBySecond3(protectedSeconds)}再来`);
    if (!FriendModule.Ins.isPowerEnough(cost)) return;
    const name = escapeRichText(FriendModule.Ins.homeOwner?.name ?? "");
    const question = {
      source: "ToCleanTips", cb: true, cost: energyCost("FriendDisturbUsePower"), costTips: i18n`，对${name}家园进行捣乱吗？`,
      isDue: () => !this.protectedSeconds,
    };
    askFirst(question, () => FriendProxy.Ins.DisturbRequest({ playerId }, [{ playerId }]));
  }

  private clean(): void {
    const culpritIds = this.damage?.beDisturbFlagDic.getValues().getArray() ?? [];
    if (!culpritIds.length || !FriendModule.Ins.isPowerEnough(ConfigMgr.getConstValue("FriendClearHomeUsePower"))) return;
    const isOnlyCulprit = culpritIds.every((id) => id === PlayerModule.Ins.playerId);
    if (!this.isMyHome && isOnlyCulprit) PopMgr.Ins.show(i18n("无法清理修复被您捣乱的家园"));
    else askToClean(this.data.playerId);
  }

  private openNeighbour(side: keyof Neighbours, openWay: Way): void {
    const visit = this.data;
    const isHere = stillHere();
    findNeighbours(visit, (neighbours) => {
      const playerId = neighbours[side];
      // An answer to an earlier tap may already have led there.
      if (playerId && isHere() && this.data === visit) openScreen("FriendHomelandMainView", { ...visit, playerId, openWay });
    });
  }
}
