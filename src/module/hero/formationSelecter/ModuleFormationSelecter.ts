import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { TeamFormationModule } from "@/module/teamFormation/TeamFormationModule";
import { HeroPutDownType_Hero_Enum as PutDownType } from "@/proxy/proto/HeroProto";
import { type FormationState, FormationType, IFormationSelecter, type PosMap, type PutDown } from "./IFormationSelecter";

/** A game mode's own team. */
export class ModuleFormationSelecter extends IFormationSelecter {
  override readonly sentTeam = TeamFormationModule.Ins.sentTeams;

  override getUuid2PosMap(): PosMap {
    return TeamFormationModule.Ins.getUuid2PosMap(this.key);
  }

  override getFightCap(): string {
    return NumberFormatUtils.formatNumStyle1(TeamFormationModule.Ins.getTeamInfoByModuleId(this.key).fightCap ?? 0);
  }

  override onHeroPutOn(_uuid: string, { formation }: FormationState): SentRequest {
    return TeamFormationModule.Ins.changeModuleHeroList(this.key, formation);
  }

  override onHeroPutDown(_uuid: string, { pos = 0, type = PutDownType.Normal, replaceHeroUuid }: PutDown): SentRequest {
    return TeamFormationModule.Ins.HeroPutDown(this.key, pos, type, replaceHeroUuid);
  }

  override onHeroSwap(_from: number, _to: number, { formation }: FormationState): SentRequest {
    return TeamFormationModule.Ins.changeModuleHeroList(this.key, formation);
  }

  protected override dialogData(): object {
    return { moduleId: this.key, formationType: FormationType.Moudle };
  }
}
