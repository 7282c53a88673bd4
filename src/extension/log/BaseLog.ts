import { ClassUtils } from "../basecore/ClassUtils";
import { LogMgr } from "./LogMgr";

/** Gives its subclasses log lines marked with their class name. */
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
}
