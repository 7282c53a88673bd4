import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseEntityList } from "./BaseEntityList";
import { EntityGetWayType } from "./EntityActionType";
import { entityPorts } from "./entities";

@RefClass
export class CostList extends BaseEntityList {
  /** Whether the player can pay it all at once; on request they are told what is short. */
  checkEnough(showTip = false, way = EntityGetWayType.Text): boolean {
    const costs = this.entites.getArray();
    const sum = (type: number, code?: number): number =>
      costs.reduce((all, cost) => (cost.type === type && cost.code === code ? all + cost.num : all), 0);
    // What stands in for another may have a price of its own to pay.
    const short = costs.find(({ type, code, num, heldNum, standIn }) => num > 0 && heldNum < sum(type, code) + sum(type, standIn));
    if (short && showTip) entityPorts.showLack(short, way);
    return !short;
  }
}
