import type { Triple } from "@/config/table";
import { ItemLO, PropertyColorLO } from "@/config/item";
import { PlayerLevelUpgradeLO } from "@/config/player";
import { SummonerFrameLO } from "@/config/summoner";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import type { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ErrorCode, refuse } from "./errors";
import { heroesOnce, joinHeroes } from "./heroes";
import type { Holdings, Player } from "./Player";
import { row, rows } from "./tables";

/** For the fields of the same names in replies and pushes. */
export interface Settled {
  clientCost: Fill<SClientCost_GameDef_S2C>;
  clientReward: Fill<SClientReward_GameDef_S2C>;
}

/** How the entities of a type are held. Both ways to change them give the records that tell the client. */
interface Kind {
  /** Where rewards and costs carry those records. */
  list: keyof SClientReward_GameDef_S2C & keyof SClientCost_GameDef_S2C;
  give(holdings: Holdings, code: number, num: number): object[];
  take?(holdings: Holdings, code: number, num: number): object[];
}

const money = (code: number): PropertyColorLO | undefined =>
  [...rows(PropertyColorLO).values()].find((one) => one.type === Entity.EEntityTypeMoney && one.code === code);

const kinds: Partial<Record<Entity, Kind>> = {
  [Entity.EEntityTypeMoney]: {
    list: "money",
    give({ money: amounts }, code, num) {
      if (!money(code)) refuse(ErrorCode.Missing);
      amounts[code] = (amounts[code] ?? 0) + num;
      return [{ type: Entity.EEntityTypeMoney, code, num }];
    },
    /** What is short comes from the currency that stands in for it. */
    take({ money: amounts }, code, num) {
      const paid: object[] = [];
      for (const one of [code, money(code)?.re_code ?? 0]) {
        const part = Math.min(amounts[one] ?? 0, num);
        if (!part) continue;
        amounts[one]! -= part;
        num -= part;
        paid.push({ type: Entity.EEntityTypeMoney, code: one, num: part });
      }
      return num ? refuse(ErrorCode.LackMoney) : paid;
    },
  },

  [Entity.EEntityTypeExp]: {
    list: "exp",
    give(holdings, code, num) {
      if (code !== Exp.EExpTypePlayer) refuse(ErrorCode.Missing);
      holdings.exp += num;
      for (let need = expToNext(holdings); need && holdings.exp >= need; need = expToNext(holdings)) {
        holdings.exp -= need;
        holdings.level++;
      }
      return [{ type: Entity.EEntityTypeExp, code, num }];
    },
  },

  [Entity.EEntityTypeItem]: {
    list: "items",
    give({ items }, code, num) {
      row(ItemLO, code);
      items[code] = (items[code] ?? 0) + num;
      return [{ type: Entity.EEntityTypeItem, code, num }];
    },
    take({ items }, code, num) {
      const held = items[code] ?? 0;
      if (held < num) refuse(ErrorCode.LackItem);
      items[code] = held - num;
      return [{ type: Entity.EEntityTypeItem, code, num }];
    },
  },

  [Entity.EEntityTypeHero]: {
    list: "heros",
    give: ({ heroes }, code) => [joinHeroes(heroes, code)],
  },

  [Entity.EEntityTypeFrame]: {
    list: "frames",
    give({ frames }, code) {
      row(SummonerFrameLO, code);
      const frame = { frameId: code, expiredDt: 0 };
      if (!frames.some(({ frameId }) => frameId === code)) frames.push(frame);
      return [frame];
    },
  },
};

const expToNext = ({ level }: Holdings): number => rows(PlayerLevelUpgradeLO).get(level)?.exp ?? 0;

/**
 * Takes a cost from a player and gives them a reward: both, or neither when the player can't pay or an entry is wrong,
 * which refuses the request. Call it before anything else changes.
 */
export function settle(player: Player, cost: Iterable<Triple>, reward: Iterable<Triple> = []): Settled {
  const holdings = structuredClone(player.holdings) as Holdings;
  const settled = {
    clientCost: apply(cost, (kind, code, num) => (kind.take ?? refuse(ErrorCode.BadRequest))(holdings, code, num)),
    clientReward: apply(heroesOnce(holdings, reward), (kind, code, num) => kind.give(holdings, code, num)),
  };
  Object.assign(player, { holdings });
  return settled;
}

function apply(entries: Iterable<Triple>, change: (kind: Kind, code: number, num: number) => object[]): Record<string, object[]> {
  const lists: Record<string, object[]> = {};
  for (const [type, code, num] of entries) {
    const kind = kinds[type as Entity] ?? refuse(ErrorCode.NotBuilt);
    if (!Number.isSafeInteger(num) || num <= 0) refuse(ErrorCode.BadRequest);
    (lists[kind.list] ??= []).push(...change(kind, code, num));
  }
  return lists;
}

/** The entries of a table's cell. */
export const triples = (cell: string): Triple[] => JSON.parse(cell || "[]") as Triple[];

export const times = (entries: Iterable<Triple>, count: number): Triple[] =>
  Array.from(entries, ([type, code, num]) => [type, code, num * count]);
