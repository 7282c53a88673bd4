import { ClassUtils } from "../basecore/ClassUtils";
import { State } from "../basecore/state";
import { LogMgr } from "./LogMgr";

const repeatedErrors = new State(() => new Set<string>());

/** Base class whose log lines begin with the class name. */
export class BaseLog {
  log(...values: unknown[]): void {
    LogMgr.log(`[${ClassUtils.getClassName(this)}]`, ...values);
  }

  logWarning(...values: unknown[]): void {
    LogMgr.logWarning(`[${ClassUtils.getClassName(this)}]`, ...values);
  }

  logError(...values: unknown[]): void {
    LogMgr.logError(`[${ClassUtils.getClassName(this)}]`, ...values);
  }

  /** For what is tried again and again: logs equal errors only once. */
  logErrorOnce(...values: unknown[]): void {
    const text = values.join(" ");
    if (repeatedErrors.value.has(text)) return;
    repeatedErrors.value.add(text);
    this.logError(...values);
  }
}
