import { List } from "@/extension/basecore/List";
import { CanyonModule } from "@/module/canyon/CanyonModule";
import type { CanyonHeroInfo_CanyonHero_S2C } from "../proto/CanyonHeroProto";
import * as CanyonHeroProto from "../proto/CanyonHeroProto";
import { proxy } from "../proxy";

function updateHeroes({ heroList = new List() }: { heroList?: List<CanyonHeroInfo_CanyonHero_S2C> }): void {
  CanyonModule.Ins.clearHero();
  CanyonModule.Ins.heroList = heroList;
}

export class CanyonHeroProxy extends proxy("CanyonHero", CanyonHeroProto, {
  GetCanyonHeroInfoRResponse: updateHeroes,
  CanyonHeroListPPush: updateHeroes,
  ChangeFormationRResponse: updateHeroes,
  PutHeroOnRResponse: updateHeroes,
  PutHeroDownRResponse: updateHeroes,
}) {}
