import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { ServerArenaProxy } from "@/proxy/proxy/ServerArenaProxy";
import { ARENA } from "@/rules/arena";
import { BattleMgr } from "../battle/BattleMgr";
import type { BuyTimesData } from "../common/CommonBuyTimesPanel";
import { openScreen } from "../common/openScreen";
import { jumpToMode } from "../entrance/jumpToMode";
import { pveMode } from "../entrance/pveMode";
import { NoticeType } from "../notice/NoticeType";
import { ArenaEventType, PointsArena, TICKET } from "../season_arena/PointsArena";
import { SeasonArenaModule } from "../season_arena/SeasonArenaModule";

/** The arena across servers, in three zones. */
@MVCRegister
export class ServerArenaModule extends PointsArena {
  static get Ins(): ServerArenaModule {
    return ins(ServerArenaModule);
  }

  override readonly moduleId = Feature.ServerArena;
  override readonly battleType = BattleType.EBattleTypeServerArena;
  private isSkipping = false;

  get serverArenaInfo(): ServerArenaModule["info"] {
    return this.info;
  }

  requestInfo(): void {
    ServerArenaProxy.Ins.GetServerArenaInfoRequest();
  }

  override onEnterGame(): void {
    const { moduleId, battleType } = this;
    const look = { name: i18n("跨服竞技场"), bgPath: "battle/bg/jingjichang_bg_zdcj", jumpFun: () => this._jumpToServerArenaView() };
    pveMode({ moduleId, battleType, ...look, startsItself: true });
    BattleMgr.Ins.addListener(battleType, this._battleStar, this);
    this.addDot(NoticeType.ServerArena, this._checkServerArenaRed);
  }

  /** Whether only the results of battles are shown. */
  get isSkipBattle(): boolean {
    return this.isSkipping;
  }

  set isSkipBattle(isSkipping: boolean) {
    this.isSkipping = isSkipping;
    this.dispatchEvent(ArenaEventType.skipBattleUpdate);
  }

  _jumpToServerArenaView(): void {
    // Type 1 is the tab of this arena.
    jumpToMode(this.moduleId, "SeasonArenaMainView", { type: 1 });
  }

  _battleStar(_event: number, [uuid]: [string]): void {
    if (this.isSkipping) BattleMgr.Ins.showBattleResulet(uuid);
    else BattleMgr.Ins.startBattle(this.battleType);
  }

  _checkServerArenaRed(): boolean {
    return this.canChallenge;
  }

  /** Across servers, `dailyCount` is what is left, not what was fought. */
  get challengesLeft(): number {
    return this.info?.dailyCount ?? 0;
  }

  get canChallenge(): boolean {
    return this.challengesLeft > 0;
  }

  refresh(): void {
    ServerArenaProxy.Ins.RefreshRequest();
  }

  requestRecords(): void {
    ServerArenaProxy.Ins.GetBattleRecordRequest();
  }

  protected send(playerId: number): SentRequest {
    return ServerArenaProxy.Ins.ChallengeRequest({ playerId });
  }

  /** Tickets are used first. */
  buyMore(): void {
    if (SeasonArenaModule.Ins.tickets) {
      ServerArenaProxy.Ins.UseCountItemRequest({ num: 1 });
      return;
    }
    const data: BuyTimesData = {
      itemCfg: { type: Entity.EEntityTypeItem, code: TICKET, num: 1 },
      moduleId: this.moduleId,
      get hasBuyNum() {
        return ServerArenaModule.Ins.info?.buyCount ?? 0;
      },
      maxBuyNum: ARENA.toBuy,
      buyCB: (num) => ServerArenaProxy.Ins.BuyChallengeCountRequest({ num }),
    };
    openScreen("CommonBuyTimesPanel", data);
  }
}
