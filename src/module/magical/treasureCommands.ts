import { MagicalLO } from "@/config/equip";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { command, numberOr } from "../gm/command";
import { give } from "../gm/orders";

command("addAllMagical", { count: numberOr(1) }, ({ count }) =>
  give(MagicalLO.rows.map(({ code }) => [Entity.EEntityTypeMagical, code, count])),
);
