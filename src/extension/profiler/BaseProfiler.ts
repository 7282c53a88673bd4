import { Listener } from "../eventListener/Listener";
import { type IProfiler, Monitor } from "./Monitor";

export enum BaseProfilerEventType {
  ERROR = 0,
}

/** Base class of managers that hold much memory. It registers them with the monitor. */
export abstract class BaseProfiler extends Listener implements IProfiler {
  constructor() {
    super();
    Monitor.Ins.addProfiler(this);
  }

  freeMemory(): number {
    return 0;
  }
}
