import { SkillBaseLO } from "@/config/battle";
import { EAttrType_Battle_Enum as Attr, EBuffGainType_Battle_Enum as Gain, EBuffType_Battle_Enum as Type } from "@/proxy/proto/BattleProto";
import type { Battle } from "./Battle";
import { BattleAIEntityStatusFlag as Flag } from "./BattleClientDef";
import { checkConditions } from "./conditions";
import { type Buff, type Fighter, makeSkill } from "./Fighter";
import type { BattleRes } from "./IBattleAgency";
import type { SkillEvent } from "./SkillEvent";

/** What a kind of buff does to its bearer. */
interface BuffHelper {
  /** What it keeps its bearer from while they act. */
  status?: Flag;
  /** It minds itself how many are borne, whatever its row says of that. */
  piles?: true;
  /** `false`: it has done its work and isn't kept. */
  onAdd?(holder: Fighter, buff: Buff, battle: Battle, res: BattleRes): boolean | void;
  onRemove?(holder: Fighter, buff: Buff): void;
  onRoundStart?(holder: Fighter, buff: Buff, battle: Battle): void;
  /** After each action. */
  onActed?(holder: Fighter, buff: Buff, battle: Battle): void;
  /** At the end of each turn, also of one without an action. */
  onTurnEnd?(holder: Fighter, buff: Buff, battle: Battle): void;
  /** Its time is up. */
  onExpire?(holder: Fighter, buff: Buff, battle: Battle): void;
  /** Before a hit lands. */
  onHurt?(holder: Fighter, buff: Buff, hit: SkillEvent, battle: Battle, res: BattleRes): void;
}

const RATE = 10_000;
const attack = ({ source }: Buff): number => source.getAttr(Attr.Atk);
const share = (whole: number, { value }: Buff): number => Math.ceil((whole * value) / RATE);

/** Changes an attribute: what isn't a rate by a share of its first value. */
function change(holder: Fighter, buff: Buff, type: Attr, sign: 1 | -1): void {
  buff.amount = (sign * buff.value * (type < Attr.Crit ? holder.getInitAttr(type) : 1)) / RATE;
  holder.attrChanged(type, buff.amount);
}

const attributeOf = ({ type }: Buff): Attr => type % 1000;

