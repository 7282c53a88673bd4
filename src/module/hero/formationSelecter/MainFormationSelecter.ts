import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { PlayerModule } from "@/module/player/PlayerModule";
import { HeroProxy } from "@/proxy/proxy/HeroProxy";
import { HeroModule } from "../HeroModule";
import { type FormationState, IFormationSelecter, type PosMap, type PutDown } from "./IFormationSelecter";

export class MainFormationSelecter extends IFormationSelecter {
  override readonly sentTeam = HeroModule.Ins.sentTeam;

  override getUuid2PosMap(): PosMap {
    return HeroModule.Ins.getUuid2BattlePosMap();
  }

  override getFightCap(): string {
    return NumberFormatUtils.formatNumStyle1(PlayerModule.Ins.playerInfo?.fightCap ?? 0);
  }

  override onHeroPutOn(uuid: string, { localUuid2PosMapCopy }: FormationState): SentRequest {
    return HeroProxy.Ins.HeroPutOnRequest({ uuid, pos: localUuid2PosMapCopy[uuid] });
  }

  override onHeroPutDown(uuid: string, { type, replaceHeroUuid: newUuid }: PutDown): SentRequest {
    return HeroProxy.Ins.HeroPutDownRequest({ uuid, type, newUuid });
  }

  override onHeroSwap(_from: number, _to: number, { formation }: FormationState): SentRequest {
    return HeroProxy.Ins.HeroChangeFormationRequest({ formation });
  }
}
