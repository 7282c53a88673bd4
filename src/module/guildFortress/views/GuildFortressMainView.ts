import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { pop } from "@/component/effects/pop";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { ease } from "@/engine/ease";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EChatChannelType_Chat_Enum as Channel } from "@/proxy/proto/ChatProto";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { GuildFortressState as Phase } from "@/rules/guildFortress/phases";
import { askFirst } from "../../common/CommonTipsDialog";
import { EntityActionType } from "../../common/entites/EntityActionType";
import { openScreen } from "../../common/openScreen";
import { ResourceBarComponent } from "../../common/ResourceBarComponent";
import { GuildChatView } from "../../guild/GuildChatView";
import { GuildBaseView } from "../../guild/guildScreens";
import { GuildFortressBattleOperateType as Operate } from "../battle/FortressOrders";
import {
  GuildFortressBattleBuildShowState as Shown, GuildFortressBattleEvent as Event, GuildFortressBattleGuildState as GuildState,
} from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressBuildPanel } from "../components/GuildFortressBuildPanel";
import { GuildFortressCountDownComp } from "../components/GuildFortressCountDownComp";
import { getGuildFortressRankConfig, getGuildFortressRankRewardConfig } from "../FortressRanks";
import { GuildFortressModule, GuildFortressModuleEventType } from "../GuildFortressModule";
import { GuildFortressUtil } from "../GuildFortressUtil";
import { guildLabel } from "../items/FighterRow";
import { GuildFortressMainViewMoveInfoItemType as MoveType, type MoveInfo } from "../items/GuildFortressMainViewMoveInfoItem";
import { GuildFortressWarMap } from "../map/GuildFortressWarMap";

const BANNER_SECONDS = 1.5;
/** Last seconds of the battle, in which dead fighters get a hint about its end. */
const LAST_SECONDS = 180;
/** Seconds for which a captured building stays selected. */
const CAPTURED_SECONDS = 3;
/** How long the list of marches slides, and how long the map glides to a target. */
const SLIDE_SECONDS = { marches: 0.2, map: 0.5 };
/** Screens about the running battle, which close together with the map. */
const BATTLE_SCREENS = [
  "CommonMainTeamFormationView", "CommonSimpleFormationView", "GuildFortressBuildPlayerListView", "guildFortressEnemyAttackListView",
  "GuildFortressSpeedUpView", "GuildForTressGuildWarReportView", "GuildFortressWarDetailView", "GuildFortressPlayerInfoView",
];

