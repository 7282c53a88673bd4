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

/** Returns the thing with this code, or adds it. For types of which players hold each thing only once. */
export function findOrAdd<T extends { uuid: string; code: number }>(things: T[], code: number): T {
  const known = things.find((thing) => thing.code === code);
  if (known) return known;
  const added = { uuid: randomUUID(), code } as T;
  things.push(added);
  return added;
}
