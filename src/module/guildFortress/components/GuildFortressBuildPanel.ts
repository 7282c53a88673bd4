import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { openScreen } from "../../common/openScreen";
import { AttackBuildResultType, GuildFortressBattleOperateType as Operate } from "../battle/FortressOrders";
import { GuildFortressBattleEvent as Event } from "../battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { groupFighters } from "../battle/groupFighters";
import { GuildFortressUtil } from "../GuildFortressUtil";
import { guildLabel } from "../items/FighterRow";
import { GuildFortressBuildPlayerListSubView as Tab } from "../types";
import { GuildFortressCountDownComp } from "./GuildFortressCountDownComp";

const SLIDE_SECONDS = 0.3;
const MAX_ROWS = { heads: 4, fights: 2 };

/** The player's possible action on a building: text and colour of its button, and how long it takes. */
interface Action {
  text?: string;
  color?: BTN_COLOR;
  seconds?: number;
  isRunning?: boolean;
  /** Whether a tap does nothing. */
  isBusy?: boolean;
}

/** The selected building: its state, the fighters inside, and what the player can do there. */
@RefClass
export class GuildFortressBuildPanel extends bind(BaseComponent, {
  buildInfoBg: Node, buildTitle: GameLabel, buildOwner: GameLabel, buildHpBar: ProgressBar, buildHp: GameLabel, buildScore: GameLabel,
  buildTeammateList: ListView, buildTeammateListBtn: CommonButtonComponent, buildTeammateListTouchNode: GameButton,
  buildEnemyList: ListView, buildEnemyListBtn: CommonButtonComponent, buildEnemyListTouchNode: GameButton,
  buildBattleList: ListView, buildBattleListBtn: CommonButtonComponent, buildBattleListTouchNode: GameButton,
  autoFightBuildGp: GameButton, autoFightBuildStateImg: Node, autoFightPlayerGp: GameButton, autoFightPlayerStateImg: Node,
  buildTimeGp: Node, buildTime: GuildFortressCountDownComp, buildOperateBtn: CommonButtonComponent, buildOperateTips: GameLabel,
}) {
  /** -1 while no building is selected. */
  buildId = -1;
  private readonly war = GuildFortressBattleMgr.Ins;

  override onEnable(): void {
    const { ui, war } = this;
    this.onPress(ui.buildOperateBtn, this.operate);
    this.onPress(ui.autoFightBuildGp, () => {
      war.autoFightBuild = !war.autoFightBuild;
    });
    this.onPress(ui.autoFightPlayerGp, () => {
      war.autoFightPlayer = !war.autoFightPlayer;
    });
    for (const [tab, ...buttons] of [
      [Tab.Teammate, ui.buildTeammateListBtn, ui.buildTeammateListTouchNode],
      [Tab.Enemy, ui.buildEnemyListBtn, ui.buildEnemyListTouchNode],
      [Tab.Fight, ui.buildBattleListBtn, ui.buildBattleListTouchNode],
    ] as const) {
      for (const button of buttons) this.onPress(button, () => this.openFighterList(tab));
    }
    this.listen(war, [Event.AutoFightBuildUpdate, Event.AutoFightPlayerUpdate], this.drawSwitches);
    this.listen(war, Event.PlayerStateUpdate, this.drawFighters);
    this.listen(war, [Event.MoveInfoUpdate, Event.MyPlayerStateUpdate, Event.SpeedUpCdEnd], this.drawBuild);
    this.listen(war, Event.BuildInfoUpdate, (_event, ids) => {
      if (ids.includes(this.buildId)) this.drawBuild();
    });
  }

  /** Selects a building, and slides in if none was selected. */
  select(id: number): void {
    const isShown = this.buildId >= 0;
    this.buildId = id;
    if (!isShown) this.slide({ isIn: true });
    this.drawSwitches();
    this.drawFighters();
    this.drawBuild();
  }

  deselect(): void {
    this.buildId = -1;
    this.slide({ isIn: false });
  }

  /** Hides the panel without an animation. */
  reset(): void {
    this.buildId = -1;
    this.node.active = false;
  }

  private slide({ isIn }: { isIn: boolean }): void {
    const { node, ui: { buildInfoBg } } = this;
    const hiddenY = -buildInfoBg.height;
    node.active = true;
    if (isIn) buildInfoBg.y = hiddenY;
    stopTweens(buildInfoBg);
    const onEnd = (): void => {
      node.active = isIn;
    };
    tween(buildInfoBg).to(SLIDE_SECONDS, { y: isIn ? 0 : hiddenY }, { ease: ease.outBack }).call(onEnd).start();
  }

  private drawSwitches(): void {
    this.ui.autoFightBuildStateImg.active = this.war.autoFightBuild;
    this.ui.autoFightPlayerStateImg.active = this.war.autoFightPlayer;
  }

  private drawFighters(): void {
    if (this.buildId < 0) return;
    const { ui } = this;
    const { mates, enemies, fights } = groupFighters(this.buildId);
    ui.buildTeammateList.dataProvider = mates.slice(0, MAX_ROWS.heads).map(({ playerId }) => ({ playerId }));
    ui.buildEnemyList.dataProvider = enemies.slice(0, MAX_ROWS.heads).map(({ playerId }) => ({ playerId }));
    ui.buildBattleList.dataProvider = fights.slice(0, MAX_ROWS.fights);
    ui.buildTeammateListBtn.string = i18n`我方 ${mates.length}`;
    ui.buildEnemyListBtn.string = i18n`敌方 ${enemies.length}`;
    ui.buildBattleListBtn.string = i18n`战斗 ${fights.length}`;
  }

  private drawBuild(): void {
    const build = this.war.getBuildInfo(this.buildId);
    if (!build) return;
    const { ui } = this;
    const { name, guardName, curLife, maxLife, score, costPower, guildId } = build;
    ui.buildTitle.string = name;
    ui.buildOwner.string = guildId ? guildLabel(guildId) : i18n`守卫：${guardName}`;
    ui.buildHp.string = `${curLife}/${maxLife}`;
    ui.buildHpBar.progress = maxLife ? curLife / maxLife : 0;
    ui.buildScore.string = i18n`+${score}点`;
    ui.buildOperateTips.string = i18n`攻打守卫消耗${costPower}点精力值`;
    this.drawAction(this.possibleAction());
  }

  private drawAction({ text, color, seconds, isRunning, isBusy }: Action): void {
    const { buildOperateBtn, buildTimeGp, buildTime } = this.ui;
    buildOperateBtn.node.active = !!text;
    buildOperateBtn.string = text ?? "";
    buildOperateBtn.color = color ?? BTN_COLOR.YELLOW;
    buildOperateBtn.enabled = !isBusy;
    // Fighters who stand by see how long an attack takes, even without a button.
    buildTimeGp.active = seconds !== undefined;
    if (isRunning) buildTime.startCountDown(seconds ?? 0);
    else buildTime.setTxt(TimerManager.Ins.getFormatBySecond1(seconds ?? 0));
  }

  private possibleAction(): Action {
    const { war, buildId } = this;
    const me = war.myPlayerInfo;
    const build = war.getBuildInfo(buildId)!;
    if (!me) return {};
    if (me.gridId !== buildId) return { text: i18n("开始行军"), seconds: war.getMoveCostTime(me.gridId, buildId) };
    if (me.curState === State.Move) {
      const isCoolingDown = GuildFortressUtil.getSurplusTime(war.myMoveInfo?.speedUpCdEndDt ?? 0) > 0;
      const look = isCoolingDown ? { text: i18n("冷却中..."), color: BTN_COLOR.GRAY } : { text: i18n("加速行军") };
      return { ...look, seconds: war.getSurplusMoveTime(me.playerId), isRunning: true };
    }
    const text = build.guildId === me.guildId ? undefined : i18n("开始进攻");
    if (me.curState === State.StandBy) return { text, seconds: build.costTime };
    if (me.curState !== State.Fight) return {};
    return { text, color: BTN_COLOR.GRAY, seconds: war.getSurplusFightTime(me.playerId), isRunning: true, isBusy: true };
  }

  private operate(): void {
    const { war, buildId } = this;
    const me = war.myPlayerInfo;
    if (!me || buildId < 0) return;
    if (me.gridId !== buildId) return war.doOperate(Operate.Move, buildId);
    if (me.curState === State.Move) return war.doOperate(Operate.SpeedUp, buildId);
    if (me.curState !== State.StandBy) return;
    const result = war.checkCanAttackBuild(true);
    if (result === AttackBuildResultType.CanAttack) war.doOperate(Operate.AttackBuild);
    if (result === AttackBuildResultType.HaveOtherGuildPlayer) this.openFighterList(Tab.Enemy);
  }

  private openFighterList(viewType: Tab): void {
    if (this.buildId >= 0) openScreen("GuildFortressBuildPlayerListView", { viewType, buildId: this.buildId });
  }
}