/** Battle screen of the fortress war: the map, and the actions of a fighter. */
@RefClass
export class GuildFortressMainView extends bind(GuildBaseView, {
  warMap: GuildFortressWarMap, chatViewGp: Node, resourceBar: ResourceBarComponent,
  warName: GameLabel, powerGp: GameButton, powerIcon: GameSprite, powerTxt: GameLabel,
  timeGp: Node, fightCountDownTips: GameLabel, fightCountDownTime: GuildFortressCountDownComp,
  btnGp: Node, formatBtn: GameButton, rebornBtn: GameButton, locationBtn: GameButton, warLogBtn: GameButton, rankBtn: GameButton,
  rankRewardBtn: GameButton, moveInfoGp: Node, moveInfoList: ListView, moveInfoSwitchArrow: GameButton, moveInfoListParent: Node,
  buildInfoGp: GuildFortressBuildPanel,
  rebornTipsGp: Node, rebornTxt: Node, rebornEndTxt: GuildFortressCountDownComp, rebornRightNowBtn: ColorCostBtnComponent,
  playerLifeTips: GameLabel,
  failTipsGp: Node, failTips: GameLabel, startTipsGp: Node, startTime: GuildFortressCountDownComp,
  closeTipsGp: Node, closeTipsTimeTxt: GuildFortressCountDownComp, fightModelTipsGp: Node, fightModelTxt: GameLabel,
}) {
  override skinName = "guildFortress/prefabs/guildFortressMainView";
  override isOpaque = true;
  private readonly war = GuildFortressBattleMgr.Ins;
  private readonly module = GuildFortressModule.Ins;
  private readonly chat = new GuildChatView();
  /** The player's state at the last change. */
  private lastState: State | undefined;
  private needsLineUp = false;
  private stopBanner = (): void => {};
  private stopWaiting = (): void => {};

  override init(): void {
    this.chat.init(this.ui.chatViewGp);
    this.chat.initRunData({ channel: Channel.EChatChannelTypeGuild, isNeedRp: false, isCacheCurChannelType: false });
  }

  override addEvents(): void {
    this.chat.show();
    this.undo(() => this.chat.dispose());
    UIMgr.Ins.open("GuildFortressBattleInfoTipsView", UILayerType.Post);
    this.undo(() => UIMgr.Ins.close("GuildFortressBattleInfoTipsView"));
    for (const name of BATTLE_SCREENS) this.undo(() => UIMgr.Ins.close(name));
    this.every(1, () => this.askToLineUp());
    this.bindButtons();
    this.followWar();
  }

  private bindButtons(): void {
    const { ui, war, module } = this;
    this.onPress(ui.powerGp, () => module.powerItem?.showDetails(EntityActionType.Detial, ui.powerGp.node.worldRect));
    this.onPress(ui.formatBtn, this.lineUp);
    this.onPress(ui.rebornBtn, this.rest);
    this.onPress(ui.rebornRightNowBtn, () => war.doOperate(Operate.RebornRightNow));
    this.onPress(ui.locationBtn, () => ui.warMap.locate());
    this.onPress(ui.warLogBtn, () => openScreen("GuildForTressGuildWarReportView"));
    this.onPress(ui.rankBtn, () => openScreen("CommonRankAndRewardPanel", { viewConfig: getGuildFortressRankConfig() }));
    this.onPress(ui.rankRewardBtn, () => openScreen("CommonRankAndRewardPanel", { viewConfig: getGuildFortressRankRewardConfig() }));
    this.onPress(ui.moveInfoSwitchArrow, this.toggleList);
  }

  private followWar(): void {
    const { war, module } = this;
    this.listen(war, Event.BuildGuildUpdate, (_event, ids) => {
      // Once the map is loaded, the event carries all buildings.
      if (ids.length === 1) this.onCaptured(ids[0]!);
      else this.checkReady();
    });
    this.listen(war, Event.GuildInfoUpdate, this.drawDefeat);
    this.listen(war, Event.MoveInfoUpdate, this.drawActions);
    this.listen(war, Event.MyPlayerInfoUpdate, this.drawPower);
    this.listen(war, Event.MyPlayerStateUpdate, () => {
      this.checkLineUp();
      this.checkReady();
      this.drawDeath();
      this.drawActions();
    });
    this.listen(war, Event.ClickBuild, (_event, [id]) => this.select(id));
    this.listen(war, Event.ClickMapEmpty, () => this.deselect());
    this.listen(module, [GuildFortressModuleEventType.GameStateChange, GuildFortressModuleEventType.PlayerRegisterChange], () => {
      this.drawPhase();
      this.checkLineUp();
      this.showPhaseBanner();
    });
  }

  override updateView(): void {
    const { ui, module } = this;
    // This screen uses the field's weekly name in the monthly war, too.
    ui.warName.string = GuildFortressUtil.fieldName(module.warFieldId, { isMonth: false });
    ui.powerIcon.source = module.powerItem?.icon ?? "";
    // Both prices may be in the same currency.
    const prices = [...module.speedUpCost.slice(0, 1), ...module.rebornCost.slice(0, 1)];
    const currencies = new Map(prices.map(([type, code]) => [`${type} ${code}`, [type, code, true] as const]));
    ui.resourceBar.setData({ data: [...currencies.values()] });
    ui.fightModelTipsGp.active = false;
    ui.buildInfoGp.reset();
    this.lastState = this.war.myPlayerInfo?.curState;
    ui.moveInfoSwitchArrow.node.angle = module.isListOpen ? 0 : 180;
    ui.moveInfoListParent.active = module.isListOpen;
    this.drawPower();
    this.drawPhase();
    this.drawActions();
    this.drawDefeat();
    this.drawDeath();
    this.after(0.1, () => {
      this.checkLineUp();
      this.showPhaseBanner();
    });
  }

  private get isBattleRunning(): boolean {
    return [Phase.FightProtect, Phase.FightNormal].includes(this.module.gameStateInfo.state);
  }

  // Start of the battle

  private get isSafeMode(): boolean {
    return this.module.gameStateInfo.state === Phase.FightProtect;
  }

  private get phaseName(): string {
    return this.isSafeMode ? i18n("安全模式") : i18n("混战模式");
  }

  /** Name of the controller's flag for having announced the current phase. */
  private get announcedFlag(): "GuildFortressShowFightProtectTips" | "GuildFortressShowFightNormalTips" {
    return this.isSafeMode ? "GuildFortressShowFightProtectTips" : "GuildFortressShowFightNormalTips";
  }

  /** Asks players without a line-up to set one, after the phase was announced and once no screen covers the map. */
  private checkLineUp(): void {
    this.needsLineUp = this.isBattleRunning && this.war.myPlayerInfo?.curState === State.Init;
    if (!this.needsLineUp) return;
    this.ui.warMap.locate();
    this.askToLineUp();
  }

  private askToLineUp(): void {
    const isAnnounced = this.module[this.announcedFlag] && !this.ui.fightModelTipsGp.active;
    if (!this.needsLineUp || !isAnnounced || UIMgr.Ins.isCovered(this.root)) return;
    this.needsLineUp = false;
    this.lineUp();
  }

  private showPhaseBanner(): void {
    const { module, ui } = this;
    if (!this.isBattleRunning || module[this.announcedFlag]) return;
    module[this.announcedFlag] = true;
    this.stopBanner();
    ui.fightModelTxt.string = this.phaseName;
    ui.fightModelTipsGp.active = true;
    pop(ui.fightModelTipsGp);
    this.stopBanner = this.after(BANNER_SECONDS, () => {
      ui.fightModelTipsGp.active = false;
      this.checkLineUp();
    });
  }

  private lineUp(): void {
    const { war, module } = this;
    if (module.gameStateInfo.state === Phase.FightWatch) return PopMgr.Ins.show(i18n("比赛未开始"));
    if (!war.myPlayerInfo) {
      if (!module.isPlayerRegister) PopMgr.Ins.show(i18n("您未参与本次比赛"));
      return;
    }
    if (war.myGuildInfo?.curState === GuildState.Dead) return PopMgr.Ins.show(i18n("您的联盟已被淘汰"));
    if (!UIMgr.Ins.isOpen("CommonMainTeamFormationView")) war.openFormationView();
  }

  private rest(): void {
    const { war } = this;
    const isDead = (): boolean => war.myPlayerInfo?.curState === State.Dead;
    const wasDead = isDead();
    const commonTips =
      war.myPlayerInfo?.life === 1
        ? i18n("这是你的最后一条命：休整后只能付费复活")
        : i18n("休整后你将立刻死亡，进入等待复活状态，复活后恢复精力，可重新布阵");
    askFirst({ commonTips, isDue: () => UIMgr.Ins.isOpen(this.name) && isDead() === wasDead }, () => war.doOperate(Operate.Suicide));
  }

  // The selected building

  /** Id of the selected building, or -1. */
  private get buildId(): number {
    return this.ui.buildInfoGp.buildId;
  }

  private select(id: number): void {
    const { ui, war, module } = this;
    const build = war.getBuildInfo(id);
    if (!build || !module.isPlayerRegister || module.gameStateInfo.state === Phase.FightWatch) return;
    if (build.curState === Shown.Protect && build.guildId !== war.myGuildInfo?.id) {
      return PopMgr.Ins.show(i18n("处于保护期，无法查看详细信息"));
    }
    if (id === this.buildId) return;
    ui.warMap.map.setSelectBuild(id);
    ui.chatViewGp.active = false;
    ui.buildInfoGp.select(id);
  }

  private deselect(): void {
    if (this.buildId < 0) return;
    this.ui.chatViewGp.active = true;
    this.ui.buildInfoGp.deselect();
  }

  /** After the player has set a line-up, selects the next target. */
  private checkReady(): void {
    const state = this.war.myPlayerInfo?.curState;
    const hasLinedUp = this.lastState === State.Init && state === State.StandBy;
    if (hasLinedUp && this.buildId < 0) {
      const hasTarget = this.selectNextTarget();
      // Keeps the last state, so that the next event tries again: the map may still be loading.
      if (!hasTarget) return;
    }
    this.lastState = state;
  }

  /** Selects the next target some seconds after the selected building, where the player is, was captured by the player's guild. */
  private onCaptured(id: number): void {
    const me = this.war.myPlayerInfo;
    if (id !== this.buildId || id !== me?.gridId || this.war.getBuildInfo(id)?.guildId !== me.guildId) return;
    this.after(CAPTURED_SECONDS, () => {
      if (this.buildId === id) this.selectNextTarget();
    });
  }

  /** Returns false if there's no building to take, or the map isn't loaded yet. */
  private selectNextTarget(): boolean {
    const { war } = this;
    const target = war.nextTarget;
    if (target === undefined) return false;
    war.dispatchEvent(Event.ClickBuild, target);
    war.dispatchEvent(Event.LocationTile, target, SLIDE_SECONDS.map);
    return true;
  }

  // State of the player

  private drawPower(): void {
    const { curPower = 0, maxPower = 50 } = this.war.myPlayerInfo ?? {};
    this.ui.powerTxt.string = `${curPower}/${maxPower}`;
  }

  private drawPhase(): void {
    const { ui, module } = this;
    const { state, serverEndDt } = module.gameStateInfo;
    const remainingSeconds = GuildFortressUtil.getSurplusTime(serverEndDt);
    ui.moveInfoGp.active = ui.btnGp.active = module.isPlayerRegister && this.isBattleRunning;
    ui.fightCountDownTips.string = this.phaseName;
    showCountDown(ui.timeGp, ui.fightCountDownTime, this.isBattleRunning ? remainingSeconds : 0);
    showCountDown(ui.startTipsGp, ui.startTime, state === Phase.FightWatch ? remainingSeconds : 0);
    this.drawDeath();
    this.stopWaiting();
    // Shows the hint to fighters who are dead already.
    if (state === Phase.FightNormal && remainingSeconds >= LAST_SECONDS) {
      this.stopWaiting = this.after(remainingSeconds - LAST_SECONDS + 1, this.drawDeath);
    }
  }

  /** Lists the next enemy attack and the player's current action. */
  private drawActions(): void {
    const { war } = this;
    const me = war.myPlayerInfo;
    const rows: MoveInfo[] = [];
    const [attack] = war.getAttactMoveInfos().getArray().sort((a, b) => a.endDt - b.endDt);
    if (attack) rows.push({ type: MoveType.Enemy, state: State.Move, startDt: attack.startDt, endDt: attack.endDt });
    if (me) {
      const { playerId, curState: state, gridId, life } = me;
      // Without lives, the player doesn't come back.
      const death = life > 0 ? war.getDeadInfo(playerId) : undefined;
      const { startDt = 0, endDt = 0 } = war.getMoveInfo(playerId) ?? war.getFightInfo(playerId) ?? death ?? {};
      rows.push({ type: MoveType.Myself, state, startDt, endDt, buildName: war.getBuildInfo(gridId)?.name });
    }
    this.ui.moveInfoList.dataProvider = rows;
  }

  private toggleList(): void {
    const { moveInfoListParent: list, moveInfoSwitchArrow, moveInfoList } = this.ui;
    const isOpen = !this.module.isListOpen;
    this.module.isListOpen = isOpen;
    moveInfoSwitchArrow.node.angle = isOpen ? 0 : 180;
    stopTweens(list);
    const height = moveInfoList.node.height;
    if (!list.active) list.y = height;
    list.active = true;
    const onEnd = (): void => {
      list.active = isOpen;
    };
    tween(list).to(SLIDE_SECONDS.marches, { y: isOpen ? 0 : height }, { ease: ease.outBack }).call(onEnd).start();
    // The countdowns stop while the list is hidden.
    if (isOpen) this.drawActions();
  }

  private drawDefeat(): void {
    const { failTipsGp, failTips } = this.ui;
    const myGuild = this.war.myGuildInfo;
    failTipsGp.active = myGuild?.curState === GuildState.Dead;
    const killer = guildLabel(myGuild?.killerId);
    failTips.string = killer && i18n`攻占者：${killer}`;
  }

  private drawDeath(): void {
    const { ui, war, module } = this;
    const me = war.myPlayerInfo;
    const untilRevival = GuildFortressUtil.getSurplusTime(war.getDeadInfo(me?.playerId ?? 0)?.endDt ?? 0);
    const isDead = me?.curState === State.Dead && (untilRevival > 0 || me.life <= 0);
    ui.rebornTipsGp.active = isDead;
    this.drawEnd({ isDead });
    if (!isDead) return;
    ui.rebornTxt.active = me.life > 0;
    if (me.life > 0) ui.rebornEndTxt.startCountDown(untilRevival);
    else ui.rebornEndTxt.setTxt("免费复活次数已用尽");
    ui.rebornRightNowBtn.cost = module.rebornCost.slice(0, 1);
    ui.playerLifeTips.string = `(${Math.max(me.life, 0)}/${module.fightMaxLife})`;
  }

  /** Tells dead fighters that the battle ends soon. */
  private drawEnd({ isDead }: { isDead: boolean }): void {
    const { closeTipsGp, closeTipsTimeTxt } = this.ui;
    const { state, serverEndDt } = this.module.gameStateInfo;
    const untilEnd = GuildFortressUtil.getSurplusTime(serverEndDt);
    const isDue = isDead && state === Phase.FightNormal && untilEnd < LAST_SECONDS;
    const label = closeTipsTimeTxt.getComponent(GameLabel)!;
    closeTipsTimeTxt.setProgressCb((seconds) => {
      label.string = `${seconds}s`;
    });
    showCountDown(closeTipsGp, closeTipsTimeTxt, isDue ? untilEnd : 0);
  }
}

/** Shows a countdown and what belongs to it, while there's time left. */
function showCountDown(group: Node, countDown: GuildFortressCountDownComp, seconds: number): void {
  group.active = seconds > 0;
  if (seconds > 0) countDown.startCountDown(seconds);
}
