import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseEntityList } from "./BaseEntityList";
import { EntityGetWayType } from "./EntityActionType";
import { entityPorts } from "./entities";

@RefClass
export class CostList extends BaseEntityList {
  /** Whether the player can pay all costs together. With `showTip` they are told what is missing. */
  checkEnough(showTip = false, way = EntityGetWayType.Text): boolean {
    const costs = this.entites.getArray();
    const sum = (type: number, code?: number): number =>
      costs.reduce((all, cost) => (cost.type === type && cost.code === code ? all + cost.num : all), 0);
    // `heldNum` includes the stand-in, which another cost may need as well.
    const short = costs.find(({ type, code, num, heldNum, standIn }) => num > 0 && heldNum < sum(type, code) + sum(type, standIn));
    if (short && showTip) entityPorts.showLack(short, way);
    return !short;
  }
}
