import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseEntityList } from "./BaseEntityList";
import { EntityGetWayType } from "./EntityActionType";
import { entityPorts } from "./entities";

@RefClass
export class CostList extends BaseEntityList {
  /** Whether the player can pay all costs together. With `showTip` they are told what is missing. */
  checkEnough(showTip = false, way = EntityGetWayType.Text): boolean {
    const costs = this.entites.getArray();
    const totalOf = (type: number, code?: number): number =>
      costs.reduce((total, cost) => (cost.type === type && cost.code === code ? total + cost.num : total), 0);
    // `heldNum` includes the stand-in, which another cost may need as well.
    const missing = costs.find(({ type, code, num, heldNum, standIn }) => {
      return num > 0 && heldNum < totalOf(type, code) + totalOf(type, standIn);
    });
    if (missing && showTip) entityPorts.showLack(missing, way);
    return !missing;
  }
}
