import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { Listener } from "@/extension/eventListener/Listener";
import { GuildFortressGridInfoLO, GuildFortressGridMonthInfoLO } from "@/config/guild";
import { TimerManager } from "@/core/manager/TimerManager";
import {
  type AOIMemberInfo_GuildFortress_S2C as Member, EMapGridType_GuildFortress_Enum as Kind, EPlayerState_GuildFortress_Enum as ServerState,
  type GetWarFieldsInfoR_GuildFortress_S2C as WarField, type GridInfo_GuildFortress_S2C as Grid,
  type GuildDefeatedP_GuildFortress_S2C as Defeat,
} from "@/proxy/proto/GuildFortressProto";
import { fighterState, GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import type { GuildFortressModule } from "../GuildFortressModule";
import { GuildFortressFightType, GuildFortressState } from "@/rules/guildFortress/phases";
import {
  type BattleEvents, type GuildFortressBattleBuildInfoVo as Build, GuildFortressBattleBuildShowState as Shown,
  GuildFortressBattleEvent as Event, type GuildFortressBattleGuildInfoVo as GuildVo, GuildFortressBattleGuildState as GuildState,
  type GuildFortressBattlePlayeDeadInfoVo as Death, type GuildFortressBattlePlayeFightInfoVo as Fight,
  type GuildFortressBattlePlayerInfoVo as Player, type GuildFortressBattlePlayerMoveInfoVo as Move,
} from "./GuildFortressBattleEnum";

/** Values of a fighter before a change. */
type Before = Pick<Player, "gridId" | "curState" | "continueKillCount">;

/** Additional records of fighters in one state, such as marches. */
interface StateRecords<T extends { endDt: number }> {
  store: Dictionary<number, T>;
  state: State;
  event: typeof Event["MoveInfoUpdate" | "FightInfoUpdate" | "DeadInfoUpdate"];
  make(member: Member, player: Player, streak: number): T;
}

const INSIDE_STATES = [State.StandBy, State.Fight, State.Move];

/** Guilds, buildings and fighters of the war, according to the server's records. */
export abstract class FortressRecords extends Listener {
  declare readonly events: BattleEvents;

  protected readonly guilds = new Dictionary<number, GuildVo>();
  protected readonly builds = new Dictionary<number, Build>();
  protected readonly players = new Dictionary<number, Player>();
  protected readonly moves = new Dictionary<number, Move>();
  protected readonly fights = new Dictionary<number, Fight>();
  protected readonly deaths = new Dictionary<number, Death>();
  /** Ids of the fighters in each building, in order of arrival. */
  private readonly fightersByBuild = new Map<number, Set<number>>();
  protected playerId = 0;
  protected fightType = GuildFortressFightType.None;
  private readonly stateRecords = [
    {
      store: this.moves, state: State.Move, event: Event.MoveInfoUpdate,
      make: (member, { playerId }) => ({
        playerId, originGridId: member.originalGridId ?? 0, targetGridId: member.gridId ?? 0,
        startDt: member.stateStartDt ?? 0, endDt: member.stateEndDt ?? 0,
        costTime: (member.moveGridNum ?? 0) * this.war.oneGirdMoveCostTime, speedUpCdEndDt: member.speedUpEndDt ?? 0,
      }),
    } satisfies StateRecords<Move>,
    {
      store: this.fights, state: State.Fight, event: Event.FightInfoUpdate,
      make: (member, { playerId, gridId }, oldContinueKillCount) => {
        const targetId = member.fightTargetId ?? 0;
        const endDt = member.stateEndDt ?? 0;
        const seconds = targetId ? this.war.attackPlayerCostTime : this.war.attackBuildCostTime;
        return {
          playerId, targetId, buildId: gridId, startDt: endDt - seconds, endDt, isChallenge: !!member.isAttacker, oldContinueKillCount,
        };
      },
    } satisfies StateRecords<Fight>,
    {
      store: this.deaths, state: State.Dead, event: Event.DeadInfoUpdate,
      make: ({ stateEndDt: endDt = 0 }, { playerId }) => ({ playerId, startDt: endDt - this.war.rebornTime, endDt }),
    } satisfies StateRecords<Death>,
  ] as readonly StateRecords<{ endDt: number }>[];

  protected abstract readonly war: GuildFortressModule;

  protected get now(): number {
    return TimerManager.Ins.getServerTime();
  }

  // Queries

  get myPlayerInfo(): Player | undefined {
    return this.players.getValue(this.playerId);
  }

  get myGuildInfo(): GuildVo | undefined {
    return this.guilds.getValue(this.myPlayerInfo?.guildId ?? 0);
  }

  get myMoveInfo(): Move | undefined {
    return this.moves.getValue(this.playerId);
  }

  getGuildInfo = (id: number): GuildVo | undefined => this.guilds.getValue(id);
  getBuildInfo = (id: number): Build | undefined => this.builds.getValue(id);
  getPlayerInfo = (id: number): Player | undefined => this.players.getValue(id);
  getMoveInfo = (playerId: number): Move | undefined => this.moves.getValue(playerId);
  getFightInfo = (playerId: number): Fight | undefined => this.fights.getValue(playerId);
  getDeadInfo = (playerId: number): Death | undefined => this.deaths.getValue(playerId);

  getBuildShowPlayers(buildId: number): List<Player> {
    return List.of([...(this.fightersByBuild.get(buildId) ?? [])].flatMap((id) => this.getPlayerInfo(id) ?? []));
  }

  getAllShowMoveInfo(): List<Move> {
    return this.moves.getValues();
  }

  /** Returns enemy marches towards buildings of the player's guild. */
  getAttactMoveInfos(): List<Move> {
    const myGuildId = this.myGuildInfo?.id;
    return this.moves.getValues().filter(({ playerId, targetGridId }) => {
      const guildId = this.getPlayerInfo(playerId)?.guildId;
      return !!myGuildId && !!guildId && guildId !== myGuildId && this.getBuildInfo(targetGridId)?.guildId === myGuildId;
    });
  }

  getSurplusMoveTime(playerId: number): number {
    return Math.max((this.getMoveInfo(playerId)?.endDt ?? 0) - this.now, 0);
  }

  getSurplusFightTime(playerId: number): number {
    return Math.max((this.getFightInfo(playerId)?.endDt ?? 0) - this.now, 0);
  }

  // Full state from the server

  init(playerId: number, _mapPath: string, field: WarField | undefined, fightType: GuildFortressFightType): void {
    this.clear();
    this.playerId = playerId;
    this.fightType = fightType;
    if (field) {
      this.initGuilds(field);
      this.initBuilds(field);
      for (const member of field.allMemberInfo ?? []) this.initPlayer(member);
      for (const { playerId: id, buildId } of this.fights.getValues()) this.markFight(id, buildId);
    }
    const playerIds = this.players.getKeys().getArray();
    const buildIds = this.builds.getKeys().getArray();
    this.dispatchEvent(Event.PlayerInfoUpdate, ...playerIds);
    this.dispatchEvent(Event.PlayerStateUpdate, ...playerIds);
    this.dispatchEvent(Event.MyPlayerInfoUpdate);
    this.dispatchEvent(Event.MyPlayerStateUpdate);
    this.dispatchEvent(Event.BuildInfoUpdate, ...buildIds);
    this.dispatchEvent(Event.BuildStateUpdate, ...buildIds);
    this.dispatchEvent(Event.GuildInfoUpdate, ...this.guilds.getKeys());
    for (const { event, store } of this.stateRecords) this.dispatchEvent(event, ...store.getKeys());
  }

  clear(): void {
    this.playerId = 0;
    this.fightType = GuildFortressFightType.None;
    for (const store of [this.guilds, this.builds, this.players, this.moves, this.fights, this.deaths]) store.clear();
    this.fightersByBuild.clear();
  }

  private initGuilds({ guildInfos }: WarField): void {
    const registeredGuilds = new Map([...this.war.curFightRegisterGuildList].map((guild) => [guild.id, guild]));
    const infosById = [...(guildInfos ?? [])].sort((a, b) => (a.guildId ?? 0) - (b.guildId ?? 0));
    infosById.forEach(({ guildId: id = 0, crystalGridId, killerGuild }, colorId) => {
      const guild = registeredGuilds.get(id);
      if (!guild) this.log("获取不到联盟信息：", id);
      this.guilds.add(id, {
        id, homeId: crystalGridId ?? 0, colorId, name: guild?.name ?? "", serverId: guild?.serverId ?? 0, killerId: killerGuild ?? 0,
        curState: GuildState.Normal, icon: guild?.icon ?? "", avatar: guild?.avatar ?? "", fight: guild?.fightCap ?? 0,
      });
    });
  }

  private initBuilds({ info }: WarField): void {
    const names = this.fightType === GuildFortressFightType.Month ? GuildFortressGridMonthInfoLO : GuildFortressGridInfoLO;
    for (const { id = 0, ownerGuildId = 0, hp = 0 } of info ?? []) {
      const row = names.get(id);
      if (!row) this.logWarning("找不到建筑名字信息", id, this.fightType);
      this.builds.add(id, {
        buildId: id, name: row?.name || "未定义", guardName: row?.guardname || "未定义", guildId: ownerGuildId, curLife: hp, maxLife: 0, score: 0,
        costPower: this.war.attackBuildCostPower, costTime: this.war.attackBuildCostTime,
        originGuildId: 0, buildType: Kind.Empty, curState: Shown.Normal,
      });
    }
    for (const guild of this.guilds.getValues()) {
      const home = this.getBuildInfo(guild.homeId);
      if (!home) this.log("获取不到大本营信息:", guild.id);
      if (home?.guildId !== guild.id) guild.curState = GuildState.Dead;
      if (!home) continue;
      home.originGuildId = guild.id;
      if (this.areHomesProtected) home.curState = Shown.Protect;
    }
  }

  private initPlayer(member: Member): void {
    const { playerId = 0, name = "", serverId = 0, guildId = 0 } = member;
    const player: Player = {
      playerId, playerName: name, serverId, guildId, maxPower: this.war.fightMaxPower, ...this.fighterValues(member, guildId),
      curState: State.Init,
    };
    player.curState = this.stateOf(member, player);
    this.players.add(playerId, player);
    for (const { store, state, make } of this.stateRecords) {
      if (state === player.curState) store.add(playerId, make(member, player, player.continueKillCount));
    }
    if (this.isInside(player)) this.enter(player);
  }

  private markFight(playerId: number, buildId: number): void {
    const build = this.getBuildInfo(buildId);
    if (!build) this.log("获取不到战斗建筑信息:", playerId, buildId);
    else if (build.curState === Shown.Protect) this.log("处于保护期的建筑发生了战斗:", buildId);
    else build.curState = Shown.Fight;
  }

  private get areHomesProtected(): boolean {
    return [GuildFortressState.FightWatch, GuildFortressState.FightProtect].includes(this.war.gameStateInfo.state);
  }

  private fighterValues(
    member: Member, guildId: number,
  ): Omit<Player, "playerId" | "playerName" | "serverId" | "guildId" | "maxPower" | "curState"> {
    return {
      gridId: this.tileOf(member.gridId ?? 0, guildId),
      curPower: member.power ?? 0,
      // The server counts the lives used.
      life: this.war.fightMaxLife - (member.lifes ?? 0),
      continueKillCount: member.continueKillCount ?? 0,
      fightCap: member.fightCap ?? 0,
      playerAvatar: member.avatar ?? "",
    };
  }

  /** Returns a fighter's tile. Without one, fighters are at home as long as their guild has it. */
  private tileOf(gridId: number, guildId: number): number {
    if (gridId >= 0) return gridId;
    const guild = this.getGuildInfo(guildId);
    return guild?.curState === GuildState.Normal ? guild.homeId : -1;
  }

  protected stateOf({ state, stateEndDt = 0 }: Pick<Member, "state" | "stateEndDt">, { gridId, guildId, life }: Player): State {
    if (gridId < 0) {
      const guild = this.getGuildInfo(guildId);
      if (guild?.curState === GuildState.Dead) return State.Fail;
      if (!guild) {
        this.log("无法判断玩家是否已被淘汰，找不到公会信息", guildId);
        return State.Init;
      }
    }
    const curState = fighterState(state ?? ServerState.Dead, stateEndDt, this.now, life);
    if (curState === undefined) this.log("错误的玩家状态", state);
    return curState ?? State.Init;
  }

  // Changes

  updatePlayerInfo(member: Member | undefined): void {
    if (!member) return;
    const player = this.getPlayerInfo(member.playerId ?? 0);
    if (!player) return this.log("找不到玩家，无法更新数据", member.playerId);
    const before = { ...player };
    Object.assign(player, this.fighterValues(member, member.guildId ?? player.guildId));
    player.curState = this.stateOf(member, player);
    this.onPlayerChange(player, before, member);
  }

  updateGridInfo(grid: Grid | undefined): void {
    const build = this.getBuildInfo(grid?.id ?? 0);
    if (!grid || !build) return;
    const oldGuildId = build.guildId;
    build.guildId = grid.ownerGuildId ?? 0;
    build.curLife = grid.hp ?? 0;
    const hasNewOwner = build.guildId !== oldGuildId;
    if (hasNewOwner) this.onOwnerChange(build, oldGuildId);
    const homeGuild = this.getGuildInfo(build.originGuildId);
    if (homeGuild && build.curLife <= 0 && homeGuild.curState !== GuildState.Dead) {
      homeGuild.curState = GuildState.Dead;
      this.dispatchEvent(Event.GuildInfoUpdate, homeGuild.id);
    }
    this.dispatchEvent(Event.BuildInfoUpdate, build.buildId);
    if (hasNewOwner) this.dispatchEvent(Event.BuildGuildUpdate, build.buildId);
  }

  onGuildDefeatedPPush({ guildId, members, killerGuildId = 0, gridInfos }: Defeat): void {
    if (!guildId) return this.log("服务端数据异常，没有被淘汰公会的ID");
    const guild = this.getGuildInfo(guildId);
    if (!guild) return this.log("数据异常，找不到被淘汰公会的信息", guildId);
    guild.killerId = killerGuildId;
    guild.curState = GuildState.Dead;
    for (const id of members ?? []) {
      const player = this.getPlayerInfo(id);
      if (!player) continue;
      const before = { ...player };
      Object.assign(player, { gridId: -1, curState: State.Fail });
      this.onPlayerChange(player, before);
    }
    for (const grid of gridInfos ?? []) this.updateGridInfo(grid);
    this.onDefeat(guild);
    this.dispatchEvent(Event.GuildInfoUpdate, guildId);
  }

  /** Ends the protection of homes. */
  onFightProtectEnd(): void {
    for (const { homeId } of this.guilds.getValues()) this.updateBuildState(homeId);
  }

  /** Sets a building's life to 0 after the server has answered that the player's guild holds it already. */
  forceUpdateBuildHp(buildId: number): void {
    const build = this.getBuildInfo(buildId);
    if (build && this.myGuildInfo && build.guildId !== this.myGuildInfo.id) build.curLife = 0;
  }

  /** Applies the effects of a fighter's change. `member` is the server's record, if that caused the change. Subclasses add more effects. */
  protected onPlayerChange(player: Player, before: Before, member?: Member): void {
    const { playerId, gridId, curState } = player;
    const hasNewState = curState !== before.curState;
    if (hasNewState) {
      const isInside = this.isInside(player);
      // Fighters who stay in the building keep their place in the order.
      if (!isInside || gridId !== before.gridId) this.fightersByBuild.get(before.gridId)?.delete(playerId);
      if (isInside) this.enter(player);
    }
    for (const records of this.stateRecords) {
      if (this.updateStateRecord(records, player, before, member)) this.dispatchEvent(records.event, playerId);
    }
    if (hasNewState) {
      this.updateBuildState(before.gridId);
      if (gridId !== before.gridId) this.updateBuildState(gridId);
      this.dispatchEvent(Event.PlayerStateUpdate, playerId);
      if (playerId === this.playerId || gridId === this.myPlayerInfo?.gridId) this.continueAutoFight();
    }
    this.dispatchEvent(Event.PlayerInfoUpdate, playerId);
    if (playerId !== this.playerId) return;
    if (hasNewState) this.dispatchEvent(Event.MyPlayerStateUpdate);
    this.dispatchEvent(Event.MyPlayerInfoUpdate);
  }

  /** Adds, replaces or removes a fighter's record. Returns whether it has changed. */
  private updateStateRecord(
    { store, state, make }: StateRecords<{ endDt: number }>, player: Player, before: Before, member: Member | undefined,
  ): boolean {
    const { playerId, curState } = player;
    if (curState !== state) return !!store.remove(playerId);
    if (!member || store.getValue(playerId)?.endDt === (member.stateEndDt ?? 0)) return false;
    store.add(playerId, make(member, player, before.continueKillCount));
    return true;
  }

  /** Called when the player, or a fighter in the same building, changes. */
  protected continueAutoFight(): void {}

  protected onOwnerChange(_build: Build, _oldGuildId: number): void {}

  protected onDefeat(_guild: GuildVo): void {}

  private isInside({ gridId, curState }: Player): boolean {
    return gridId >= 0 && INSIDE_STATES.includes(curState);
  }

  private enter({ gridId, playerId }: Player): void {
    const inside = this.fightersByBuild.get(gridId) ?? new Set();
    this.fightersByBuild.set(gridId, inside.add(playerId));
  }

  private updateBuildState(buildId: number): void {
    const build = this.getBuildInfo(buildId);
    if (!build) return;
    const isFought = this.fights.getValues(false).some((fight) => fight.buildId === buildId);
    let state = isFought ? Shown.Fight : Shown.Normal;
    if (build.originGuildId && this.areHomesProtected) state = Shown.Protect;
    if (state === build.curState) return;
    build.curState = state;
    this.dispatchEvent(Event.BuildStateUpdate, buildId);
  }
}
