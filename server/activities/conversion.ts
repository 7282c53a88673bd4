import { conversion } from "@/rules/activity/conversion";
import { operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { convert, convertible, previewConversion, speciesOf } from "../hero/conversions";

enum Id { Preview = 1, Convert }

export default operations(conversion)({
  operate({ player, config, data }, { id, luuid, ruuid }, session) {
    const { cost, spend } = config.t_const;
    // While a conversion is in effect, the same request turns it back.
    const isConverted = !!data.lHeroUuid;
    const left = convertible(player, isConverted ? data.lHeroUuid : luuid);
    const right = convertible(player, isConverted ? data.rHeroUuid : ruuid);
    if (left === right || (isConverted && (luuid !== left.uuid || ruuid !== right.uuid))) refuse(ErrorCode.BadRequest);
    const subType = speciesOf(left);
    if (id === Id.Preview && !isConverted) return previewConversion(session, right, subType);
    if (id !== Id.Convert) return refuse(ErrorCode.BadRequest);
    const settled = convert(session, right, subType, isConverted ? spend : cost);
    if (isConverted) {
      delete data.lHeroUuid;
      delete data.rHeroUuid;
    } else {
      Object.assign(data, { lHeroUuid: left.uuid, rHeroUuid: right.uuid });
    }
    return settled;
  },
});
