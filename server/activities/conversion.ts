import { conversion } from "@/rules/activity/conversion";
import { operations } from "../activity/operations";
import { ErrorCode, refuse } from "../errors";
import { convert, convertible, previewConversion, speciesOf } from "../hero/conversions";

enum Id { Preview = 1, Convert }

export default operations(conversion)({

  operate({ player, config, data }, { id, luuid, ruuid }, session) {
    const { cost, spend } = config.t_const;
    const stands = !!data.lHeroUuid;
    const [left, right] = (stands ? [data.lHeroUuid, data.rHeroUuid] : [luuid, ruuid]).map((uuid) => convertible(player, uuid));
    if (left === right || (stands && (luuid !== left!.uuid || ruuid !== right!.uuid))) refuse(ErrorCode.BadRequest);
    const subType = speciesOf(left!);
    if (id === Id.Preview && !stands) return previewConversion(session, right!, subType);
    if (id !== Id.Convert) return refuse(ErrorCode.BadRequest);
    const settled = convert(session, right!, subType, stands ? spend : cost);
    if (stands) {
      delete data.lHeroUuid;
      delete data.rHeroUuid;
    } else Object.assign(data, { lHeroUuid: left!.uuid, rHeroUuid: right!.uuid });
    return settled;
  },
});
