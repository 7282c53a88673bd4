import { HeroLO } from "@/config/hero";
import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as ReplacementProto from "@/proxy/proto/ReplacementProto";
import { multiply } from "@/rules/costs";
import { isMaxStar } from "@/rules/heroGrowth";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { settle } from "../settle";
import { constant, row, rows } from "../tables";

export default family("Replacement", Feature.Replacement, ReplacementProto, {
  /** Exchanges chips of a hero who has all stars for red ones. */
  HeroRecycle({ code = 0, num = 0 }, { player }) {
    const owner = player.holdings.heroes.find((hero) => row(HeroLO, hero.code).chipRewards[0]?.[1] === code);
    if (!owner || !isMaxStar(owner.code, rows)) refuse(ErrorCode.NotReached);
    const price = multiply(constant<Triple[]>("HeroChipExchangeCost"), num);
    const chips = (item: number): Triple => [Entity.EEntityTypeItem, item, num];
    return settle(player, [chips(code), ...price], [chips(constant("HeroRedChip"))]);
  },
});
