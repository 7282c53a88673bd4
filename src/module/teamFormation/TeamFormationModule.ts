import { BaseModule } from "@/core/manager/BaseModule";
import { LastSent } from "@/core/manager/LastSent";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import type { Carries } from "@/extension/eventListener/Listener";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { GetModuleTeamInfoR_ModuleTeam_S2C, ModuleTeam_ModuleTeam_S2C as ModuleTeam } from "@/proxy/proto/ModuleTeamProto";
import { ModuleTeamProxy } from "@/proxy/proxy/ModuleTeamProxy";

export enum TeamFormationModuleEventType {
  ModuleTeamInfoUpdate = 0,
  /** The teams of all modes have come. */
  GetAllModuleTeamInfoSucc = 1,
}

interface Changed {
  moduleTeam?: ModuleTeam;
}

/** The teams that game modes keep for themselves, by the mode's feature id. */
@MVCRegister
export class TeamFormationModule extends BaseModule {
  static get Ins(): TeamFormationModule {
    return ins(TeamFormationModule);
  }

  declare readonly events: Carries<TeamFormationModuleEventType, {
    [TeamFormationModuleEventType.ModuleTeamInfoUpdate]: [moduleId: number];
  }>;

  private readonly _moduleTeamInfo = new Map<number, ModuleTeam>();
  _getAllFormationInfoSucc = false;
  /** Heroes' new positions by mode, until the server has confirmed them. */
  readonly sentTeams = new LastSent<Record<string, number>>((id) =>
    this.dispatchEvent(TeamFormationModuleEventType.ModuleTeamInfoUpdate, id),
  );

  override askData(): void {
    ModuleTeamProxy.Ins.GetModuleTeamInfoRequest({});
  }

  /** Empty if the mode has no team. */
  getTeamInfoByModuleId(moduleId: number): ModuleTeam {
    return this._moduleTeamInfo.get(moduleId) ?? { moduleId };
  }

  getUuid2PosMap(moduleId: number): Record<string, number> {
    return Object.fromEntries(Array.from(this.getTeamInfoByModuleId(moduleId).heroList ?? [], ({ uuid, pos }) => [uuid, pos]));
  }

  changeModuleHeroList(moduleId: number, formation: Dictionary<number, string>): SentRequest {
    return ModuleTeamProxy.Ins.ChangeModuleHeroListRequest({ moduleId, formation });
  }

  HeroPutDown(moduleId: number, pos: number, type: number, newUuid: string | undefined, args: [done?: () => void] = []): SentRequest {
    return ModuleTeamProxy.Ins.HeroPutDownRequest({ moduleId, pos, type, newUuid }, args);
  }

  onGetModuleTeamInfoRResponse({ moduleTeams }: GetModuleTeamInfoR_ModuleTeam_S2C): void {
    for (const team of moduleTeams ?? []) this._overwriteSingleTeamInfo(team);
    this._getAllFormationInfoSucc = true;
    this.dispatchEvent(TeamFormationModuleEventType.GetAllModuleTeamInfoSucc);
  }

  onChangeModuleHeroListRResponse({ moduleTeam }: Changed): void {
    this._overwriteSingleTeamInfo(moduleTeam);
  }

  onChangeModuleTeamPetRResponse({ moduleTeam }: Changed): void {
    this._overwriteSingleTeamInfo(moduleTeam);
  }

  onModuleHeroListPPush({ moduleTeam }: Changed): void {
    this._overwriteSingleTeamInfo(moduleTeam);
  }

  private _overwriteSingleTeamInfo(team: ModuleTeam | undefined): void {
    if (!team?.moduleId) return;
    this._moduleTeamInfo.set(team.moduleId, team);
    this.dispatchEvent(TeamFormationModuleEventType.ModuleTeamInfoUpdate, team.moduleId);
  }
}
