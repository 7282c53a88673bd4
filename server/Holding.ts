import type { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { SClientCost_GameDef_S2C, SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Holdings } from "./Player";
import { randomUUID } from "./random";

/**
 * How players hold things of one type. Each type has a file in `holdings`, which may extend the interface `Holdings`: `declare module
 * "../Player" { interface Holdings { runes?: Rune[] } }`. `give` and `take` return the records that tell the client.
 */
export interface Holding {
  type: Entity;
  /** The field of rewards and costs with these records. */
  list: keyof SClientReward_GameDef_S2C & keyof SClientCost_GameDef_S2C;
  give(this: void, holdings: Holdings, code: number, num: number): object[];
  take?(this: void, holdings: Holdings, code: number, num: number): object[];
}

/** Returns the one held, or adds it. For types held only once. */
export function findOrAdd<T extends { uuid: string; code: number }>(held: T[], code: number): T {
  const known = held.find((one) => one.code === code);
  if (!known) held.push({ uuid: randomUUID(), code } as T);
  return known ?? held.at(-1)!;
}
