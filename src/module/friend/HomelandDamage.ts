import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { ConfigMgr } from "@/core/config/ConfigMgr";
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
import { askToClean, energy } from "./askToClean";
import { FriendEventType as Event, FriendModule } from "./FriendModule";
import { FriendHomelandMainViewOpenWay as Way } from "./FriendViewType";
import type { HomeVisit } from "./HomeVisit";
import { findNeighbours } from "./neighbours";

/** For each thing: name of its node, and animations of new, lasting and cleaned damage. */
const ANIMATIONS = {
  [Thing.Sofa]: ["ui_cj_eff", "ui_cj", "ui_cj3", "ui_cj5_xf"],
  [Thing.Wall]: ["ui_cj2_eff", "ui_cj2", "ui_cj4", "ui_cj5_xf2"],
  [Thing.Floor]: ["ui_jiayuan_eff", "ui_jiayuan", "ui_jiayuan2", "ui_jiayuan3_ql"],
  [Thing.Wall2]: ["ui_ljt_eff", "ui_ljt", "ui_ljt2", "ui_ljt_qj"],
} as const;
const THINGS = [Thing.Sofa, Thing.Wall, Thing.Floor, Thing.Wall2] as const;

const WAYS = [Way.L2R, Way.R2L];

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
    const { Ins } = FriendModule;
    this.onPress(trouble_btn, this.disturb);
    this.onPress(touch_to_clean, this.clean);
    [left_btn, right_btn].forEach((button, i) => this.onPress(button, () => this.openNeighbour(i)));
    NoticeMgr.Ins.addNoticeListener(NoticeType.Friend_DisturbTimes, trouble_btn.node, { x: 30, y: 30, scale: 0.6 });
    this.listen(Ins, Event.DisturbInfoUpdate, (_event, [owner]) => {
      if (owner === this.data?.playerId) this.show();
      Ins.handleCacheDisturbOrClientReward(true);
    });
    this.listen(Ins, Event.DisturbRResponse, (_event, [owner, type]) => {
      if (owner !== this.data?.playerId) return;
      this.show();
      this.play([type as Thing], 1);
    });
    this.listen(Ins, Event.ClearHomeRResponse, (_event, [owner, types]) => {
      if (owner !== this.data?.playerId) return;
      this.show();
      this.play([...types].reverse() as Thing[], 3);
    });
  }

  override onDisable(): void {
    this.stop();
    NoticeMgr.Ins.removeNoticeListener(NoticeType.Friend_DisturbTimes, this.ui.trouble_btn.node);
  }

  override setData(visit: HomeVisit): void {
    super.setData(visit);
    this.stop();
    const { left_btn, right_btn, trouble_btn } = this.ui;
    const { playerId } = visit;
    trouble_btn.node.active = !this.isOwn;
    left_btn.node.active = right_btn.node.active = false;
    this.show();
    FriendProxy.Ins.GetDisturbInfoRequest({ playerId }, [{ playerId }]);
    if (!this.isOwn) {
      findNeighbours(visit, ([previous, next]) => {
        if (this.data !== visit) return;
        left_btn.node.active = !!previous;
        right_btn.node.active = !!next;
      });
    }
  }

  private get isOwn(): boolean {
    return this.data.playerId === PlayerModule.Ins.playerId;
  }

  private get damage() {
    return FriendModule.Ins.getDisturbInfoByPlayerId(this.data.playerId);
  }

  private get protectedSeconds(): number {
    return Math.max((this.damage?.disturbInfo?.beDisturbDt ?? 0) - TimerManager.Ins.getServerTime(), 0);
  }

  private show(): void {
    const { ui, damage, protectedSeconds } = this;
    ui.environment_pro_bar.init(damage?.disturbInfo?.enviromentHp ?? 0, ConfigMgr.getConstValue("FriendEnviromentHpMax"));
    ui.trouble_plate.active = protectedSeconds > 0;
    if (protectedSeconds) ui.trouble_intervaltime_lb.setLeftTime(protectedSeconds, () => (ui.trouble_plate.active = false));
    for (const thing of THINGS) {
      const [node, , lasting] = ANIMATIONS[thing];
      const isDamaged = !!damage?.beDisturbFlagDic.contains(thing);
      ui[node].node.opacity = isDamaged ? 255 : 0;
      ui[node].timeScale = 1;
      if (isDamaged) ui[node].repeat(lasting);
    }
    // Without damage, taps reach the dishes and pets behind the button.
    ui.touch_to_clean.node.active = !!damage?.beDisturbFlagDic.length;
  }

  /** Plays the animations one after the other. The reward is paid after the first. */
  private play([thing, ...others]: readonly Thing[], step: 1 | 3): void {
    if (!thing) return;
    this.stop();
    const names = ANIMATIONS[thing];
    const spine = this.ui[names[0]];
    spine.node.opacity = 255;
    spine.timeScale = step === 3 ? 2.5 : 1;
    this.stop = playOnce(spine, names[step], () => {
      this.stop = () => {};
      this.show();
      FriendModule.Ins.handleCacheDisturbOrClientReward(true);
      this.play(others, step);
    });
  }

  private disturb(): void {
    const { damage, protectedSeconds } = this;
    const { playerId } = this.data;
    const cost = ConfigMgr.getConstValue<number>("FriendDisturbUsePower");
    if (this.isOwn) return PopMgr.Ins.show(i18n("不能捣乱自己的家园"));
    if ((damage?.beDisturbFlagDic.length ?? 0) >= THINGS.length) return PopMgr.Ins.show(i18n("该家园已被破坏4次,无法继续破坏"));
    if (damage && !damage.disturbInfo?.enviromentHp) return PopMgr.Ins.show(i18n("TA环境度为零，无法捣乱"));
    if (protectedSeconds) return PopMgr.Ins.show(i18n`该家园正遭到破坏，请${TimerManager.Ins.getFormatBySecond3(protectedSeconds)}再来`);
    if (!FriendModule.Ins.isPowerEnough(cost)) return;
    const name = escapeRichText(FriendModule.Ins.homeOwner?.name ?? "");
    askFirst({
      source: "ToCleanTips", cb: true, cost: energy("FriendDisturbUsePower"), costTips: i18n`，对${name}家园进行捣乱吗？`,
    }, () => FriendProxy.Ins.DisturbRequest({ playerId }, [{ playerId }]));
  }

  private clean(): void {
    const { playerId } = this.data;
    const own = PlayerModule.Ins.playerId;
    const culprits = [...(this.damage?.beDisturbFlagDic ?? [])].map(([, by]) => by);
    if (!culprits.length || !FriendModule.Ins.isPowerEnough(ConfigMgr.getConstValue("FriendClearHomeUsePower"))) return;
    if (!this.isOwn && culprits.every((by) => by === own)) PopMgr.Ins.show(i18n("无法清理修复被您捣乱的家园"));
    else askToClean(playerId);
  }

  private openNeighbour(side: number): void {
    const isHere = stillHere();
    findNeighbours(this.data, (neighbours) => {
      const playerId = neighbours[side];
      if (playerId && isHere()) openScreen("FriendHomelandMainView", { ...this.data, playerId, openWay: WAYS[side] });
    });
  }
}
