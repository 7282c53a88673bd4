import { HeroLO } from "@/config/hero";
import { BaseModule } from "@/core/manager/BaseModule";
import { LastSent } from "@/core/manager/LastSent";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { Fill } from "@/extension/socket/fields";
import type {
  BattleFormationHeroInfo_BattleFormation_S2C as Entry,
  BattleFormationInfo_BattleFormation_S2C as Team,
  BattleFormationModuleInfo_BattleFormation_S2C as Choice,
} from "@/proxy/proto/BattleFormationProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { BattleFormationProxy } from "@/proxy/proxy/BattleFormationProxy";
import { FishTankModule } from "../fish_tank/FishTankModule";
import { HeroModule } from "../hero/HeroModule";
import { BattleFormationModuleEventType, type BattleFormationProxyCallEnum } from "./BattleFormationTypes";

const subTypeOf = (hero: Hero | undefined): number => HeroLO.get(hero?.code ?? 0)?.subType ?? 0;

/** Returns the uuids of items worn by a hero. */
const wornBy = (heroUuid: string, list: Iterable<{ uuid?: string; heroUuid?: string }> = []): string[] =>
  [...list].flatMap((item) => (item.heroUuid === heroUuid && item.uuid ? [item.uuid] : []));

/**
 * The numbered teams, beside the main one, and the team that each game mode uses. On such a team a hero can stand in for another, its main
 * hero, and then has that hero's level.
 */
@MVCRegister
export class BattleFormationModule extends BaseModule {
  static get Ins(): BattleFormationModule {
    return ins(BattleFormationModule);
  }

  declare readonly events: Carries<BattleFormationModuleEventType>;

  override readonly moduleId = Feature.BattleFormation1;
  readonly MainTeamId = 0;
  readonly maxBattleFormationNum = 5;
  private readonly _teamId2TeamInfoMap = new Map<number, Team>();
  private readonly teamIdOfModule = new Map<number, number>();
  /** Changes of teams that the server hasn't confirmed yet. */
  readonly sent = new LastSent<Fill<Entry>[]>(() => this._checkDispatch());

  override askData(): void {
    BattleFormationProxy.Ins.GetBattleFormationInfoRequest();
  }

  // Data from the server

  updateTeamFormationInfo(team: Team | undefined, dispatch = true): void {
    if (!team?.teamId) return;
    this._teamId2TeamInfoMap.set(team.teamId, team);
    if (dispatch) this._checkDispatch();
  }

  updateAll(teams: Iterable<Team> = [], choices: Iterable<Choice> = []): void {
    for (const team of teams) this.updateTeamFormationInfo(team, false);
    for (const { moduleId = 0, teamId = 0 } of choices) this.teamIdOfModule.set(moduleId, teamId);
    this._checkDispatch();
  }

  private _checkDispatch(): void {
    this.dispatchEvent(BattleFormationModuleEventType.BattleFormationInfoUpdate);
  }

  // Teams

  getTeamId(moduleId: number): number {
    return this.teamIdOfModule.get(moduleId) ?? this.MainTeamId;
  }

  getTeam(teamId: number): Team | undefined {
    return this._teamId2TeamInfoMap.get(teamId);
  }

  getTeamName(teamId: number): string {
    return teamId === this.MainTeamId ? i18n("主队") : this.getTeam(teamId)?.teamName || i18n`${teamId}队`;
  }

  getUuid2BattlePosMap(teamId: number): Record<string, number> {
    return Object.fromEntries(this.getTeamFormationHeroInfoList(teamId).map(({ heroUuid, pos }) => [heroUuid, pos]));
  }

  /** Returns a team's heroes in the form used to send changes. */
  getTeamFormationHeroInfoList(teamId: number): Fill<Entry>[] {
    const sentHeroes = this.sent.of(teamId);
    if (sentHeroes) return sentHeroes;
    const heroes = [...(this.getTeam(teamId)?.heroList ?? [])].filter(({ pos }) => pos);
    return heroes.map(({ uuid: heroUuid = "", pos, originalUuid }) => {
      return { heroUuid, pos, originalHeroUuid: originalUuid || heroUuid, ...this.getTeamHeroAllInfo(teamId, heroUuid) };
    });
  }

