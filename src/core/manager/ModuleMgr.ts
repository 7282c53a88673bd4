import { ins, lasting } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import type { BaseModule, IMoudle } from "./BaseModule";

interface ModuleClass {
  readonly Ins: BaseModule;
}

const classes = lasting(new Set<ModuleClass>());

/** Class decorator: the controller takes part in the lifecycle calls of `ModuleMgr`. */
export function MVCRegister(cls: ModuleClass): void {
  classes.add(cls);
}

/** Leads every registered controller through its life. One that throws is logged and holds up no other. */
export class ModuleMgr extends BaseLog {
  static get Ins(): ModuleMgr {
    return ins(ModuleMgr);
  }

  init(): void {
    this.each((module) => module.onLoad());
  }

  enterGame(): void {
    this.each((module) => module.onEnterGame());
  }

  updateData(newDay: boolean): void {
    this.each((module) => module.onUpdateData(newDay));
  }

  exitGame(): void {
    this.each((module) => module.onExitGame());
  }

  private each(step: (module: IMoudle) => void): void {
    for (const cls of classes) {
      try {
        step(cls.Ins);
      } catch (error) {
        this.logError(error);
      }
    }
  }
}
