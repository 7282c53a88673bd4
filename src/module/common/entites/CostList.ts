import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseEntityList } from "./BaseEntityList";
import { entityPorts } from "./entities";

@RefClass
export class CostList extends BaseEntityList {
  /** Whether the player holds them all; on request they are told what is short. */
  checkEnough(showTip = false): boolean {
    const short = this.entites.getArray().find((loader) => loader.hasNum < loader.num);
    if (short && showTip) entityPorts.showLack(short);
    return !short;
  }
}
