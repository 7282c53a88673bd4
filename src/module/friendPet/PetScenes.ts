import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { HOUR } from "@/rules/serverZone";

export interface Pet {
  baseInfo?: BaseInfo_GameDef_S2C;
  catchDt?: number;
}

/** Returns the pets in the order in which they were caught. */
export const byCatchTime = <T extends Pet>(pets: Iterable<T> = []): T[] => [...pets].sort((a, b) => (a.catchDt ?? 0) - (b.catchDt ?? 0));

/** Where a pet works, and since when. */
interface Scene {
  index: number;
  updateTime: number;
}

/** By owner and pet. */
type SceneTable = Record<number, Record<string, Scene>>;

interface Workplace {
  /** Background. */
  bg: string;
  model: string;
  /** Position of the model. */
  pos: readonly [x: number, y: number];
  /** 1, or -1 for a mirrored model. */
  flipX: number;
}

const FOLDER = "friendPet/new_ui/interactImg/";
const KEY = "PetEffectMap";

const WORKPLACES: readonly Workplace[] = [
  { bg: "jy_img_cj1.jpg", model: "QJ_01", pos: [-100, -404], flipX: 1 },
  { bg: "jy_img_cj2.jpg", model: "QJ_02", pos: [-10, -319], flipX: -1 },
  { bg: "jy_img_cj1.jpg", model: "QJ_03", pos: [-107, -410], flipX: 1 },
  { bg: "jy_img_cj3.jpg", model: "QJ_04", pos: [0, -314], flipX: 1 },
  { bg: "jy_img_cj4.jpg", model: "QJ_05", pos: [-45, -332], flipX: 1 },
];
/** For pets without a workplace. */
const IDLE: Workplace = { bg: "jy_img_cj5.jpg", model: "", pos: [0, -344], flipX: 1 };

export function workModel(index: number): string {
  const model = WORKPLACES[index]?.model;
  return model ? `${FOLDER}${model}/${model}` : "";
}

const keyOf = ({ baseInfo, catchDt = 0 }: Pet): string => `${baseInfo?.playerId ?? 0}_${catchDt}`;

/** The workplace of each pet, by owner, stored on the device. Two pets of an owner never share one. */
export class PetScenes {
  private scenes = UserCacheMgr.Ins.getGlobalData<{ petEffectMap?: SceneTable }>(KEY)?.petEffectMap ?? {};

  /** Returns a pet's workplace. A pet that found none free tries again. */
  indexOf(owner: number, pet: Pet): number | undefined {
    const scene = this.scenes[owner]?.[keyOf(pet)];
    if (!scene || WORKPLACES[scene.index]) return scene?.index;
    this.remove(owner, pet);
    this.add(owner, pet);
    return this.scenes[owner]?.[keyOf(pet)]?.index;
  }

  sceneOf(owner: number, pet: Pet): Workplace {
    const index = this.indexOf(owner, pet) ?? -1;
    const { bg, pos, flipX } = WORKPLACES[index] ?? IDLE;
    return { bg: FOLDER + bg, model: workModel(index), pos, flipX };
  }

  add(owner: number, pet: Pet | undefined): void {
    if (!pet || this.scenes[owner]?.[keyOf(pet)]) return;
    const scene = { index: this.findFree(owner), updateTime: TimerManager.Ins.getServerTime() };
    this.scenes[owner] = { ...this.scenes[owner], [keyOf(pet)]: scene };
    this.save();
  }

  /** Removes a pet's entry, or all of an owner. */
  remove(owner: number, pet?: Pet): void {
    if (pet) delete this.scenes[owner]?.[keyOf(pet)];
    else this.scenes[owner] = {};
    this.save();
  }

  /** Removes the entries of pets that have left. */
  keepOnly(owner: number, pets: readonly Pet[]): void {
    const keys = pets.map(keyOf);
    const scenes = Object.entries(this.scenes[owner] ?? {});
    this.scenes[owner] = Object.fromEntries(scenes.filter(([key]) => keys.includes(key)));
    this.save();
  }

  /** Moves pets to another workplace after an hour. Returns whether there were any. The next pet that comes or goes saves it. */
  change(owner: number): boolean {
    const now = TimerManager.Ins.getServerTime();
    const oldScenes = Object.values(this.scenes[owner] ?? {}).filter(({ updateTime }) => now - updateTime > HOUR);
    for (const scene of oldScenes) {
      scene.index = this.findFree(owner);
      scene.updateTime = now;
    }
    return oldScenes.length > 0;
  }

  clear(): void {
    this.scenes = {};
  }

  /** Returns the index of a random free workplace, or -1. */
  private findFree(owner: number): number {
    const usedIndexes = Object.values(this.scenes[owner] ?? {}).map(({ index }) => index);
    const freeIndexes = WORKPLACES.map((_, index) => index).filter((index) => !usedIndexes.includes(index));
    return freeIndexes[Math.floor(Math.random() * freeIndexes.length)] ?? -1;
  }

  private save(): void {
    UserCacheMgr.Ins.saveGlobalData(KEY, { petEffectMap: this.scenes });
  }
}
