import { Dictionary } from "@/extension/basecore/Dictionary";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { HeroModule } from "../hero/HeroModule";
import { CanyonModule } from "./CanyonModule";

/** A run to look at its screens in. */
export function demoRun(): void {
  if (CanyonModule.Ins.isRunning) return;
  const formation = new Dictionary<number, string>();
  for (const [uuid, pos] of Object.entries(HeroModule.Ins.getUuid2BattlePosMap())) formation.add(pos, uuid);
  CanyonProxy.Ins.EnterIntoRequest({ formation });
}