  entryOf(teamId: number, heroUuid: string): Fill<Entry> | undefined {
    return this.getTeamFormationHeroInfoList(teamId).find((entry) => entry.heroUuid === heroUuid);
  }

  changeTeam(teamId: number, battleFormationHeroList: Fill<Entry>[], args?: [{ source: BattleFormationProxyCallEnum }]): SentRequest {
    const message = { teamId, battleFormationTeamInfo: { battleFormationHeroList } };
    return this.sent.keep(BattleFormationProxy.Ins.ModifyBattleFormationTeamRequest(message, args), battleFormationHeroList, teamId);
  }

  // Heroes of a team

  /** Returns the hero's record in that team. */
  getTeamHero(teamId: number, heroUuid: string | undefined): Hero | undefined {
    return [...(this.getTeam(teamId)?.heroList ?? [])].find(({ uuid }) => uuid === heroUuid);
  }

  /** Returns whom the team's hero of a species stands in for, or "". */
  getMainHeroBySubType(teamId: number, subType: number): string {
    const { uuid, originalUuid } = [...(this.getTeam(teamId)?.heroList ?? [])].find((hero) => subTypeOf(hero) === subType) ?? {};
    return originalUuid && originalUuid !== uuid ? originalUuid : "";
  }

  getTrueMainHeroUuid(teamId: number, heroUuid: string): string {
    return this.getMainHeroBySubType(teamId, subTypeOf(HeroModule.Ins.getHero(heroUuid))) || heroUuid;
  }

  /** Returns the record to show for a hero in that team. */
  getTrueTeamHeroInfo(teamId: number, heroUuid: string): Hero | undefined {
    const teamHero = this.getTeamHero(teamId, heroUuid);
    const hero = HeroModule.Ins.getHero(heroUuid);
    if (teamHero || !hero) return teamHero;
    // The main hero may itself have a main hero.
    const visitedUuids = new Set([heroUuid]);
    let main = hero;
    let nextUuid = this.getTrueMainHeroUuid(teamId, heroUuid);
    while (!visitedUuids.has(nextUuid)) {
      visitedUuids.add(nextUuid);
      main = HeroModule.Ins.getHero(nextUuid) ?? main;
      nextUuid = this.getTrueMainHeroUuid(teamId, nextUuid);
    }
    if (main === hero) return hero;
    const { uuid, code, dermaCode, starLevel, awakeLevel } = hero;
    return { uuid, code, dermaCode, starLevel, awakeLevel, level: main.level, sectionLevel: main.sectionLevel, pos: 0 };
  }

  // Equipment in a team

  getTeamHeroAllInfo(teamId: number, heroUuid: string): Pick<Fill<Entry>, "magicalUuids" | "heroArtifactUuids" | "runeUuidInfos"> {
    const { runeList } = this.getTeam(teamId) ?? {};
    const runes = [...(runeList ?? [])].filter((rune) => rune.heroUuid === heroUuid);
    return {
      magicalUuids: this._getTeamMagicalUuids(teamId, heroUuid),
      heroArtifactUuids: this._getTeamArtifactUuids(teamId, heroUuid),
      runeUuidInfos: runes.map(({ uuid, num, pos }) => ({ uuid, num, pos })),
    };
  }

  getTeamArtifacrt(teamId: number, uuid: string, heroUuid: string): boolean {
    return this._getTeamArtifactUuids(teamId, heroUuid).includes(uuid);
  }

  _getTeamArtifactUuids(teamId: number, heroUuid: string): string[] {
    return wornBy(heroUuid, this.getTeam(teamId)?.heroArtifactList);
  }

  _getTeamMagicalUuids(teamId: number, heroUuid: string): string[] {
    return wornBy(heroUuid, this.getTeam(teamId)?.magicalList);
  }

  _getTeamRuneUuids(teamId: number, heroUuid: string): string[] {
    return wornBy(heroUuid, this.getTeam(teamId)?.runeList);
  }

  /** Returns a hero's fish by type. They are the same in every team. */
  getTeamHeroMainFishUuidsInfo(_teamId: number, heroUuid: string): Dictionary<number, string[]> {
    const { fishInfos = [] } = FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid) ?? {};
    return Dictionary.of(Array.from(fishInfos, ([type, { fishInfo }]) => [type, Array.from(fishInfo ?? [], ({ uuid = "" }) => uuid)]));
  }
}
