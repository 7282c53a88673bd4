import { HeroDermaLO } from "@/config/hero";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { findOrAdd, type Holding } from "../Holding";
import { row } from "../tables";

declare module "../Player" {
  interface Holdings {
    heroSkins?: { uuid: string; code: number }[];
  }
}

export default {
  type: Entity.EEntityTypeDerma,
  list: "heroDermas",
  give(holdings, code) {
    row(HeroDermaLO, code);
    holdings.heroSkins ??= [];
    return [findOrAdd(holdings.heroSkins, code)];
  },
} satisfies Holding;
