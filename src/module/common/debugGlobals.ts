import { PerformType } from "@/core/constant/ClientEnum";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { NodeObjectFactory } from "@/core/pool/NodeObjectFactory";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { NoticeMgr } from "../notice/NoticeMgr";

/** Returns the main singletons by name for the page's console, if debugging is switched on. */
export function debugGlobals(features: object[]): Record<string, unknown> {
  if (!SDKMgr.Ins.getPerformConfig(PerformType.DebugOpen, 0)) return {};
  const singletons = [...features, UIMgr.Ins, NoticeMgr.Ins, ModuleMgr.Ins, TimeMgr.Ins, NodeObjectFactory.Ins];
  const byName = Object.fromEntries(singletons.map((singleton) => [ClassUtils.getClassName(singleton), singleton]));
  return { ...byName, ClassUtils };
}
