import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { Fill } from "@/extension/socket/fields";
import { List } from "@/extension/basecore/List";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import { BattleFormationProxyCallEnum, HeroPutOnType } from "@/module/battleFormation/BattleFormationTypes";
import { isLent, lenders } from "@/module/battleFormation/lenders";
import { replaceTeamHero } from "@/module/battleFormation/teamGear";
import type { BattleFormationHeroInfo_BattleFormation_S2C as Entry } from "@/proxy/proto/BattleFormationProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { BattleFormationProxy } from "@/proxy/proxy/BattleFormationProxy";
import { openScreen } from "../../common/openScreen";
import { EHeroEventType } from "../EHeroEventType";
import { HeroModule } from "../HeroModule";
import { type FormationState, IFormationSelecter, type PosMap, type PutDown, type PutOn } from "./IFormationSelecter";

/** A numbered team. Its heroes can stand in for others, and then have their level. */
export class MultiFormationSelecter extends IFormationSelecter {
  private readonly teams = BattleFormationModule.Ins;

  override getUuid2PosMap(): PosMap {
    return this.teams.getUuid2BattlePosMap(this.key);
  }

  override getFightCap(): string {
    return NumberFormatUtils.formatNumStyle1(this.teams.getTeam(this.key)?.fightCap ?? 0);
  }

  override recordOf(uuid = ""): Hero | undefined {
    return this.teams.getTrueTeamHeroInfo(this.key, uuid);
  }

  /** If other heroes can lend the new one a higher level, the player chooses among them. */
  override tryPutOnHero(uuid: string): void {
    const { key: teamId } = this;
    if (isLent(teamId, uuid)) return PopMgr.Ins.show(i18n("该狗将的等级已共享给队伍中的狗将，不能上阵"));
    const chooseNobody = (): void => super.tryPutOnHero(uuid);
    if (!lenders(teamId, uuid).length) return chooseNobody();
    const choose = (mapUuid: string): void => {
      HeroModule.Ins.dispatchEvent(EHeroEventType.TeamMapPutOn, uuid, mapUuid, this);
    };
    openScreen("BattleFormationMapChangePanel", { teamId, rightUuid: uuid, choose, chooseNobody });
  }

  override onHeroPutOn(uuid: string, { localUuid2PosMapCopy: positions }: FormationState, { type, mapUuid }: PutOn): SentRequest {
    const { key: teamId } = this;
    if (type === HeroPutOnType.MapPutOn && mapUuid) {
      return this.change(positions, mapUuid, [{ source: BattleFormationProxyCallEnum.MapPutOn }]);
    }
    const request = BattleFormationProxy.Ins.PutHeroOnByOneKeyRequest({ teamId, uuid });
    return this.teams.sent.keep(request, this.entries(positions), teamId);
  }

  override onHeroPutDown(uuid: string, { replaceHeroUuid }: PutDown, { localUuid2PosMapCopy }: FormationState): SentRequest {
    if (replaceHeroUuid) return replaceTeamHero({ teamId: this.key, heroUuid: uuid }, replaceHeroUuid);
    return this.change(localUuid2PosMapCopy);
  }

  override onHeroSwap(_from: number, _to: number, { localUuid2PosMapCopy }: FormationState): SentRequest {
    return this.change(localUuid2PosMapCopy);
  }

  protected override dialogData(leaving: string): object {
    const putDown = (successor?: string): void => {
      HeroModule.Ins.dispatchEvent(EHeroEventType.TeamMapChangePutDown, leaving, successor, this);
    };
    const { heroList, runeList, heroArtifactList, magicalList } = this.teams.getTeam(this.key) ?? {};
    const isInTeam = (uuid: string): boolean => [...(heroList ?? [])].some((hero) => hero.uuid === uuid);
    const finderIn = <T extends { heroUuid?: string }>(gear: Iterable<T> = []) => (uuid: string): List<T> | undefined =>
      isInTeam(uuid) ? List.of([...gear].filter(({ heroUuid }) => heroUuid === uuid)) : undefined;
    return {
      // With their levels in this team, but in the usual order.
      heroList: this.heroList.map((hero) => ({ ...hero, ...this.recordOf(hero.uuid), pos: hero.pos })),
      getHeroInfoFunc: (uuid: string) => this.recordOf(uuid),
      getHeroRuneInfoFunc: finderIn(runeList),
      getHeroArtifactInfoFunc: finderIn(heroArtifactList),
      getHeroMagicalInfoFunc: finderIn(magicalList),
      clickOkBtnFunc: putDown,
      clickPutDownBtnFunc: () => putDown(),
    };
  }

  // Gear of the team's heroes

  override onLongClick(heroUuid: string): void {
    openScreen("BattleFormationTeamHeroTrainView", { teamId: this.key, heroUuid });
  }

  override needLongClickTips(uuid: string): boolean {
    return uuid in this.getUuid2PosMap();
  }

  override isLongClickTipsShow(): boolean {
    return true;
  }

  /** Leaves room for the tip on long presses. */
  override getHeroListTopWidget(): number {
    return 60;
  }

  private change(positions: PosMap, mapUuid?: string, args?: [{ source: BattleFormationProxyCallEnum }]): SentRequest {
    return this.teams.changeTeam(this.key, this.entries(positions, mapUuid), args);
  }

  /** Returns the team for a request. A new hero stands in for `mapUuid`, or for itself. */
  private entries(positions: PosMap, mapUuid?: string): Fill<Entry>[] {
    return Object.entries(positions).map(([heroUuid, pos]) => {
      const newEntry = { heroUuid, originalHeroUuid: mapUuid || heroUuid, magicalUuids: [], heroArtifactUuids: [], runeUuidInfos: [] };
      return { ...(this.teams.entryOf(this.key, heroUuid) ?? newEntry), pos };
    });
  }
}
