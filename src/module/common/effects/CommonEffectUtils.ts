import { UIMgr } from "@/core/manager/UIMgr";
import { isRunning, whenOver } from "@/core/view/running";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { LevelNews } from "./LevelUpEffect";
import { type CommonEffect, CommonEffectView, CommonEffectViewArgTyep } from "./CommonEffectView";

/** A reward, a new level and the like have windows of their own. */
const isCelebrated = (): boolean => isRunning() || UIMgr.Ins.isTurnTaken;

/** The same, or a banner flies: small news wait. */
export const isFestive = (): boolean => isCelebrated() || UIMgr.Ins.isOpen(CommonEffectView);

const play = (name: string, data: unknown): void => {
  const effect: CommonEffect = { type: CommonEffectViewArgTyep.prefab, path: `resources/prefabs/common/${name}`, data };
  whenOver(() => UIMgr.Ins.open(CommonEffectView, UILayerType.PopTip, effect), isCelebrated);
};

/** The celebrations. */
export const CommonEffectUtils = {
  playFightUpEffect: (add: number, total: number): void => play("fight_up", { add, total }),
  playLevelUpEffect: (news: LevelNews): void => play("level_up", news),
};
