import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { isGameRunning } from "@/core/view/running";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { type EMiniGameType_Common_Enum as Game, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  GetRankListR_MiniGame_S2C as Ranks, MiniGameLevelInfo_MiniGame_S2C as Level, MiniGameRecord_MiniGame_S2C as GameRecord,
  PassMiniGameR_MiniGame_S2C as Passed,
} from "@/proxy/proto/MiniGameProto";
import { MiniGameProxy } from "@/proxy/proxy/MiniGameProxy";
import { levelsOf } from "@/rules/hallLevels";
import { ownRows } from "@/rules/rows";
import { EntityDataParser, rewardPorts } from "../common/entites/EntityDataParser";
import type { IEntityDataLoader } from "../common/entites/entities";
import { openScreen } from "../common/openScreen";
import { GameResults, registerResult } from "../min_game/gameResults";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { GameHallModuleEventType as Event } from "./GameHallModuleEventType";
import { hallGame, hallGames, openGames } from "./hallGames";
import { MiniGameMatch3GameData } from "./miniGame/miniGameMatch3/MiniGameMatch3GameData";

export { Event as GameHallModuleEventType };

/** How a level has ended. */
export interface LevelResult {
  level: number;
  gameType: number;
  isWin: boolean;
  rewards?: readonly IEntityDataLoader[];
}

const KIND = "hall";
/** Cache keys of today's data: games whose levels the player has viewed, and how often they shared for a hint. */
const TODAY_KEYS = { viewedGames: "GameHallNotice", shareTimes: "GameHallShared" };

registerResult(KIND, (gameType, level: number, seconds: number) => MiniGameProxy.Ins.PassMiniGameRequest({ gameType, level, seconds }));

/** The hall of puzzles, which run on the client only. */
@MVCRegister
export class GameHallModule extends BaseModule {
  static get Ins(): GameHallModule {
    return ins(GameHallModule);
  }

  declare readonly events: Carries<Event, { [Event.OnPipeTweenDone]: [way: { item: unknown; pointIndex: number }] }>;

  override readonly moduleId = Feature.MiniGameMgr;
  private records: readonly GameRecord[] = [];
  /** The level solved last; the server's reply may leave it out. */
  private lastSolved = { type: 0, level: 0 };
  ranks: Ranks | undefined;
  readonly miniGameMatch3GameData = new MiniGameMatch3GameData();

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.MiniGameMgr, () => openScreen("GameHallMainView"));
    for (const { type } of hallGames) this._registerMiniGameNotice(type);
  }

  override askData(): void {
    MiniGameProxy.Ins.GetMiniGameRecordRequest();
  }

  // Levels

  updateAllMiniGameInfo(records: Iterable<GameRecord> = []): void {
    this.records = [...records];
    this.dispatchEvent(Event.RecordsUpdate);
  }

  getMaxPassLevelByType(type: number): number {
    return this.records.find(({ gameType }) => gameType === type)?.level ?? 0;
  }

  getMiniGameMaxConfigLevelByType(type: number): number {
    return Math.max(0, ...levelsOf(type, ownRows));
  }

  levelOf(type: number, level: number): Level | undefined {
    const { levels = [] } = this.records.find(({ gameType }) => gameType === type) ?? {};
    return [...levels].find((info) => info.level === level);
  }

  /** Opens a game at a level. A result that is still on its way is sent again. */
  play(type: number, level: number): void {
    if (GameResults.Ins.isWaiting(KIND, type)) GameResults.Ins.askData();
    openScreen(hallGame(type).view, level);
  }

  passMiniGame(type: number, level: number, seconds: number): void {
    this.lastSolved = { type, level };
    GameResults.Ins.report(KIND, type, level, Math.round(seconds));
  }

  gamePassCallBacl({ clientReward, gameType = this.lastSolved.type, level = this.lastSolved.level }: Passed): void {
    const reward = EntityDataParser.Ins.takeReward(clientReward);
    const { rewardList } = reward;
    const result: LevelResult = { level, gameType, isWin: true, rewards: [...rewardList.entites] };
    reward.handleClientReward();
    const showResult = (): void => openScreen("MiniGameResultView", result);
    if (isGameRunning()) {
      // The reply came late, and the player is already in another level: only the rewards are shown, afterwards.
      if (rewardList.length) rewardPorts.show({ entityList: rewardList });
    } else if (gameType && UIMgr.Ins.isOpen(hallGame(gameType).view)) {
      UIMgr.Ins.whenClosed(hallGame(gameType).view, showResult);
    } else {
      showResult();
    }
    this.refreshLevelInfo();
  }

  refreshLevelInfo(): void {
    this.askData();
  }

  // Ranks

  updateRankInfo(ranks: Ranks): void {
    this.ranks = ranks;
    this.dispatchEvent(Event.RankUpdate);
  }

  // Hints

  getMaxShareTime(): number {
    return 1;
  }

  getTodayShareTime(type: number): number {
    return this.todayShareTimes[type] ?? 0;
  }

  addTodayShareTime(type: number): void {
    UserCacheMgr.Ins.saveTodayData(TODAY_KEYS.shareTimes, { ...this.todayShareTimes, [type]: this.getTodayShareTime(type) + 1 });
  }

  /** By the game's type. */
  private get todayShareTimes(): Readonly<Record<number, number>> {
    return UserCacheMgr.Ins.getTodayData<Record<number, number>>(TODAY_KEYS.shareTimes) ?? {};
  }

  // Red dots

  _registerMiniGameNotice(type: number): void {
    const key = NoticeType.makeMiniGameType(type);
    NoticeMgr.Ins.setChildType(NoticeType.GameHallEntrance, key);
    const isOpen = (): boolean => openGames().some((game) => game.type === (type as Game));
    NoticeMgr.Ins.registerCB(key, () => isOpen() && this.baseRedPointFun(type), this, Feature.MiniGameMgr);
  }

  /** Whether the game has unsolved levels, and the player hasn't viewed its levels today. */
  baseRedPointFun(type: number): boolean {
    const hasUnsolvedLevels = this.getMaxPassLevelByType(type) < this.getMiniGameMaxConfigLevelByType(type);
    return hasUnsolvedLevels && !this.gamesViewedToday.includes(type);
  }

  markLevelsViewed(type: number): void {
    const viewedGames = this.gamesViewedToday;
    if (!viewedGames.includes(type)) UserCacheMgr.Ins.saveTodayData(TODAY_KEYS.viewedGames, [...viewedGames, type]);
    NoticeMgr.Ins.updateNotice(NoticeType.makeMiniGameType(type));
  }

  private get gamesViewedToday(): readonly number[] {
    return UserCacheMgr.Ins.getTodayData<number[]>(TODAY_KEYS.viewedGames) ?? [];
  }
}
