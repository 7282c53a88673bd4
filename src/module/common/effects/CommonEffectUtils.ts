import { UIMgr } from "@/core/manager/UIMgr";
import { afterGame, isGameRunning } from "@/core/view/running";
import { UILayerType } from "@/extension/view/ViewEnums";
import { openScreen } from "../openScreen";
import type { LevelNews } from "./LevelUpEffect";
import { type CommonEffect, CommonEffectView, CommonEffectViewArgTyep } from "./CommonEffectView";

/** Whether a game is running, or a window for a reward or a new level has its turn. */
const isBusy = (): boolean => isGameRunning() || UIMgr.Ins.isTopExclusive;

/** The same, or whether an effect is playing. Minor news wait for that. */
export const isCelebrating = (): boolean => isBusy() || UIMgr.Ins.isOpen(CommonEffectView);

const play = (name: string, data: unknown): void => {
  const effect: CommonEffect = { type: CommonEffectViewArgTyep.prefab, path: `resources/prefabs/common/${name}`, data };
  afterGame(() => openScreen(CommonEffectView, effect, UILayerType.PopTip), isBusy);
};

export const CommonEffectUtils = {
  playFightUpEffect: (add: number, total: number): void => play("fight_up", { add, total }),
  playLevelUpEffect: (news: LevelNews): void => play("level_up", news),
};
