import { PublicBuyCostLO } from "@/config/item";
import { ConstLO } from "@/config/preload";
import { ConstTestLO } from "@/config/system";
import { Json } from "@/extension/basecore/Json";
import { PerformType } from "../constant/ClientEnum";
import { SDKMgr } from "../utils/SDKMgr";

export type PublicBuyCost = InstanceType<typeof PublicBuyCostLO>;

/** Returns a constant's row. Developers can use test values. */
function constantRow(name: string): InstanceType<typeof ConstLO> | null {
  const isDeveloper = SDKMgr.Ins.getPerformConfig<number>(PerformType.OpenGM, 0) === 1;
  return (isDeveloper && ConstTestLO.get(name)) || ConstLO.get(name);
}

/** Game constants, and the prices of repeated purchases. */
export class ConfigMgr {
  /** Returns a constant. Throws if no table has it. */
  static getConstValue<T extends number | string = number>(name: string): T {
    const row = constantRow(name);
    if (!row) throw new Error(`no constant ${name}`);
    return (row.valueType === 0 ? Number(row.constValue) : row.constValue) as T;
  }

  /** Returns a constant's JSON content, or null without one. */
  static getConstJson<T>(name: string): T | null {
    return Json.parse(constantRow(name)?.constValue) as T | null;
  }

  /** Returns the price of a feature's next purchase. After the last row, it stays the same. */
  static publicBuyCostConfig(moduleId: number, bought = 0): PublicBuyCost | undefined {
    if (!moduleId) return undefined;
    const rows = PublicBuyCostLO.rows.filter((row) => row.type === moduleId);
    return rows.find((row) => row.num === bought + 1) ?? rows.at(-1);
  }
}
