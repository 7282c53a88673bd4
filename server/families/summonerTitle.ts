import { SummonerTitleLO } from "@/config/summoner";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as SummonerTitleProto from "@/proxy/proto/SummonerTitleProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { summonerInfo } from "../hero/summoner";
import { checkTitles, titleList, titles } from "../hero/wardrobe";
import type { Session } from "../Session";
import { settle } from "../settle";
import { row } from "../tables";

export default family("SummonerTitle", Feature.SummonerTitle, SummonerTitleProto, {
  GetSummonerTitleInfo(_message, session) {
    pushTitles(session);
    return { titleList: titleList(session.player) };
  },

  PutOnSummonerTitle({ uuid = "" }, session) {
    pushTitles(session);
    const { player } = session;
    const title = player.holdings.titles?.find((held) => held.uuid === uuid);
    if (uuid && !title) refuse(ErrorCode.Missing);
    titles(player).worn = title?.code ?? 0;
    return { summonerInfo: summonerInfo(player), titleList: titleList(player) };
  },

  ActivateSummonerTitle({ id = 0 }, { player, world }) {
    const { costs } = row(SummonerTitleLO, id);
    // Titles without a price can't be bought.
    if (player.holdings.titles?.some(({ code }) => code === id) || !costs.length) refuse(ErrorCode.BadRequest);
    const { clientCost } = settle(player, costs, [[Entity.EEntityTypeSummonerTitle, id, 1]]);
    checkTitles(player, world.now);
    return { clientCost, clientReward: { summonerTitles: titleList(player).filter(({ code }) => code === id) } };
  },
}, { pushChanges: pushTitles });

/** Pushes the titles if one begins or expires. */
function pushTitles(session: Session): void {
  const { player, world } = session;
  if (!checkTitles(player, world.now)) return;
  session.push(SummonerTitleProto.PushSummonerTitleInfoP_SummonerTitle_S2C, {
    titleList: titleList(player),
    summonerInfo: summonerInfo(player),
  });
}
