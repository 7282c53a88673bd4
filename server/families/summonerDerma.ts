import { SummonerDermaLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as SummonerDermaProto from "@/proxy/proto/SummonerDermaProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { claim, handbook } from "../hero/handbook";
import { summoner, summonerInfo } from "../hero/summoner";
import { trainerSkins } from "../hero/wardrobe";
import { settle } from "../settle";
import { row } from "../tables";

export default family("SummonerDerma", Feature.SummonerDerma, SummonerDermaProto, {
  GetSummonerDermaInfo: (_message, { player }) => ({
    dermaList: player.holdings.trainerSkins,
    historyList: trainerSkins(player).map((code) => ({ code })),
    handbookList: handbook(player).trainerSkins,
  }),

  PutOnSummonerDerma({ code = 0 }, { player }) {
    if (!trainerSkins(player).includes(code)) refuse(ErrorCode.Missing);
    summoner(player).dermaCode = code;
    return { summonerInfo: summonerInfo(player) };
  },

  ActivateSummonerDerma({ code = 0 }, { player }) {
    const { costs } = row(SummonerDermaLO, code);
    if (trainerSkins(player).includes(code) || !costs.length) refuse(ErrorCode.BadRequest);
    return settle(player, costs, [[Entity.EEntityTypeSummonerDerma, code, 1]]);
  },

  ActivateSummonerDermaHandbook({ code = 0 }, { player }) {
    claim(handbook(player).trainerSkins, trainerSkins(player), code);
    return { code };
  },
});
