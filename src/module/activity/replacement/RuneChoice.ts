import { ins } from "@/extension/basecore/state";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";

export type RuneChoiceFields = Partial<Pick<RuneChoice, "actOriginRuneUuid" | "actTargetRuneCode" | "actSelectAttr">>;

/** The rune to replace, its replacement, and the attribute chosen for that. */
export class RuneChoice {
  static get Ins(): RuneChoice {
    return ins(RuneChoice);
  }

  actOriginRuneUuid = "";
  actTargetRuneCode = 0;
  actSelectAttr = 0;

  /** Changes some of the fields, and has the page drawn anew. */
  change(fields: RuneChoiceFields): void {
    Object.assign(this, fields);
    ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.DATA_UPDATE);
  }
}
