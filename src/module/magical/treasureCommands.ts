import { MagicalLO } from "@/config/equip";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { command, numberOr } from "../gm/command";
import { addRewards } from "../gm/orders";

command("addAllMagical", { count: numberOr(1) }, ({ count }) =>
  addRewards(MagicalLO.rows.map(({ code }) => [Entity.EEntityTypeMagical, code, count])),
);
