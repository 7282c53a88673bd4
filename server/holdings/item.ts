import { ItemLO } from "@/config/item";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ErrorCode, refuse } from "../errors";
import type { Holding } from "../Holding";
import { row } from "../tables";

const type = Entity.EEntityTypeItem;

export default {
  type,
  list: "items",
  give({ items }, code, num) {
    row(ItemLO, code);
    items[code] = (items[code] ?? 0) + num;
    return [{ type, code, num }];
  },
  take({ items }, code, num) {
    const held = items[code] ?? 0;
    if (held < num) refuse(ErrorCode.LackItem);
    items[code] = held - num;
    return [{ type, code, num }];
  },
} satisfies Holding;
