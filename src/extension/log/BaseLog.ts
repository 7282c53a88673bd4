import { ClassUtils } from "../basecore/ClassUtils";
import { LogMgr } from "./LogMgr";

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
}
