import type { Triple } from "@/config/table";
import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { LastSent } from "@/core/manager/LastSent";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { SDKMgr, sdkPorts } from "@/core/utils/SDKMgr";
import { port } from "@/extension/basecore/port";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Summoner_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import {
  CASTING_PLACES, clickDamage, destinyNodes, trainerHeroCap, trainerLevelCosts, trainerSectionCap, trainerSectionCosts,
} from "@/rules/summoner";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { canAfford } from "../common/SummonerSkinState";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum SummonerModuleEventType {
  SummonerInfoUpdate = 0,
  SummonerBattleSkillUpdate = 1,
  SummonerSkinActive = 2,
  SummonerSkinPutOn = 3,
  ChangeDestinyFormationRResponse = 4,
  ActivateDestinyRResponse = 5,
  SkinStarHandBookPoint = 6,
  SummonerTittlePutOn = 7,
  /** The title's code. */
  SummonerTittleAct = 8,
  SummonerTittlePass = 9,
}

/** Damage that idle battles add to the trainer's taps. */
export const tapBonus = port(() => 0);

/** The trainer who leads the heroes. */
@MVCRegister
export class SummonerModule extends BaseModule {
  static get Ins(): SummonerModule {
    return ins(SummonerModule);
  }

  declare readonly events: Carries<SummonerModuleEventType>;

  /** Undefined until the server has sent it. */
  info: Summoner_GameDef_S2C | undefined;

  /** The casting row, with unconfirmed changes. */
  readonly sentSkills = new LastSent<number[]>(() => this.dispatchEvent(SummonerModuleEventType.SummonerBattleSkillUpdate));

  get level(): number {
    return this.info?.level ?? 0;
  }

  /** Damage of a tap in the idle battle. */
  get clickAttack(): number {
    return clickDamage(this.level) + tapBonus();
  }

  /** Learned nodes of the training manual. */
  get destinyNum(): number {
    return this.info?.destinyNum ?? 0;
  }

  /** The casting row: a skill by place, 0 for an empty one. */
  get battleSkillMap(): Dictionary<number, number> {
    const skills = this.sentSkills.of() ?? [...(this.info?.skills ?? [])];
    return Dictionary.of(Array.from({ length: CASTING_PLACES }, (_, place) => [place, skills[place] ?? 0]));
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Summoner, () => openScreen("SummonerMainPanel"));
    const { Summoner_Upgrade_And_Upsection: growth, Summoner_Destiny_Active: manual } = NoticeType;
    NoticeMgr.Ins.registerCB(growth, () => this.checkCanUpLevelOrUpSection(), this, Feature.SummonerUpGrade);
    NoticeMgr.Ins.registerCB(manual, () => this.checkDestinyActive(), this, Feature.SummonerDestiny);
    const dots = [growth, manual];
    NoticeMgr.Ins.setChildType(NoticeType.HeroMenu, dots);
  }

  /** Whether the section's cap is reached and another section follows. */
  get isAtSectionEnd(): boolean {
    const { level = 1, sectionLevel = 0 } = this.info ?? {};
    return level >= trainerSectionCap(sectionLevel, ownRows) && !!trainerSectionCosts(sectionLevel, ownRows).length;
  }

  /** Costs of the next level or section; empty at the end. */
  get nextCosts(): readonly Triple[] {
    return this.isAtSectionEnd ? trainerSectionCosts(this.info?.sectionLevel ?? 0, ownRows) : trainerLevelCosts(this.level, ownRows);
  }

  /** The level that the heroes allow. */
  get heroCap(): number {
    return trainerHeroCap([...HeroModule.Ins.heroList].map(({ level = 1 }) => level));
  }

  checkCanUpLevelOrUpSection(): boolean {
    const { nextCosts } = this;
    const isAllowed = this.isAtSectionEnd ? UnlockMgr.Ins.checkPass(Feature.SummonerUpSection).allow : this.level < this.heroCap;
    return isAllowed && !!nextCosts.length && EntityDataLoader.Ins.checkEnough(nextCosts);
  }

  /** Costs of the manual's next node; empty at the end. */
  get destinyCosts(): readonly Triple[] {
    return destinyNodes(ownRows)[this.destinyNum]?.costs ?? [];
  }

  checkDestinyActive(): boolean {
    return canAfford(this.destinyCosts);
  }

  override onPlayerData({ summonerInfo }: LoginData): void {
    if (summonerInfo) this.updateSummonerInfo(summonerInfo);
  }

  /** The caller dispatches the event. */
  updateOneInfo(info: Summoner_GameDef_S2C): void {
    this.info = info;
  }

  updateSummonerInfo(info: Summoner_GameDef_S2C): void {
    const previousLevel = this.level;
    this.updateOneInfo(info);
    if (previousLevel && this.level > previousLevel) {
      SDKMgr.Ins.nodeRecord(ReportType.RoleUpLevel);
      if (this.level === 2) SDKMgr.Ins.nodeRecord(ReportType.RoleUpLevelFirst);
      if (this.level === 3) SDKMgr.Ins.nodeRecord(ReportType.RoleUpLevelSecond);
    }
    this.dispatchEvent(SummonerModuleEventType.SummonerInfoUpdate);
  }
}

sdkPorts.trainerLevel.fill(() => SummonerModule.Ins.level);
