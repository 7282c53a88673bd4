import { BaseModule } from "@/core/manager/BaseModule";
import { LastSent } from "@/core/manager/LastSent";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { DAY } from "@/rules/serverZone";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import type { AbyssMazeHeroInfo_AbyssMazeHero_S2C as HeroInfo } from "@/proxy/proto/AbyssMazeHeroProto";
import {
  type AbyssMazeGrid_AbyssMaze_S2C as Grid, type AbyssMazeInfo_AbyssMaze_S2C as MazeInfo,
} from "@/proxy/proto/AbyssMazeProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { AbyssMazeHeroProxy } from "@/proxy/proxy/AbyssMazeHeroProxy";
import { AbyssMazeProxy } from "@/proxy/proxy/AbyssMazeProxy";
import type { ScreenName } from "../common/openScreen";
import { jumpToMode } from "../entrance/jumpToMode";
import { isOpenToday, periodsOf, secondsToMidnight, weekday } from "../entrance/PveEntranceConfig";
import { pveMode } from "../entrance/pveMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum MineClearanceModuleEventType {
  /** The map or the player's finds have changed. */
  updateInfo,
  /** The heroes of the run have changed. */
  updateHeroList,
  /** The hero copies to choose from have changed. */
  updateFormationList,
  /** A hero has left the team. */
  fakePutDown,
  /** The team or its order has changed. */
  fakeExtend,
  /** The hero copies have loaded, so the screen takes touches again. */
  closeBolckInputEvent,
}

const byId = (heroes: Iterable<HeroInfo> = []): Map<string, HeroInfo> => new Map([...heroes].map((info) => [info.hero?.uuid ?? "", info]));

/** The maze of the abyss. */
@MVCRegister
export class MineClearanceModule extends BaseModule {
  static get Ins(): MineClearanceModule {
    return ins(MineClearanceModule);
  }

  declare readonly events: Carries<MineClearanceModuleEventType>;

  override readonly moduleId = Feature.AbyssMaze;
  override readonly isDaily = true;
  private info: MazeInfo | undefined;
  private battleHeroes = byId();
  private formationHeroes = byId();
  /** Hero positions including changes not yet confirmed, first while choosing the team, then during the run. */
  readonly sentTeam = new LastSent<Record<string, number>>(() => this.dispatchEvent(MineClearanceModuleEventType.fakeExtend));

  override askData(): void {
    AbyssMazeProxy.Ins.GetAbyssMazeInfoRequest();
  }

  override onEnterGame(): void {
    pveMode({
      moduleId: Feature.AbyssMaze,
      battleType: BattleType.EBattleTypeAbyssMaze,
      name: i18n("深渊迷宫"),
      bgPath: "MineClearance/new_ui/yewaiboss_bg_zdcj3",
      jumpFun: () => this.enter((view) => jumpToMode(Feature.AbyssMaze, view)),
    });
    NoticeMgr.Ins.registerCB(NoticeType.AbyssMaze, this.abyssMazeRed, this);
  }

  /** Opens the entrance of the maze, or the run if there is one in this period. */
  enter(open: (view: ScreenName) => void): void {
    if (!isOpenToday(Feature.AbyssMaze)) PopMgr.Ins.show(i18n("暂未开启"));
    else if (!this.info) PopMgr.Ins.show(i18n("数据加载中..."));
    else open(this.info.status ? "MineClearanceView" : "MinePreView");
  }

  /** Seconds to the end of the period; 0 between periods. */
  getLeftTime(): number {
    const today = weekday();
    // Of two periods with this day, the maze closes after the last.
    const [_from, _to, days] = periodsOf(Feature.AbyssMaze).findLast(([_start, _end, weekdays]) => weekdays.includes(today)) ?? [];
    return days ? secondsToMidnight() + DAY * (days.at(-1)! - today) : 0;
  }

  /** Undefined until the server has sent it. */
  getModuleData(): MazeInfo | undefined {
    return this.info;
  }

  /** The open cells of the layer, by number. */
  getMapInfo(): ReadonlyMap<number, Grid> {
    return new Map([...(this.info?.gridList ?? [])].map((grid) => [grid.pos ?? 0, grid]));
  }

  /** How many of each prop the player has, by event. */
  getMapProp(): Dictionary<number, number> {
    return this.info?.propList ?? new Dictionary();
  }

  /** The heroes of the run, by uuid. */
  getBattleHeroList(): ReadonlyMap<string, HeroInfo> {
    return this.battleHeroes;
  }

  /** Positions of the heroes of the run, by uuid. */
  get heroPositions(): Record<string, number> {
    return this.sentTeam.of() ?? Object.fromEntries(Array.from(this.battleHeroes, ([uuid, { hero }]) => [uuid, hero?.pos ?? 0]));
  }

  /** The heroes to choose from for a run. */
  getFormationHeroList(): Iterable<HeroInfo> {
    return this.formationHeroes.values();
  }

  getFormationHeroByUUid(uuid: string): HeroInfo | undefined {
    return this.formationHeroes.get(uuid);
  }

  clearFormationList(): void {
    this.formationHeroes.clear();
  }

  /** Begins the choice of heroes anew. The reply brings the copies to choose from. */
  clearProxy(): void {
    AbyssMazeHeroProxy.Ins.ClearHeroListRequest();
  }

  updateInfo(info: MazeInfo | undefined): void {
    this.info = info;
    this.dispatchEvent(MineClearanceModuleEventType.updateInfo);
    NoticeMgr.Ins.updateNotice(NoticeType.AbyssMaze);
  }

  updateHeroList(heroes: Iterable<HeroInfo> | undefined): void {
    this.battleHeroes = byId(heroes);
    this.dispatchEvent(MineClearanceModuleEventType.updateHeroList);
  }

  updateFormationList(heroes: Iterable<HeroInfo> | undefined): void {
    this.formationHeroes = byId(heroes);
    this.dispatchEvent(MineClearanceModuleEventType.updateFormationList);
  }

  /** Applies a change to the team that the player is choosing. */
  updateFormation(formation: Dictionary<number, string> | undefined, event: MineClearanceModuleEventType): void {
    const positions = new Map([...(formation ?? [])].map(([pos, uuid]) => [uuid, pos]));
    for (const [uuid, { hero }] of this.formationHeroes) if (hero) hero.pos = positions.get(uuid) ?? 0;
    this.dispatchEvent(event);
  }

  /** Applies the state of the maze, and loads the heroes if a run is under way. */
  onEntered(info: MazeInfo | undefined): void {
    this.updateInfo(info);
    if (info?.status) AbyssMazeHeroProxy.Ins.GetAbyssMazeHeroInfoRequest();
  }

  /** Whether the maze is open and the player hasn't entered it in this period. */
  private abyssMazeRed(): boolean {
    return isOpenToday(Feature.AbyssMaze) && !!this.info && !this.info.status;
  }
}
