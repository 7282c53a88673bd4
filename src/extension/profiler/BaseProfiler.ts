import { Listener } from "../eventListener/Listener";
import { type IProfiler, Monitor } from "./Monitor";

export enum BaseProfilerEventType {
  ERROR = 0,
}

/** A manager that holds much memory. It is known to the monitor from its creation. */
export abstract class BaseProfiler extends Listener implements IProfiler {
  constructor() {
    super();
    Monitor.Ins.addProfiler(this);
  }

  freeMemory(): number {
    return 0;
  }
}
