import { SkillBaseLO } from "@/config/battle";
import { EAttrType_Battle_Enum as Attr, EBuffGainType_Battle_Enum as Gain, EBuffType_Battle_Enum as Type } from "@/proxy/proto/BattleProto";
import type { Battlefield } from "./Battlefield";
import { BattleAIEntityStatusFlag as Flag } from "./BattleClientDef";
import { checkConditions } from "./conditions";
import { type Buff, type Fighter, makeSkill } from "./Fighter";
import type { BattleRes } from "./IBattleAgency";
import type { SkillEvent } from "./SkillEvent";

/** Behaviour of a type of buff. */
interface BuffHelper {
  /** What the holder can't do. */
  status?: Flag;
  /** Limits its number itself, instead of by its row's `canOverlay`. */
  limitsItself?: true;
  /** Returns false if the buff has done its work and isn't kept. */
  onAdd?(holder: Fighter, buff: Buff, battle: Battlefield, res: BattleRes): boolean | void;
  onRemove?(holder: Fighter, buff: Buff): void;
  onRoundStart?(holder: Fighter, buff: Buff, battle: Battlefield): void;
  /** After each action. */
  onActed?(holder: Fighter, buff: Buff, battle: Battlefield): void;
  /** At the end of each of the holder's turns, even without an action. */
  onTurnEnd?(holder: Fighter, buff: Buff, battle: Battlefield): void;
  /** When its turns are over. */
  onExpire?(holder: Fighter, buff: Buff, battle: Battlefield): void;
  /** Before a hit's damage is dealt. */
  onHurt?(holder: Fighter, buff: Buff, hit: SkillEvent, battle: Battlefield, res: BattleRes): void;
}

const RATE = 10_000;
const attack = ({ source }: Buff): number => source.getAttr(Attr.Atk);
const share = (whole: number, { value }: Buff): number => Math.ceil((whole * value) / RATE);

/** Changes an attribute: rates by the value itself, others by a share of their initial value. */
function changeAttribute(holder: Fighter, buff: Buff, type: Attr, sign: 1 | -1): void {
  buff.amount = (sign * buff.value * (type < Attr.Crit ? holder.getInitAttr(type) : 1)) / RATE;
  holder.attrChanged(type, buff.amount);
}

const attributeOf = ({ type }: Buff): Attr => type % 1000;

/** Types from 1001 raise the attribute given by their last digits, types from 2001 lower it. */
const attribute = (sign: 1 | -1): BuffHelper => ({
  onAdd(holder, buff) {
    const type = attributeOf(buff);
    if (type === Attr.Anger) {
      holder.changeAnger((sign * buff.value) / 100);
      return false;
    }
    if (type !== Attr.Life) return changeAttribute(holder, buff, type, sign);
    buff.amount = sign * share(holder.firstLifeMax, buff);
    holder.changeLifeMax(buff.amount);
    holder.life = Math.min(holder.lifeMax, holder.life + Math.max(0, buff.amount));
  },
  onRemove(holder, buff) {
    if (attributeOf(buff) !== Attr.Life) return holder.attrChanged(attributeOf(buff), -buff.amount);
    holder.changeLifeMax(-buff.amount);
  },
});

const raising = (type: Attr): BuffHelper => ({
  onAdd: (holder, buff) => changeAttribute(holder, buff, type, 1),
  onRemove: (holder, buff) => holder.attrChanged(type, -buff.amount),
});

const shield = (measure: (holder: Fighter, buff: Buff) => number): BuffHelper => ({
  onAdd(holder, buff) {
    buff.amount = share(measure(holder, buff), buff);
  },
  onHurt(holder, buff, hit, battle, res) {
    const absorbed = Math.min(buff.amount, hit.damage);
    buff.amount -= absorbed;
    hit.damage -= absorbed;
    hit.shield += absorbed;
    res.buffAccount = [...(res.buffAccount ?? []), { type: buff.type, value: absorbed }];
    if (!buff.amount) battle.removeBuff(holder, buff, res);
  },
});
const SHIELDS: readonly Type[] = [Type.Shield4, Type.Shield5, Type.Shield8];

/** Returns the rest of a fighter's shields. */
export const getShield = ({ buffLst }: Fighter): number =>
  buffLst.reduce((sum, { type, amount }) => (SHIELDS.includes(type) ? sum + amount : sum), 0);

function namedAttribute({ row }: Buff): Attr {
  const [_value, type = Attr.Atk] = row.effect as number[];
  return type;
}

/** Raises the buff's attribute if its conditions hold by now, and takes that back if they don't any more. */
function updateConditional(holder: Fighter, buff: Buff, battle: Battlefield): void {
  const holds = checkConditions(buff.row.effectEx ?? [], holder, battle);
  const isRaised = !!buff.amount;
  if (holds === isRaised) return;
  if (holds) return changeAttribute(holder, buff, namedAttribute(buff), 1);
  holder.attrChanged(namedAttribute(buff), -buff.amount);
  buff.amount = 0;
}

const count = ({ buffLst }: Fighter, type: Type): number => buffLst.filter((buff) => buff.type === type).length;

