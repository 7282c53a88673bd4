import { ins } from "@/extension/basecore/state";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";

/** The rune to replace, its replacement, and the attribute chosen for that. */
export class RuneChoice {
  static get Ins(): RuneChoice {
    return ins(RuneChoice);
  }

  actOriginRuneUuid = "";
  actTargetRuneCode = 0;
  actSelectAttr = 0;

  take(choice: Partial<Omit<RuneChoice, "take">>): void {
    Object.assign(this, choice);
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.DATA_UPDATE);
  }
}
