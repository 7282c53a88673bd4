import { PerformType } from "../constant/ClientEnum";
import { SDKMgr } from "./SDKMgr";
import { ZoneType } from "./ZoneConfig";
import { ZoneUtils } from "./ZoneUtils";

/** Whether players have a flag of their country. */
export const hasFlags = (): boolean => !!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.NationalFlagSelection, "");
export const canChooseFlag = (): boolean => [ZoneType.SEA, ZoneType.EN].includes(ZoneUtils.Ins.area);
