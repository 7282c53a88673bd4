import type { AccountBuff_BattleDef_S2C, Buff_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import type { BattleRes } from "@/rules/battle/IBattleAgency";

const copy = <T>(list: Iterable<T> | undefined): T[] | undefined => {
  const items = [...(list ?? [])];
  return items.length ? items : undefined;
};
const join = <T>(title: string, list: T[] | undefined, toText: (item: T) => string): string =>
  list ? `${title}${list.map((item) => `[${toText(item)}]`).join("")}, ` : "";

/** Effect of an action on one target, and the target's state afterwards. */
export class BattleBaseResVo {
  entityId: number;
  /** Signed change of its life. */
  value: number;
  buffAdd: Buff_BattleDef_S2C[] | undefined;
  buffRemove: number[] | undefined;
  buffAccount: AccountBuff_BattleDef_S2C[] | undefined;
  life: number;
  anger: number;
  shield: number;
  /** Bits numbered by `EEffectStatus_Battle_Enum`. */
  status: number;

  constructor(res: BattleRes | BattleBaseResVo = {}) {
    this.entityId = res.entityId ?? 0;
    this.value = res.value ?? 0;
    this.buffAdd = copy(res.buffAdd);
    this.buffRemove = copy(res.buffRemove);
    this.buffAccount = copy(res.buffAccount);
    this.life = res.life ?? 0;
    this.anger = res.anger ?? 0;
    this.shield = res.shield ?? 0;
    this.status = res.status ?? 0;
  }

  clone(): BattleBaseResVo {
    return new BattleBaseResVo(this);
  }

  toString(): string {
    const { value, status, life, anger, shield } = this;
    const added = join("buff增加：", this.buffAdd, (buff) => `${buff.xId},${buff.type},${buff.value}`);
    const removed = join("buff移除： ", this.buffRemove, String);
    const settled = join("buff结算： ", this.buffAccount, (buff) => `ID${buff.type},值${buff.value}`);
    return `血量变化[值${value}:状态${status}], ${added}${removed} ${settled} [血量：${life}怒气：${anger}护盾：${shield}]`;
  }
}
