import { PerformType } from "@/core/constant/ClientEnum";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { NodeObjectFactory } from "@/core/pool/NodeObjectFactory";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { NoticeMgr } from "../notice/NoticeMgr";

/** While the switch is on, developers reach the main singletons by name from the page's console. */
export function debugGlobals(features: object[]): Record<string, unknown> {
  if (!SDKMgr.Ins.getPerformConfig(PerformType.DebugOpen, 0)) return {};
  const all = [...features, UIMgr.Ins, NoticeMgr.Ins, ModuleMgr.Ins, TimeMgr.Ins, NodeObjectFactory.Ins];
  return { ...Object.fromEntries(all.map((one) => [ClassUtils.getClassName(one), one])), ClassUtils };
}
