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
  const shown = (entries ?? []).map(({ id, level }, i) => [i + 1, { id, level, isShow: id > 0 }] as const);
  return { ...treasure, entry: Dictionary.of(shown) };
}

/** Draws some entries from a pool. */
function rolled([pool, least, most]: readonly number[]): Entry[] {
  const left = rows(MagicalPoolLO).all.filter(({ poolId }) => poolId === pool);
  const count = least! + randomInt(most! - least! + 1);
  return Array.from({ length: ENTRIES }, (_, i) => {
    const id = i < count ? left.splice(left.indexOf(pick(left, () => 1)), 1)[0]!.id : 0;
    return { id, level: 0 };
  });
}

/** Wearable treasures are single, others are stacked. */
export function addTreasures(treasures: Magical[], code: number, num: number): Magical[] {
  const { initEntryNum } = row(MagicalLO, code);
  if (!initEntryNum?.length) return [{ ...addToStack(treasures, treasures.find((one) => one.code === code), { code, num }), num }];
  const fresh = Array.from({ length: num }, () => ({ uuid: randomUUID(), code, num: 1, level: 1, entries: rolled(initEntryNum) }));
  treasures.push(...fresh);
  return fresh;
}

const kept = (treasure: Magical): string => JSON.stringify({ ...treasure, num: 0 });

/** Changes a player's treasures and returns those that are new, gone or different. */
export function changeMagicals(player: Player, act: (treasures: Magical[]) => void) {
  const before = heldPieces(player, "magicals");
  changePieces(player, "magicals", act);
  const after = heldPieces(player, "magicals");
  const numIn = (list: Magical[], uuid: string): number => list.find((one) => one.uuid === uuid)?.num ?? 0;
  return {
    magicalList: after.filter((one) => before.some((old) => old.uuid === one.uuid && kept(old) !== kept(one))).map(magicalRecord),
    clientCost: {
      magicals: before.map(({ uuid, num }) => ({ uuid, num: num - numIn(after, uuid) })).filter(({ num }) => num > 0),
    },
    clientReward: {
      magicals: after.map((one) => magicalRecord({ ...one, num: one.num - numIn(before, one.uuid) })).filter(({ num }) => num! > 0),
    },
  };
}

export default {
  type: Entity.EEntityTypeMagical,
  list: "magicals",
  give: (holdings, code, num) => addTreasures((holdings.magicals ??= []), code, num).map(magicalRecord),
  take(holdings, code, num) {
    const taken: { uuid: string; num: number }[] = [];
    let left = num;
    for (const one of holdings.magicals ?? []) {
      if (one.code !== code || !isMaterial(magicalRecord(one))) continue;
      const count = Math.min(left, one.num);
      if (count) taken.push({ uuid: one.uuid, num: count });
      one.num -= count;
      left -= count;
    }
    if (left) refuse(ErrorCode.LackItem);
    holdings.magicals = holdings.magicals!.filter((one) => one.num);
    return taken;
  },
} satisfies Holding;
