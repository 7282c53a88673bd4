import { List } from "@/extension/basecore/List";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import type { CanyonHeroInfo_CanyonHero_S2C } from "../proto/CanyonHeroProto";
import * as CanyonHeroProto from "../proto/CanyonHeroProto";
import { proxy } from "../proxy";

function updateHeroes({ heroList = new List() }: { heroList?: List<CanyonHeroInfo_CanyonHero_S2C> }): void {
  CanyonModule.Ins.clearHero();
  CanyonModule.Ins.heroList = heroList;
}

/** Updates the heroes, or asks for them if the reply merely confirms. */
function updateByReply(reply: { heroList?: List<CanyonHeroInfo_CanyonHero_S2C> }): void {
  if (reply.heroList) updateHeroes(reply);
  else CanyonHeroProxy.Ins.GetCanyonHeroInfoRequest();
}

export class CanyonHeroProxy extends proxy("CanyonHero", CanyonHeroProto, {
  GetCanyonHeroInfoRResponse: updateHeroes,
  CanyonHeroListPPush: updateHeroes,
  ChangeFormationRResponse: updateByReply,
  PutHeroOnRResponse: updateByReply,
  PutHeroDownRResponse: updateByReply,
}) {}