/** Kinds from 1001 raise the attribute that their last two digits name, those from 2001 cut it. */
const attribute = (sign: 1 | -1): BuffHelper => ({
  onAdd(holder, buff) {
    const type = attributeOf(buff);
    if (type === Attr.Anger) {
      holder.changeAnger((sign * buff.value) / 100);
      return false;
    }
    if (type !== Attr.Life) return change(holder, buff, type, sign);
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
  onAdd: (holder, buff) => change(holder, buff, type, 1),
  onRemove: (holder, buff) => holder.attrChanged(type, -buff.amount),
});

const shield = (measure: (holder: Fighter, buff: Buff) => number): BuffHelper => ({
  onAdd(holder, buff) {
    buff.amount = share(measure(holder, buff), buff);
  },
  onHurt(holder, buff, hit, battle, res) {
    const taken = Math.min(buff.amount, hit.damage);
    buff.amount -= taken;
    hit.damage -= taken;
    hit.shield += taken;
    res.buffAccount = [...(res.buffAccount ?? []), { type: buff.type, value: taken }];
    if (!buff.amount) battle.removeBuff(holder, buff, res);
  },
});
const SHIELDS: readonly Type[] = [Type.Shield4, Type.Shield5, Type.Shield8];

/** What is left of a fighter's shields. */
export const getShield = ({ buffLst }: Fighter): number =>
  buffLst.reduce((sum, { type, amount }) => (SHIELDS.includes(type) ? sum + amount : sum), 0);

const namedAttribute = ({ row }: Buff): Attr => (row.effect as number[])[1] ?? Attr.Atk;

function whileItHolds(holder: Fighter, buff: Buff, battle: Battle): void {
  const holds = checkConditions(buff.row.effectEx ?? [], holder, battle);
  if (holds === !!buff.amount) return;
  if (holds) return change(holder, buff, namedAttribute(buff), 1);
  holder.attrChanged(namedAttribute(buff), -buff.amount);
  buff.amount = 0;
}

const count = ({ buffLst }: Fighter, type: Type): number => buffLst.filter((buff) => buff.type === type).length;

const helpers: Partial<Record<number, BuffHelper>> = {
  [Type.Benumb]: { status: Flag.DIZZINESS },
  [Type.Silence]: { status: Flag.SILENCE },
  [Type.Frozen]: { status: Flag.FROZEN },
  [Type.NormalFree]: { status: Flag.IMPRISONED },

  /** Burns by the attack of who lit it. */
  [Type.Firing]: { onTurnEnd: (holder, buff, battle) => battle.wound(holder, share(attack(buff), buff), buff) },
  /** Eats a share of the life, on giants no more than two blows' worth. */
  [Type.Posioned]: {
    onTurnEnd: (holder, buff, battle) =>
      battle.wound(holder, Math.min(share(holder.lifeMax, buff), Math.ceil(2 * attack(buff))), buff),
  },
  /** Bursts when its time is up. */
  [Type.DeathSign]: { onExpire: (holder, buff, battle) => battle.wound(holder, share(attack(buff), buff), buff) },

  [Type.SockBlood]: raising(Attr.SockBlood),
  [Type.FireEle]: raising(Attr.Hurt),

  /** Takes off the kinds that it names, or all that burdens its bearer. */
  [Type.AppointedDisperse]: {
    onAdd(holder, { row }, battle, res) {
      const kinds: number[] = row.effectEx ?? [];
      for (const { id, type, row: other } of [...holder.buffLst]) {
        const isMeant = kinds.length ? kinds.includes(type) : other.gainType === Gain.Debuff;
        if (isMeant && other.canDisperse) battle.removeBuffs(holder, (buff) => buff.id === id, res);
      }
      return false;
    },
  },

  /** Another skill stands in for the plain attack. */
  [Type.SkillChange]: {
    onAdd(holder, buff, { rows }) {
      const row = rows(SkillBaseLO).get(buff.value);
      if (!row || !holder.skillLst.length) return false;
      holder.skillLst[0] = buff.skill = makeSkill(row, rows);
    },
    onRemove(holder) {
      holder.skillLst[0] = holder.buffLst.findLast(({ skill }) => skill)?.skill ?? holder.plainAttack!;
    },
  },
  /** The anger skill is free. */
  [Type.ActionChange]: {},
  /** Nothing that burdens its bearer sticks. */
  [Type.Immune]: {},

  [Type.FreeHurt]: {
    onHurt(_holder, _buff, hit) {
      hit.damage = 0;
    },
  },
  /** Each makes its bearer suffer more. */
  [Type.DarkSign]: {
    onHurt(_holder, buff, hit) {
      hit.damage += share(hit.damage, buff);
    },
  },
  /** Each heals at the end of its bearer's turn. */
  [Type.FlowerSign]: { onTurnEnd: (holder, buff, battle) => battle.wound(holder, -share(attack(buff), buff), buff) },

  /** The third has its bearer use their anger skill at once, a fourth clears them all. */
  [Type.ThunderEle]: {
    piles: true,
    onAdd(holder, _buff, battle, res) {
      const others = count(holder, Type.ThunderEle);
      if (others === 2) battle.doActionSkill(holder);
      if (others < 3) return true;
      battle.removeBuffs(holder, ({ type }) => type === Type.ThunderEle, res);
      return false;
    },
  },

  /** Raises an attribute while its conditions hold. */
  [Type.ConditionAttrAdd]: {
    onAdd: whileItHolds,
    onRoundStart: whileItHolds,
    onTurnEnd: whileItHolds,
    onRemove: (holder, buff) => holder.attrChanged(namedAttribute(buff), -buff.amount),
  },

  /** By the attack of who gives it, the life of who bears it, and the life of who gives it. */
  [Type.Shield4]: shield((_holder, buff) => attack(buff)),
  [Type.Shield5]: shield(({ lifeMax }) => lifeMax),
  [Type.Shield8]: shield((_holder, { source }) => source.lifeMax),

  /** Plain attacks hit so many more. */
  [Type.NormalTargetPlus]: {},
  /** Blows that ignore defence can be critical. */
  [Type.RealHurtCrit]: {},
  /** Saves its bearer once, with a share of their life. */
  [Type.HuShenFu]: {},

  /** A feather flies at somebody after each action. */
  [Type.FlyingFeathers]: {
    onActed(holder, buff, battle) {
      const target = battle.anyEnemyOf(holder);
      if (target) battle.wound(target, share(holder.getAttr(Attr.Atk), buff), { ...buff, source: holder });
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

export const getBufferHelper = (type: number): BuffHelper | undefined =>
  helpers[type] ?? (type > 1000 && type <= 1038 ? raise : type > 2000 && type <= 2038 ? cut : undefined);
