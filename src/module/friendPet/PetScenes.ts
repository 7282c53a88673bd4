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

interface Scene {
  index: number;
  updateTime: number;
}

const FOLDER = "friendPet/new_ui/interactImg/";
const KEY = "PetEffectMap";

/** Workplaces: background, model, and the model's position and direction. */
const SCENES: readonly { bg: string; model: string; pos: readonly [x: number, y: number]; flipX: number }[] = [
  { bg: "jy_img_cj1.jpg", model: "QJ_01", pos: [-100, -404], flipX: 1 },
  { bg: "jy_img_cj2.jpg", model: "QJ_02", pos: [-10, -319], flipX: -1 },
  { bg: "jy_img_cj1.jpg", model: "QJ_03", pos: [-107, -410], flipX: 1 },
  { bg: "jy_img_cj3.jpg", model: "QJ_04", pos: [0, -314], flipX: 1 },
  { bg: "jy_img_cj4.jpg", model: "QJ_05", pos: [-45, -332], flipX: 1 },
];
const IDLE = { bg: "jy_img_cj5.jpg", model: "", pos: [0, -344], flipX: 1 } as const;

export const workModel = (index: number): string => {
  const model = SCENES[index]?.model;
  return model ? `${FOLDER}${model}/${model}` : "";
};

const keyOf = ({ baseInfo, catchDt = 0 }: Pet): string => `${baseInfo?.playerId ?? 0}_${catchDt}`;

/** The workplace of each pet, by owner, stored on the device. Two pets of an owner never share one. */
export class PetScenes {
  private all: Record<number, Record<string, Scene>> =
    UserCacheMgr.Ins.getGlobalData<{ petEffectMap?: Record<number, Record<string, Scene>> }>(KEY)?.petEffectMap ?? {};

  indexOf(owner: number, pet: Pet): number | undefined {
    const scene = this.all[owner]?.[keyOf(pet)];
    if (!scene || SCENES[scene.index]) return scene?.index;
    this.remove(owner, pet);
    this.add(owner, pet);
    return this.all[owner]?.[keyOf(pet)]?.index;
  }

  sceneOf(owner: number, pet: Pet): { bg: string; model: string; pos: readonly [number, number]; flipX: number } {
    const index = this.indexOf(owner, pet) ?? -1;
    const { bg, pos, flipX } = SCENES[index] ?? IDLE;
    return { bg: FOLDER + bg, model: workModel(index), pos, flipX };
  }

  add(owner: number, pet: Pet | undefined): void {
    if (!pet || this.all[owner]?.[keyOf(pet)]) return;
    (this.all[owner] ??= {})[keyOf(pet)] = { index: this.findFree(owner), updateTime: TimerManager.Ins.getServerTime() };
    this.save();
  }

  remove(owner: number, pet?: Pet): void {
    if (pet) delete this.all[owner]?.[keyOf(pet)];
    else this.all[owner] = {};
    this.save();
  }

  /** Removes the entries of pets that have left. */
  keepOnly(owner: number, pets: readonly Pet[]): void {
    const keys = pets.map(keyOf);
    this.all[owner] = Object.fromEntries(Object.entries(this.all[owner] ?? {}).filter(([key]) => keys.includes(key)));
    this.save();
  }

  /** Moves pets to another workplace after an hour. Returns whether there were any. */
  change(owner: number): boolean {
    const now = TimerManager.Ins.getServerTime();
    const tired = Object.values(this.all[owner] ?? {}).filter(({ updateTime }) => now - updateTime > HOUR);
    for (const scene of tired) Object.assign(scene, { index: this.findFree(owner), updateTime: now });
    return tired.length > 0;
  }

  clear(): void {
    this.all = {};
  }

  /** Returns the index of a random free workplace, or -1. */
  private findFree(owner: number): number {
    const held = Object.values(this.all[owner] ?? {}).map(({ index }) => index);
    const free = SCENES.map((_, index) => index).filter((index) => !held.includes(index));
    return free[Math.floor(Math.random() * free.length)] ?? -1;
  }

  private save(): void {
    UserCacheMgr.Ins.saveGlobalData(KEY, { petEffectMap: this.all });
  }
}
