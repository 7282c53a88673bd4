import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { StreamMgr } from "@/extension/stream/StreamMgr";

@RefClass
export class Pet {
  name = "旺财🐶";
  level = 1;
  friends = new List<Pet | null>();
}

/** A pet with two friends and a gap between them. */
export const kennel = (): Pet => Object.assign(new Pet(), { level: 7, friends: new List<Pet | null>(new Pet(), null, new Pet()) });
export const save = (value: unknown): Uint8Array => StreamMgr.Ins.getBytes(value);
export const load = (bytes: Uint8Array): unknown => StreamMgr.Ins.getVo(bytes);
