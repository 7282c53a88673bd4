import type { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Holdings } from "./Player";
import { randomUUID } from "./random";

/**
 * How a player holds what is of a type; a file each in `holdings`, which may add to the interface `Holdings`:
 * `declare module "../Player" { interface Holdings { runes?: Rune[] } }`. Both ways to change them give the records that
 * tell the client.
 */
export interface Holding {
  type: Entity;
  /** Where rewards and costs carry those records. */
  list: keyof SClientReward_GameDef_S2C & keyof SClientCost_GameDef_S2C;
  give(this: void, holdings: Holdings, code: number, num: number): object[];
  take?(this: void, holdings: Holdings, code: number, num: number): object[];
}

/** What a player holds at most once: the one there is, or a new one. */
export function ownOnce<T extends { uuid: string; code: number }>(held: T[], code: number): T {
  const known = held.find((one) => one.code === code);
  if (!known) held.push({ uuid: randomUUID(), code } as T);
  return known ?? held.at(-1)!;
}
