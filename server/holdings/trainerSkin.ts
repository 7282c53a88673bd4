import { SummonerDermaLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Holding } from "../Holding";
import { randomUUID } from "../random";
import { row } from "../tables";

declare module "../Player" {
  interface Holdings {
    trainerSkins?: { uuid: string; code: number }[];
  }
}

/** The start skin belongs to everybody and isn't among them. */
export default {
  type: Entity.EEntityTypeSummonerDerma,
  list: "summonerDermas",
  give(holdings, code) {
    row(SummonerDermaLO, code);
    const skins = (holdings.trainerSkins ??= []);
    const skin = skins.find((one) => one.code === code) ?? { uuid: randomUUID(), code };
    if (!skins.includes(skin)) skins.push(skin);
    return [skin];
  },
} satisfies Holding;
