import type { SentRequest } from "@/extension/socket/SentRequest";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { EHeroEventType } from "../hero/EHeroEventType";
import type { FormationState, PosMap, PutDown } from "../hero/formationSelecter/IFormationSelecter";
import { ModuleFormationSelecter } from "../hero/formationSelecter/ModuleFormationSelecter";
import { HeroModule } from "../hero/HeroModule";
import { PlayerModule } from "../player/PlayerModule";
import { TeamFormationModule } from "../teamFormation/TeamFormationModule";

const TEAMS = [Feature.EliminationArena1, Feature.EliminationArena2, Feature.EliminationArena3];

/** The tournament's first team; the main team fights until the player has set one up. */
export class HighPVPFormationSelecter extends ModuleFormationSelecter {
  constructor() {
    super(Feature.EliminationArena1);
  }

  override getUuid2PosMap(): PosMap {
    const tournamentTeam = super.getUuid2PosMap();
    return Object.keys(tournamentTeam).length ? tournamentTeam : HeroModule.Ins.getUuid2BattlePosMap();
  }

  /** The main team has the player's own power. */
  override getFightCap(): string {
    const hasTeam = Object.keys(super.getUuid2PosMap()).length > 0;
    return hasTeam ? super.getFightCap() : NumberFormatUtils.formatNumStyle1(PlayerModule.Ins.playerInfo?.fightCap ?? 0);
  }

  /** Number of the hero's team. The search ends at a team that was never set up. */
  getTeamId(uuid: string): number | undefined {
    if (uuid in this.getUuid2PosMap()) return 1;
    for (const [i, moduleId] of TEAMS.entries()) {
      const { heroList } = TeamFormationModule.Ins.getTeamInfoByModuleId(moduleId);
      if (!heroList) return undefined;
      if (heroList.some((hero) => hero.uuid === uuid)) return i + 1;
    }
    return undefined;
  }

  /** No other hero takes the place. */
  override tryPutDownHero(uuid: string): void {
    HeroModule.Ins.dispatchEvent(EHeroEventType.NormalPutDown, uuid, undefined, this);
  }

  override onHeroPutDown(_uuid: string, _record: PutDown, { formation }: FormationState = {} as FormationState): SentRequest {
    return TeamFormationModule.Ins.changeModuleHeroList(this.key, formation);
  }
}
