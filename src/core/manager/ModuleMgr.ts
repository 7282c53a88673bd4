import { ins, lasting } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { Outcome } from "@/extension/socket/Asked";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { BaseModule, LoginData } from "./BaseModule";
import { renewalHearers } from "./renewal";
import { UnlockMgr } from "./UnlockMgr";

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

  /** Controllers whose feature was locked when they were to ask for its data. */
  private readonly locked = new Set<BaseModule>();

  init(): void {
    this.each((module) => module.onLoad());
  }

  /** The login's data have come. */
  enterGame(data: LoginData): void {
    this.each((module) => module.onPlayerData(data));
    this.each((module) => module.onEnterGame());
    this.each((module) => module.onLoginData(data));
    this.each((module) => this.ask(module));
  }

  /** They have come again, after a reconnect. */
  reenterGame(data: LoginData): void {
    this.each((module) => module.onPlayerData(data));
    this.each((module) => module.onLoginData(data));
    this.updateData(false);
    this.awaitAnswers();
  }

  /** Those to what was asked, and to what they lead to ask. If this link breaks, too, the next one brings them. */
  private awaitAnswers(rounds = 2): void {
    const asked = SocketMgr.Ins.underWay;
    let left = asked.length;
    if (!rounds || !left) this.tellRenewed();
    else for (const one of asked) one.ended((outcome) => outcome !== Outcome.Lost && !--left && this.awaitAnswers(rounds - 1));
  }

  /** Who comes to hear of it meanwhile waits for the next time. */
  private tellRenewed(): void {
    const hearers = renewalHearers.value;
    for (const act of [...hearers]) if (hearers.has(act)) this.guard(act);
  }

  updateData(newDay: boolean): void {
    this.each((module) => module.onUpdateData(newDay));
    this.each((module) => (module.isDaily || !newDay) && this.ask(module));
  }

  /** Features may have opened. */
  askOpened(): void {
    for (const module of this.locked) this.guard(() => this.ask(module));
  }

  exitGame(): void {
    this.each((module) => module.onExitGame());
  }

  /** Has a controller ask for its feature's data: now, or once that is open. */
  ask(module: BaseModule): void {
    const { moduleId } = module;
    const isOpen = !moduleId || UnlockMgr.Ins.checkPass(moduleId).allow;
    if (!isOpen) return void this.locked.add(module);
    this.locked.delete(module);
    module.askData();
  }

  private each(step: (module: BaseModule) => void): void {
    for (const cls of classes) this.guard(() => step(cls.Ins));
  }

  private guard(step: () => void): void {
    try {
      step();
    } catch (error) {
      this.logError(error);
    }
  }
}
