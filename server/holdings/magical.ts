import { MagicalLO, MagicalPoolLO } from "@/config/equip";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Magical_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { isMaterial } from "@/rules/treasures";
import { pick } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { addToStack, changePieces, heldPieces, type Piece } from "../hero/pieces";
import type { Holding } from "../Holding";
import type { Player } from "../Player";
import { randomInt, randomUUID } from "../random";
import { row, rows } from "../tables";

export interface Entry {
  /** 0 until something is engraved there. */
  id: number;
  level: number;
}

/** A magical treasure. Materials for others lie in stacks and have only a number. */
export interface Magical extends Piece {
  level?: number;
  exp?: number;
  starLevel?: number;
  /** By position, from the first. */
  entries?: Entry[];
  reformLevel?: number;
  reformSection?: number;
  reformStar?: number;
  /** What a reset gives back. */
  eaten?: Magical[];
  eatenByReform?: Magical[];
}

declare module "../Player" {
  interface Holdings {
    magicals?: Magical[];
  }
}

const ENTRIES = 4;

/** A treasure as clients get it. */
export function magicalRecord({ entries, ...treasure }: Magical): Fill<Magical_GameDef_S2C> {
  const byPosition = (entries ?? []).map(({ id, level }, index) => [index + 1, { id, level, isShow: id > 0 }] as const);
  return { ...treasure, entry: Dictionary.of(byPosition) };
}

/** Draws some entries from a pool. The others are empty. */
function drawEntries([pool, min, max]: readonly number[]): Entry[] {
  const choices = rows(MagicalPoolLO).all.filter(({ poolId }) => poolId === pool);
  const count = min! + randomInt(max! - min! + 1);
  return Array.from({ length: ENTRIES }, (_, index) => {
    if (index >= count) return { id: 0, level: 0 };
    const drawn = pick(choices, () => 1);
    choices.splice(choices.indexOf(drawn), 1);
    return { id: drawn.id, level: 0 };
  });
}

/** Wearable treasures are single, others are stacked. */
export function addTreasures(treasures: Magical[], code: number, num: number): Magical[] {
  const { initEntryNum } = row(MagicalLO, code);
  if (!initEntryNum?.length) {
    const stack = addToStack(treasures, treasures.find((treasure) => treasure.code === code), { code, num });
    return [{ ...stack, num }];
  }
  const added = Array.from({ length: num }, () => ({ uuid: randomUUID(), code, num: 1, level: 1, entries: drawEntries(initEntryNum) }));
  treasures.push(...added);
  return added;
}

/** Whether two states of a treasure differ in more than their number. */
const isDifferent = (before: Magical, after: Magical): boolean =>
  JSON.stringify({ ...before, num: 0 }) !== JSON.stringify({ ...after, num: 0 });

/** Changes a player's treasures and returns those that are new, gone or different. */
export function changeMagicals(player: Player, act: (treasures: Magical[]) => void) {
  const before = heldPieces(player, "magicals");
  changePieces(player, "magicals", act);
  const after = heldPieces(player, "magicals");
  const numIn = (treasures: Magical[], uuid: string): number => treasures.find((treasure) => treasure.uuid === uuid)?.num ?? 0;
  const changed = after.filter((treasure) => before.some((old) => old.uuid === treasure.uuid && isDifferent(old, treasure)));
  return {
    magicalList: changed.map(magicalRecord),
    clientCost: {
      magicals: before.map(({ uuid, num }) => ({ uuid, num: num - numIn(after, uuid) })).filter(({ num }) => num > 0),
    },
    clientReward: {
      magicals: after
        .map((treasure) => magicalRecord({ ...treasure, num: treasure.num - numIn(before, treasure.uuid) }))
        .filter(({ num }) => num! > 0),
    },
  };
}

export default {
  type: Entity.EEntityTypeMagical,
  list: "magicals",
  give(holdings, code, num) {
    holdings.magicals ??= [];
    return addTreasures(holdings.magicals, code, num).map(magicalRecord);
  },
  take(holdings, code, num) {
    const cost: { uuid: string; num: number }[] = [];
    let missing = num;
    for (const treasure of holdings.magicals ?? []) {
      if (treasure.code !== code || !isMaterial(magicalRecord(treasure))) continue;
      const count = Math.min(missing, treasure.num);
      if (count) cost.push({ uuid: treasure.uuid, num: count });
      treasure.num -= count;
      missing -= count;
    }
    if (missing) refuse(ErrorCode.LackItem);
    holdings.magicals = holdings.magicals!.filter((treasure) => treasure.num);
    return cost;
  },
} satisfies Holding;
