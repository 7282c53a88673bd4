import { readFileSync } from "node:fs";
import { GuildFortressGridTypeLO } from "@/config/guild";
import { ConstLO } from "@/config/preload";
import type { Fill, MessageClass } from "@/extension/socket/fields";
import {
  type AOIMemberInfo_GuildFortress_S2C, EMapGridType_GuildFortress_Enum as Kind, EPlayerState_GuildFortress_Enum as Doing,
  type GridInfo_GuildFortress_S2C,
} from "@/proxy/proto/GuildFortressProto";
import { fighterState, GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import { Land } from "@/rules/guildFortress/Land";
import { readMap } from "@/rules/guildFortress/mapData";
import type { Building, Field, Fighter } from "@/rules/guildFortress/orders";
import type { GuildFortressState } from "@/rules/guildFortress/phases";
import { guildOf } from "../guild/guilds";
import type { Player } from "../Player";
import { profile } from "../profile";
import { constant, row, rows } from "../tables";
import type { World } from "../World";
import { isMonthly, phaseNow } from "./rounds";

export type MemberInfo = Fill<AOIMemberInfo_GuildFortress_S2C>;

/** A fighter in the war. */
export interface Member {
  playerId: number;
  guildId: number;
  doing: Doing;
  /** Where they are or march to; -1 once they're out. */
  gridId: number;
  /** The tile where a march began, and its length in tiles. */
  from: number;
  steps: number;
  /** Start and end of their action; for the dead, an `end` of 0 lets them return. */
  start: number;
  end: number;
  /** The player whom they fight; 0 for the building. */
  target: number;
  isAttacker: boolean;
  power: number;
  fightCap: number;
  /** Lives that are used up. */
  lifes: number;
  /** When a march can be sped up again. */
  rested: number;
  streak: number;
  kills: number;
  captures: number;
  score: number;
  /** Life left to each hero by earlier fights. */
  lives: Readonly<Record<string, number>>;
}

/** A fighter as they were in a fight. */
type Side = readonly [playerId: number, power: number, fightCap: number, gridId: number];

/** A fight. Without a second side it was against a building. */
export interface Fought {
  sides: readonly [Side, Side?];
  result: number;
  uuid: string;
  dt: number;
}

export interface FieldRecord {
  /** `killer` is the guild that has beaten this one, or 0. */
  guilds: { id: number; home: number; killer: number }[];
  /** Owner and life of each building. */
  grids: Record<number, { owner: number; hp: number }>;
  members: Record<number, Member>;
  /** Fights of guilds that have players: all of the players' own, and the latest of the others. */
  fights: Fought[];
}

const lands = new Map<string, Land>();

export function landOf(gameId: number): Land {
  const name = row(ConstLO, isMonthly(gameId) ? "GuildFortressMonthMapName" : "GuildFortressMapName").constValue;
  const known = lands.get(name);
  if (known) return known;
  const land = new Land(readMap(readFileSync(`build/assets/guildFortress/maps/${name}.bin`))!);
  lands.set(name, land);
  return land;
}

/** Buildings that can be held, with their kind. */
export const buildingsOf = ({ map }: Land): [id: number, kind: Kind][] =>
  [...map.builds].flatMap(([id, { buildType }]) => (buildType > Kind.Obstacle ? [[id, buildType]] : []));

export const newMember = (playerId: number, guildId: number, home: number, fightCap: number): Member => ({
  playerId, guildId, doing: Doing.Dead, gridId: home, from: home, steps: 0, start: 0, end: 0, target: 0, isAttacker: false,
  power: constant("GuildFortressPower"), fightCap, lifes: 0, rested: 0, streak: 0, kills: 0, captures: 0, score: 0, lives: {},
});

/** A field at a moment, for the rules of orders. */
export class WarField implements Field {
  readonly land: Land;
  private readonly players: ReadonlyMap<number, Player>;

  constructor(
    readonly world: World,
    readonly record: FieldRecord,
    readonly gameId: number,
    /** Computed up to this time. */
    public now = world.now,
  ) {
    this.land = landOf(gameId);
    this.players = new Map(world.players.map((player) => [player.playerId, player]));
  }

  get phase(): GuildFortressState {
    return phaseNow(this.now).state;
  }

  get members(): Member[] {
    return Object.values(this.record.members);
  }

  playerOf({ playerId }: Pick<Member, "playerId">): Player | undefined {
    return this.players.get(playerId);
  }

  isRealPlayer(member: Pick<Member, "playerId">): boolean {
    const player = this.playerOf(member);
    return !!player && !this.world.isResident(player);
  }

  isGuildOut = (id: number): boolean => !!this.record.guilds.find((guild) => guild.id === id)?.killer;

  stateOf(member: Member): State {
    if (this.isGuildOut(member.guildId)) return State.Fail;
    return fighterState(member.doing, member.end, this.now, constant("GuildFortressLifes") - member.lifes) ?? State.Init;
  }

  fighter(member: Member): Fighter {
    const { playerId, guildId, gridId, power: curPower, fightCap } = member;
    return { playerId, guildId, gridId, curPower, fightCap, curState: this.stateOf(member) };
  }

  getPlayerInfo(id: number): Fighter | undefined {
    const member = this.record.members[id];
    return member && this.fighter(member);
  }

  getBuildShowPlayers(id: number): Fighter[] {
    const fighters = this.members.filter(({ gridId }) => gridId === id).map((member) => this.fighter(member));
    return fighters.filter(({ curState }) => [State.StandBy, State.Fight, State.Move].includes(curState));
  }

  getBuildInfo(buildId: number): Building | undefined {
    const grid = this.record.grids[buildId];
    const home = this.record.guilds.find((guild) => guild.home === buildId);
    return grid && { buildId, guildId: grid.owner, curLife: grid.hp, originGuildId: home?.id ?? 0 };
  }

  findPath(from: number, to: number, guildId: number): number[] {
    const held = Object.entries(this.record.grids).map(([id, { owner }]) => ({ buildId: Number(id), guildId: owner }));
    return this.land.findPath(guildId, held, from, to);
  }

  /** Returns the score and the full life of a building. */
  worthOf(id: number): GuildFortressGridTypeLO {
    return rows(GuildFortressGridTypeLO).get(this.land.map.builds.getValue(id)!.buildType)!;
  }

  scoreOf(guildId: number): number {
    let score = 0;
    for (const [id, { owner }] of Object.entries(this.record.grids)) if (owner === guildId) score += this.worthOf(Number(id)).score;
    return score;
  }

  sideOf({ playerId, power, fightCap, gridId }: Member): Side {
    return [playerId, power, fightCap, gridId];
  }

  // For clients

  infoOf(member: Member): MemberInfo {
    const player = this.playerOf(member);
    const {
      playerId, guildId, doing, gridId, from, steps, start, end, target, isAttacker, power, fightCap, lifes, rested, streak,
    } = member;
    return {
      playerId, state: doing, stateEndDt: end, name: player?.name, guildId, avatar: player && profile(player).avatar, gridId,
      originalGridId: from, serverId: player?.serverId, fightTargetId: target, power, fightCap, stateStartDt: start, moveGridNum: steps,
      lifes, speedUpEndDt: rested, continueKillCount: streak, isAttacker,
    };
  }

  gridOf(id: number): Fill<GridInfo_GuildFortress_S2C> {
    const { owner, hp } = this.record.grids[id]!;
    return { id, ownerGuildId: owner, hp };
  }

  /** Tells everybody online whose guild fights here. */
  pushToAll<M extends object>(cls: MessageClass<M>, fields: Fill<M>, except?: number): void {
    const ids = new Set(this.record.guilds.map(({ id }) => id));
    for (const player of this.players.values()) {
      if (player.playerId === except || !this.world.isOnline(player)) continue;
      if (ids.has(guildOf(player, this.world)?.id ?? 0)) this.world.push(player, cls, fields);
    }
  }
}
