import { ins, lasting } from "@/extension/basecore/state";
import { BaseLog } from "@/extension/log/BaseLog";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { BaseModule, LoginData } from "./BaseModule";
import { reconnectListeners } from "./reconnect";
import { UnlockMgr } from "./UnlockMgr";

interface ModuleClass {
  readonly Ins: BaseModule;
}

const classes = lasting(new Set<ModuleClass>());

/** Class decorator: the controller takes part in the lifecycle calls of `ModuleMgr`. */
export function MVCRegister(cls: ModuleClass): void {
  classes.add(cls);
}

/** Calls the lifecycle steps of all registered controllers. An error in one is logged and doesn't stop the others. */
export class ModuleMgr extends BaseLog {
  static get Ins(): ModuleMgr {
    return ins(ModuleMgr);
  }

  /** Controllers that request their data once their feature is unlocked. */
  private readonly locked = new Set<BaseModule>();

  init(): void {
    this.each((module) => module.onLoad());
  }

  /** Called with the login data. */
  enterGame(data: LoginData): void {
    this.each((module) => module.onPlayerData(data));
    this.each((module) => module.onEnterGame());
    this.each((module) => module.onLoginData(data));
    this.each((module) => this.requestData(module));
  }

  /** Called with the login data after a reconnect. If a day has begun meanwhile, `beginDay` calls `updateData(true)`. */
  reenterGame(data: LoginData, beginDay?: () => void): void {
    this.each((module) => module.onPlayerData(data));
    this.each((module) => module.onLoginData(data));
    this.updateData(false, !beginDay);
    beginDay?.();
    SocketMgr.Ins.repeatQuestions();
    this.awaitAnswers();
  }

  /** Waits for the answers to all requests, and to those that these cause. After another loss, the next reconnect does this. */
  private awaitAnswers(rounds = 2): void {
    const requests = SocketMgr.Ins.pendingRequests;
    let remainingAnswers = requests.length;
    if (!rounds || !remainingAnswers) return this.notifyReconnected();
    for (const request of requests) {
      request.whenEnded((outcome) => {
        if (outcome === Outcome.Lost) return;
        remainingAnswers--;
        if (!remainingAnswers) this.awaitAnswers(rounds - 1);
      });
    }
  }

  /** Calls all listeners. Those added meanwhile wait for the next time. */
  private notifyReconnected(): void {
    const listeners = reconnectListeners.value;
    for (const listener of [...listeners]) if (listeners.has(listener)) this.guard(listener);
  }

  /** `withDaily` is false if a new day follows at once: that requests the daily data. */
  updateData(newDay: boolean, withDaily = true): void {
    this.each((module) => module.onUpdateData(newDay));
    this.each((module) => {
      if (module.isDaily ? withDaily : !newDay) this.requestData(module);
    });
  }

  /** Requests the data of newly unlocked features. */
  askOpened(): void {
    for (const module of this.locked) this.guard(() => this.requestData(module));
  }

  exitGame(): void {
    this.each((module) => module.onExitGame());
  }

  /** Lets a controller request its data, now or once its feature is unlocked. */
  requestData(module: BaseModule): void {
    const { moduleId } = module;
    const isOpen = !moduleId || UnlockMgr.Ins.checkPass(moduleId).allow;
    if (!isOpen) {
      this.locked.add(module);
      return;
    }
    this.locked.delete(module);
    const requests = SocketMgr.Ins.requestsOf(() => module.askData());
    // The next connection brings them anew.
    for (const request of requests) request.isRepeatable = false;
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
