import { randomUUID } from "../random";
import { HeroDermaLO } from "@/config/hero";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Holding } from "../Holding";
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
    const skins = (holdings.heroSkins ??= []);
    const skin = skins.find((one) => one.code === code) ?? { uuid: randomUUID(), code };
    if (!skins.includes(skin)) skins.push(skin);
    return [skin];
  },
} satisfies Holding;
