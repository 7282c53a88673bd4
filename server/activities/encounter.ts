import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { encounter, favourLevel, Operation, State, usedSpecies } from "@/rules/activity/encounter";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { convert, convertible, previewConversion, speciesOf } from "../hero/conversions";
import { settle } from "../settle";

export default operations(encounter)({
  onClaim: ({ data }, { id }) => void data.giftMap.push(id),

  operate({ player, config, data }, { key, hid, code, state, uuid }, session) {
    if (key === Operation.Claim) return LEFT_TO_ROWS;
    const { t_hero, t_upLv, t_const: { giftList, cost } } = config;
    const { h_id, subType } = t_hero.find((hero) => hero.h_id === hid) ?? refuse(ErrorCode.BadRequest);
    const met = data.heroMap.find((hero) => hero.h_id === h_id) ?? { h_id, intimacy: 0 };
    const { isFull } = favourLevel(t_upLv, met.intimacy);

    if (key === Operation.Give) {
      const [item, favour] = giftList.find(([giftItem]) => giftItem === code) ?? refuse(ErrorCode.BadRequest);
      if (isFull) refuse(ErrorCode.Limit);
      const settled = settle(player, [[Entity.EEntityTypeItem, item, 1]]);
      if (!data.heroMap.includes(met)) data.heroMap.push(met);
      met.intimacy += favour;
      return settled;
    }

    if (key !== Operation.Convert) return refuse(ErrorCode.BadRequest);
    if (state === State.LookBack) {
      const previousSpecies = met.heroSubType ?? refuse(ErrorCode.BadRequest);
      // Other conversions may have moved the species since.
      const bearer = player.holdings.heroes.find((hero) => speciesOf(hero) === subType) ?? refuse(ErrorCode.Missing);
      const settled = convert(session, bearer, previousSpecies, cost);
      delete met.heroSubType;
      return settled;
    }
    const hero = convertible(player, uuid);
    if (!isFull || met.heroSubType || usedSpecies({ config, data }).includes(speciesOf(hero))) refuse(ErrorCode.BadRequest);
    if (state === State.Preview) return previewConversion(session, hero, subType);
    if (state !== State.Convert) refuse(ErrorCode.BadRequest);
    const previousSpecies = speciesOf(hero);
    const settled = convert(session, hero, subType, cost);
    met.heroSubType = previousSpecies;
    return settled;
  },
});
