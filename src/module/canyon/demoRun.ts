import { Dictionary } from "@/extension/basecore/Dictionary";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { HeroModule } from "../hero/HeroModule";
import { CanyonModule } from "./CanyonModule";

/** Begins a run to preview its screens. */
export function demoRun(): void {
  if (CanyonModule.Ins.isRunning) return;
  const formation = Dictionary.of(Object.entries(HeroModule.Ins.getUuid2BattlePosMap()).map(([uuid, pos]) => [pos, uuid]));
  CanyonProxy.Ins.EnterIntoRequest({ formation });
}
