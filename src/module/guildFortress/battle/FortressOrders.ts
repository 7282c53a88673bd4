import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import type { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import * as Orders from "@/rules/guildFortress/orders";
import { Fault, type Field } from "@/rules/guildFortress/orders";
import type { GuildFortressState } from "@/rules/guildFortress/phases";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { HeroModule } from "../../hero/HeroModule";
import { FortressTips } from "./FortressTips";
import { GuildFortressBattleEvent as Event, GuildFortressBattleGuildState as GuildState } from "./GuildFortressBattleEnum";

export enum GuildFortressBattleOperateType {
  SpeedUp = 0,
  AttackBuild = 1,
  AttackPlayer = 2,
  /** Returns home to recover. */
  Suicide = 3,
  Move = 4,
  Formation = 5,
  RebornRightNow = 6,
}

export enum AttackBuildResultType {
  CanAttack = 0,
  NotStandBy = 1,
  /** It belongs to the player's guild, so it can't be attacked. */
  CanAttackSelfBuild = 2,
  HaveOtherGuildPlayer = 3,
  BuildHpZero = 4,
  Abnormal = 5,
}

const { CanAttack, NotStandBy, CanAttackSelfBuild, HaveOtherGuildPlayer, BuildHpZero, Abnormal } = AttackBuildResultType;
const RESULTS: Partial<Record<Fault, AttackBuildResultType>> = {
  [Fault.None]: CanAttack, [Fault.CantAttackBuild]: NotStandBy, [Fault.OwnBuild]: CanAttackSelfBuild,
  [Fault.OthersInside]: HaveOtherGuildPlayer, [Fault.NoLife]: BuildHpZero,
};
/** Refusals without a message, as the screen shows the reason already. */
const SILENT_FAULTS = [Fault.None, Fault.NoLife, Fault.Busy];
const PREVIEW = "guildFortressPreviewFormation";

type Formation = Dictionary<number, string>;

interface Operation {
  /** Returns why the operation isn't possible, or `None`. Whether a fighter has enough energy is up to the server. */
  fault?: (target: never) => Fault;
  run: (target: never) => void;
}

/** Orders of the player, given by hand or automatically. */
export abstract class FortressOrders extends FortressTips implements Field {
  /** Storage key of the choice to skip the confirmation today. */
  static readonly SpeedUpCheckSource = "guildFortressSpeedUp";

  /** Whether an attack has been ordered and its answer is missing. */
  callFight = false;
  protected calledAt = 0;
  private readonly auto = { build: false, player: false };
  private formation: Formation | undefined;

  private readonly operations: Partial<Record<GuildFortressBattleOperateType, Operation>> = {
    [GuildFortressBattleOperateType.SpeedUp]: { run: () => this.speedUp() },
    [GuildFortressBattleOperateType.AttackBuild]: {
      fault: () => Orders.attackBuildFault(this, this.me),
      run: () => this.fight(0, this.me.gridId),
    },
    [GuildFortressBattleOperateType.AttackPlayer]: {
      fault: (playerId: number) => Orders.attackPlayerFault(this, this.me, playerId),
      run: (playerId: number) => this.fight(playerId),
    },
    [GuildFortressBattleOperateType.Suicide]: {
      fault: () => Orders.restFault(this.me),
      run: () => this.proxy.SuicideRequest(),
    },
    [GuildFortressBattleOperateType.Move]: {
      fault: (buildId: number) => Orders.marchFault(this, this.me, buildId),
      run: (buildId: number) => this.proxy.MoveRequest({ gridIds: this.findPath(this.me.gridId, buildId) }),
    },
    [GuildFortressBattleOperateType.Formation]: {
      fault: () => Orders.lineUpFault(this.me),
      run: (formation: Formation) => this.proxy.RecoverNLockTeamRequest({ formation }),
    },
    [GuildFortressBattleOperateType.RebornRightNow]: {
      fault: () => Orders.returnFault(this.me),
      run: () => {
        if (EntityDataLoader.Ins.checkEnough(this.war.rebornCost, true)) this.proxy.RecoverNowRequest();
      },
    },
  };

  get phase(): GuildFortressState {
    return this.war.gameStateInfo.state;
  }

  isGuildOut = (id: number): boolean => this.getGuildInfo(id)?.curState === GuildState.Dead;

  protected abstract readonly proxy: GuildFortressProxy;

  private get me(): NonNullable<this["myPlayerInfo"]> {
    return this.myPlayerInfo!;
  }

  doOperate(type: GuildFortressBattleOperateType, target?: number | Formation): void {
    const generalFault = Orders.orderFault(this, this.myPlayerInfo, type === GuildFortressBattleOperateType.Formation);
    // The player fights in this war, but the battlefield's data is still missing.
    if (generalFault === Fault.NotIn && this.war.isPlayerRegister) return;
    if (generalFault) {
      this.showFault(generalFault);
      if (generalFault === Fault.LineUpFirst) this.openFormationView();
      return;
    }
    const operation = this.operations[type];
    if (!operation) return PopMgr.Ins.show(i18n("未定义操作"));
    const fault = operation.fault?.(target as never);
    if (fault) this.showFault(fault);
    else operation.run(target as never);
  }

  private showFault(fault: Fault): void {
    if (SILENT_FAULTS.includes(fault)) return;
    if (fault === Fault.TooLate) return PopMgr.Ins.show(i18n`当前行军时间小于${this.war.speedUpProtectTime}秒，无法加速`);
    PopMgr.Ins.show(i18n(Orders.FAULT_TEXTS[fault] ?? ""));
  }

  /** Attacks a fighter, or the building `buildId` if `targetId` is 0. */
  private fight(targetId: number, buildId?: number): void {
    this.proxy.FightRequest({ targetId }, buildId === undefined ? [] : [buildId]);
    this.callFight = true;
    this.calledAt = this.now;
  }

  checkCanAttackBuild(showTip = false): AttackBuildResultType {
    const fault = Orders.attackBuildFault(this, this.myPlayerInfo);
    if (showTip) this.showFault(fault);
    return RESULTS[fault] ?? Abnormal;
  }

  checkCanSpeedUp(showTip = false): boolean {
    if (!this.myPlayerInfo) return false;
    const cooldownSeconds = (this.myMoveInfo?.speedUpCdEndDt ?? 0) - this.now;
    const fault = Orders.speedUpFault(this.getSurplusMoveTime(this.playerId), cooldownSeconds, this.war.speedUpProtectTime);
    if (showTip) this.showFault(fault);
    return !fault;
  }

  /** Id of the nearest building to take, homes excepted. */
  get nextTarget(): number | undefined {
    const { myPlayerInfo: me } = this;
    if (!me) return undefined;
    const targets = this.builds.getValues().filter(({ guildId, originGuildId }) => guildId !== me.guildId && !originGuildId).getArray();
    const distances = targets.map(({ buildId }) => ({ buildId, steps: this.findPath(me.gridId, buildId).length }));
    const [nearest] = distances.filter(({ steps }) => steps > 0).sort((a, b) => a.steps - b.steps);
    return nearest?.buildId;
  }

  private speedUp(): void {
    if (!this.checkCanSpeedUp(true)) return;
    const skipsConfirmation = UserCacheMgr.Ins.getTodayData<{ isSkip?: boolean }>(FortressOrders.SpeedUpCheckSource)?.isSkip;
    if (!skipsConfirmation) openScreen("GuildFortressSpeedUpView");
    else if (EntityDataLoader.Ins.checkEnough(this.war.speedUpCost, true)) this.proxy.MoveSpeedUpRequest();
  }

  // The team

  /** The fighting team by position; empty until the server has sent it. */
  get curFormation(): Formation {
    if (this.myPlayerInfo?.curState === State.Init) return new Dictionary();
    if (!this.formation && this.playerId) this.requestFormation();
    return this.formation ?? new Dictionary();
  }

  set curFormation(formation: Formation) {
    this.formation = formation;
    this.dispatchEvent(Event.FormationUpdate);
    CommonModule.Ins.dispatchEvent(CommonModuleEventType.RefreshCommonSimpleFormationView, PREVIEW);
  }

  private requestFormation(): void {
    this.proxy.GetGuildFortressHeroInfoRequest({ playerId: this.playerId }, [
      ({ heroList }) => {
        const formation: Formation = new Dictionary();
        for (const { hero } of heroList ?? []) if (hero?.pos) formation.add(hero.pos, hero.uuid ?? "");
        this.curFormation = formation;
      },
    ]);
  }

  protected forgetFormation(): void {
    this.formation = undefined;
  }

  override clear(): void {
    super.clear();
    this.forgetFormation();
  }

  openFormationView(): void {
    if (this.myPlayerInfo?.curState === State.Init) {
      openScreen("CommonMainTeamFormationView", {
        confirmCb: (formation: Formation) => {
          this.doOperate(GuildFortressBattleOperateType.Formation, formation);
          return true;
        },
      });
    } else {
      openScreen("CommonSimpleFormationView", {
        heroList: HeroModule.Ins.heroList, sortHeroList: true, justPreview: true, openSource: PREVIEW,
        formationTipsTxt: "阵容已锁定，休整后可重新布阵",
        getUuid2PosMap: () => Object.fromEntries([...this.curFormation].map(([position, uuid]) => [uuid, position])),
      });
    }
  }

  // Automatic fighting

  get autoFightBuild(): boolean {
    return this.auto.build;
  }

  set autoFightBuild(value: boolean) {
    if (this.auto.build === value) return;
    this.auto.build = value;
    this.dispatchEvent(Event.AutoFightBuildUpdate);
  }

  get autoFightPlayer(): boolean {
    return this.auto.player;
  }

  set autoFightPlayer(value: boolean) {
    if (this.auto.player === value) return;
    this.auto.player = value;
    this.dispatchEvent(Event.AutoFightPlayerUpdate);
  }

  /** Waits for the next frame, as the building's update arrives just after the fighter's. */
  protected override continueAutoFight(): void {
    TimeMgr.Ins.callFew(() => this.giveAutoOrder());
  }

  /** Gives the next automatic order, if there is enough energy for it. */
  private giveAutoOrder(): void {
    const { myPlayerInfo: me, war } = this;
    if (this.callFight || !me || Orders.orderFault(this, me)) return;
    if (this.autoFightBuild && !Orders.attackBuildFault(this, me, war.attackBuildCostPower)) {
      return this.doOperate(GuildFortressBattleOperateType.AttackBuild);
    }
    if (!this.autoFightPlayer || me.curState !== State.StandBy || me.curPower < war.attackPlayerCostPower) return;
    const [weakestRival] = Orders.rivalsOf(this, me);
    if (weakestRival) this.doOperate(GuildFortressBattleOperateType.AttackPlayer, weakestRival.playerId);
  }
}
