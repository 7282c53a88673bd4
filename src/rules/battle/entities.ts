import { CreepLO, SkillBaseLO } from "@/config/battle";
import { HeroLO } from "@/config/hero";
import type { Attribute } from "@/config/table";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import type { SBattleEntity_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import {
  BattleEntityType_Battle_Enum as Kind, EAttrType_Battle_Enum as Attr, type EBattleSide_Battle_Enum as Side,
} from "@/proxy/proto/BattleProto";
import type { Hero_GameDef_S2C, Summoner_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Rows } from "../rows";
import { strength } from "../strength";
import { BattleEntityType } from "./BattleClientDef";
import { entityId as idOf } from "./entityId";
import { type FighterInfo, plainAttr } from "./Fighter";

export type Entity = Fill<SBattleEntity_BattleDef_S2C>;

/** An enemy. Its level is the number of its stage. */
export interface Enemy {
  /** Id of a creep. */
  code: number;
  level: number;
  /** Multipliers of the usual values at its level. */
  life?: number;
  atk?: number;
  isBoss?: boolean;
  /** Life lost in earlier battles. */
  hurt?: number;
}

/** Growth of enemies' strength from stage to stage. */
const PER_STAGE = 1.08;
/** Base rates of all entities. */
const RATES: readonly Attribute[] = [[Attr.Crit, 1000], [Attr.ParryCoff, 3000]];
/** The trainer's position, behind the heroes. */
const TRAINER_POSITION = 99;

/** Returns a hero as a battle entity at its team position. `bonuses` are attributes that only count in battle. */
export function heroEntity(hero: Fill<Hero_GameDef_S2C>, side: Side, rows: Rows, bonuses: readonly Attribute[] = []): Entity {
  const { code, level, sectionLevel, dermaCode, transformLevel, starLevel, pos = 1 } = hero;
  const ext = starLevel ? JSON.stringify({ starLevel }) : "";
  const identity = { entityId: idOf(side, pos), code, type: Kind.Hero, level, sectionLevel, dermaCode, transformLevel, ext };
  const skillIds = Array.from(hero.skillList ?? [], (skill) => skill.code!);
  return withStrength(identity, [...(hero.attr ?? [])], skillIds, rows, bonuses);
}

/** Returns a creep as a battle entity: as strong as its hero, times the growth of its stage. */
export function enemyEntity({ code, level, life = 1, atk = 1, isBoss, hurt = 0 }: Enemy, side: Side, pos: number, rows: Rows): Entity {
  const heroId = rows(CreepLO).get(code)?.heroId ?? 0;
  const { attr, skillList } = strength({ code: heroId, level: 1 }, {}, rows);
  const growth = PER_STAGE ** level;
  const factors: Partial<Record<Attr, number>> = { [Attr.Atk]: atk * growth, [Attr.Life]: life * growth, [Attr.Defence]: growth };
  const grownAttrs = Array.from(attr, ([type, value]): Attribute => [type, value * (factors[type as Attr] ?? 1)]);
  const identity = { entityId: idOf(side, pos), code: heroId, type: isBoss ? Kind.Boss : Kind.Creep, level };
  const enemy = withStrength(identity, grownAttrs, skillList.map((skill) => skill.code), rows);
  return { ...enemy, life: Math.max(0, enemy.lifeMax! - hurt) };
}

/** Returns a team's trainer, with the heroes' average strength; undefined without skills. */
export function trainerEntity(
  trainer: Fill<Summoner_GameDef_S2C>, team: readonly Entity[], side: Side, rows: Rows,
): Entity | undefined {
  const { level, dermaCode, skills } = trainer;
  const skillIds = Array.from(skills ?? []).filter(Boolean);
  if (!skillIds.length || !team.length) return undefined;
  const mean = (type: Attr): Attribute => [type, team.reduce((sum, { attr }) => sum + (attr?.getValue(type) ?? 0), 0) / team.length];
  const identity = { entityId: idOf(side, TRAINER_POSITION), type: Kind.Destiny, level, dermaCode };
  return withStrength(identity, [Attr.Atk, Attr.Life].map(mean), skillIds, rows);
}

/**
 * Adds an entity's skills, life, anger and attributes. Skills give bonuses, too. A bonus is added to a rate as it is; other attributes rise
 * by that many ten-thousandths of their basic value.
 */
function withStrength(
  identity: Entity, basicAttrs: readonly Attribute[], skillIds: number[], rows: Rows, bonuses: readonly Attribute[] = [],
): Entity {
  const basic = new Map(basicAttrs);
  const total = new Map(basicAttrs);
  const skillBonuses = skillIds.flatMap((id) => rows(SkillBaseLO).get(id)?.attr ?? []);
  for (const [type, bonus] of [...RATES, ...bonuses, ...skillBonuses]) {
    const gain = type < Attr.Crit ? ((basic.get(type) ?? 0) * bonus) / 10_000 : bonus;
    total.set(type, (total.get(type) ?? 0) + gain);
  }
  const attr = new Dictionary<number, number>();
  for (const [type, value] of total) attr.add(type, Math.round(value));
  const life = Math.max(1, Math.round(plainAttr(Attr.Life, attr.getValue(Attr.Life) ?? 0)));
  const hero = rows(HeroLO).get(identity.code!);
  return { ...identity, life, lifeMax: life, anger: hero?.initEnergy ?? 0, angerMax: hero?.maxEnergy || 100, attr, skillIds };
}

/** Converts a transmitted entity for the simulation. */
export function fighterInfo(entity: Entity): FighterInfo {
  const { entityId = 0, type, level = 1, life = 0, lifeMax = life, anger = 0, angerMax = 100, attr, skillIds = [] } = entity;
  const plainAttrs = Array.from(attr ?? [], ([type, value]): Attribute => [type, plainAttr(type, value)]);
  const entityType = type === Kind.Destiny ? BattleEntityType.SUMMONER : BattleEntityType.HERO;
  return { entityId, entityType, level, life, lifeMax, anger, angerMax, attr: plainAttrs, skills: skillIds };
}