const helpers: Partial<Record<number, BuffHelper>> = {
  [Type.Benumb]: { status: Flag.DIZZINESS },
  [Type.Silence]: { status: Flag.SILENCE },
  [Type.Frozen]: { status: Flag.FROZEN },
  [Type.NormalFree]: { status: Flag.IMPRISONED },

  /** Damage by the source's attack. */
  [Type.Firing]: { onTurnEnd: (holder, buff, battle) => battle.applyBuffDamage(holder, share(attack(buff), buff), buff) },
  /** Damage by the holder's maximum life, at most twice the source's attack. */
  [Type.Posioned]: {
    onTurnEnd: (holder, buff, battle) =>
      battle.applyBuffDamage(holder, Math.min(share(holder.lifeMax, buff), Math.ceil(2 * attack(buff))), buff),
  },
  /** Damage when it expires. */
  [Type.DeathSign]: { onExpire: (holder, buff, battle) => battle.applyBuffDamage(holder, share(attack(buff), buff), buff) },

  [Type.SockBlood]: raising(Attr.SockBlood),
  [Type.FireEle]: raising(Attr.Hurt),

  /** Removes the types that it lists, or all debuffs if it lists none. */
  [Type.AppointedDisperse]: {
    onAdd(holder, { row }, battle, res) {
      const listedTypes: number[] = row.effectEx ?? [];
      const isMeant = (buff: Buff): boolean =>
        listedTypes.length ? listedTypes.includes(buff.type) : buff.row.gainType === Gain.Debuff;
      battle.removeBuffs(holder, (buff) => !!buff.row.canDisperse && isMeant(buff), res);
      return false;
    },
  },

  /** Replaces the plain attack by another skill. */
  [Type.SkillChange]: {
    onAdd(holder, buff, { rows }) {
      const row = rows(SkillBaseLO).get(buff.value);
      if (!row || !holder.skillLst.length) return false;
      buff.skill = makeSkill(row, rows);
      holder.skillLst[0] = buff.skill;
    },
    onRemove(holder) {
      holder.skillLst[0] = holder.buffLst.findLast(({ skill }) => skill)?.skill ?? holder.plainAttack!;
    },
  },
  /** Anger skills are free, see `Battle.costOf`. */
  [Type.ActionChange]: {},
  /** Blocks new debuffs, see `Battlefield.acceptsBuff`. */
  [Type.Immune]: {},

  [Type.FreeHurt]: {
    onHurt(_holder, _buff, hit) {
      hit.damage = 0;
    },
  },
  /** Increases the damage taken. */
  [Type.DarkSign]: {
    onHurt(_holder, buff, hit) {
      hit.damage += share(hit.damage, buff);
    },
  },
  /** Heals at the end of the holder's turn. */
  [Type.FlowerSign]: { onTurnEnd: (holder, buff, battle) => battle.applyBuffDamage(holder, -share(attack(buff), buff), buff) },

  /** The third one triggers the holder's anger skill, the fourth one removes them all. */
  [Type.ThunderEle]: {
    limitsItself: true,
    onAdd(holder, _buff, battle, res) {
      const earlierOnes = count(holder, Type.ThunderEle);
      if (earlierOnes === 2) battle.doActionSkill(holder);
      if (earlierOnes < 3) return true;
      battle.removeBuffs(holder, ({ type }) => type === Type.ThunderEle, res);
      return false;
    },
  },

  /** Raises an attribute while its conditions hold. */
  [Type.ConditionAttrAdd]: {
    onAdd: updateConditional,
    onRoundStart: updateConditional,
    onTurnEnd: updateConditional,
    onRemove: (holder, buff) => holder.attrChanged(namedAttribute(buff), -buff.amount),
  },

  /** Shields by the source's attack, the holder's life and the source's life. */
  [Type.Shield4]: shield((_holder, buff) => attack(buff)),
  [Type.Shield5]: shield(({ lifeMax }) => lifeMax),
  [Type.Shield8]: shield((_holder, { source }) => source.lifeMax),

  /** Additional targets of plain attacks, see `extraTargetsOf`. */
  [Type.NormalTargetPlus]: {},
  /** Lets hits that ignore defence be critical, see `getNumericalSource`. */
  [Type.RealHurtCrit]: {},
  /** Saves the holder from death once, see `Battlefield.changeEntityLife`. */
  [Type.HuShenFu]: {},

  /** Damages a random enemy after each action. */
  [Type.FlyingFeathers]: {
    onActed(holder, buff, battle) {
      const target = battle.anyEnemyOf(holder);
      if (target) battle.applyBuffDamage(target, share(holder.getAttr(Attr.Atk), buff), { ...buff, source: holder });
    },
  },
  /** Gives anger each round. */
  [Type.MagicalCircle]: {
    onRoundStart(holder, buff, battle) {
      holder.changeAnger(buff.value / 100);
      battle.postRes(battle.newRes(holder, buff.source), holder);
    },
  },
};

const raise = attribute(1);
const cut = attribute(-1);

export function getBufferHelper(type: number): BuffHelper | undefined {
  if (type > 1000 && type <= 1038) return raise;
  if (type > 2000 && type <= 2038) return cut;
  return helpers[type];
}
