import { expect, test } from "vitest";
import { ins, resetAll } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { ModuleMgr, MVCRegister } from "@/core/manager/ModuleMgr";

@MVCRegister
class BrokenModule extends BaseModule {
  static get Ins(): BrokenModule {
    return ins(BrokenModule);
  }

  broken = false;

  override onUpdateData(): void {
    if (this.broken) throw new Error("broken");
  }
}

@MVCRegister
class DogModule extends BaseModule {
  static get Ins(): DogModule {
    return ins(DogModule);
  }

  readonly steps: unknown[] = [];

  override onLoad(): void {
    this.steps.push("load");
  }

  override onUpdateData(newDay: boolean): void {
    this.steps.push(newDay);
  }
}

test("the lifecycle reaches the same controller as its callers do, also after another one threw and after a restart", () => {
  LogMgr.sink = () => {};
  BrokenModule.Ins.broken = true;
  const before = DogModule.Ins;
  ModuleMgr.Ins.init();
  ModuleMgr.Ins.updateData(false);
  expect(before.steps).toEqual(["load", false]);

  resetAll();
  ModuleMgr.Ins.updateData(true);
  expect(DogModule.Ins.steps).toEqual([true]);
});
