import { HeroDermaLO, HeroLO } from "@/config/hero";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as HeroDermaProto from "@/proxy/proto/HeroDermaProto";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { claim, handbook } from "../hero/handbook";
import { changeHero, ownHero } from "../hero/heroes";
import type { Player } from "../Player";
import { settle } from "../settle";
import { row } from "../tables";

const owns = (player: Player, code = 0): boolean => !!player.holdings.heroSkins?.some((skin) => skin.code === code);

export default family("HeroDerma", Feature.HeroDerma, HeroDermaProto, {
  GetHeroDermaInfo: (_message, { player }) => ({ dermaList: player.holdings.heroSkins, handbookList: handbook(player).skins }),

  HeroDermaActivate({ code = 0 }, { player }) {
    const { costs } = row(HeroDermaLO, code);
    if (owns(player, code) || !costs.length) refuse(ErrorCode.BadRequest);
    return settle(player, costs, [[Entity.EEntityTypeDerma, code, 1]]);
  },

  HeroDermaPutOn({ code = 0, heroUuid }, { player }) {
    const hero = ownHero(player, heroUuid);
    if (!owns(player, code) || row(HeroDermaLO, code).subType !== row(HeroLO, hero.code).subType) refuse(ErrorCode.BadRequest);
    changeHero(player, hero.uuid, { dermaCode: code });
  },

  HeroDermaPutDown({ heroUuid }, { player }) {
    changeHero(player, ownHero(player, heroUuid).uuid, { dermaCode: 0 });
  },

  HeroDermaHandbookActivate({ code = 0 }, { player }) {
    claim(handbook(player).skins, (player.holdings.heroSkins ?? []).map((skin) => skin.code), code);
    return { code };
  },
});
