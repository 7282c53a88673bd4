import { RefClass } from "@/extension/basecore/ClassUtils";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Item_Bag_S2C } from "@/proxy/proto/BagProto";

/** Items of one code that expire together. */
@RefClass
export class ItemVo {
  readonly type = Entity.EEntityTypeItem;
  readonly code: number;
  /** Server time in seconds; 0 means never. */
  readonly expiredDt: number;
  readonly uuid: string;
  num: number;

  constructor({ code = 0, num = 0, expiredDt = 0 }: Item_Bag_S2C = {}) {
    this.code = code;
    this.num = num;
    this.expiredDt = expiredDt;
    this.uuid = `${code}_${expiredDt}`;
  }

  fixNumber(change: number): void {
    this.num += change;
  }
}
