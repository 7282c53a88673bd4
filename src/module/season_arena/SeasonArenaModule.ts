import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { SeasonArenaProxy } from "@/proxy/proxy/SeasonArenaProxy";
import { ARENA } from "@/rules/arena";
import { BagModule } from "../bag/BagModule";
import type { IEntityDataLoader } from "../common/entites/entities";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import type { BuyTimesData } from "../common/CommonBuyTimesPanel";
import { openScreen } from "../common/openScreen";
import { jumpToMode } from "../entrance/jumpToMode";
import { pveMode } from "../entrance/pveMode";
import { NoticeType } from "../notice/NoticeType";
import { ArenaEventType, PointsArena } from "./PointsArena";

/** The arena of the player's own server. A challenge takes a ticket. */
@MVCRegister
export class SeasonArenaModule extends PointsArena {
  static get Ins(): SeasonArenaModule {
    return ins(SeasonArenaModule);
  }

  override readonly moduleId = Feature.SeasonArena;
  override readonly battleType = BattleType.EBattleTypeSeasonArena;
  /** Item that a challenge costs, and how many of them. */
  costLoader: IEntityDataLoader | undefined;
  private costNum = 1;

  requestInfo(): void {
    SeasonArenaProxy.Ins.GetSeasonArenaInfoRequest();
  }

  override onEnterGame(): void {
    const { moduleId, battleType } = this;
    const jumpFun = (): void => this.jumpToSeasonArenaView();
    pveMode({ moduleId, battleType, name: i18n("狗头竞技场"), bgPath: "battle/bg/jingjichang_bg_zdcj", jumpFun });
    this.addDot(NoticeType.seasonArena, this.checkSeasonArenaRed);
    const costs = ConfigMgr.getConstJson<Triple[]>("SeasonArenaChallengeCosts") ?? [];
    const [type, code, num] = costs[0] ?? [0, 0, 1];
    this.costNum = num;
    this.costLoader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code) ?? undefined;
    if (this.costLoader) BagModule.Ins.addItemListen(code, () => this.dispatchEvent(ArenaEventType.serverInfoUpdate), this);
    else this.log("找不到竞技场挑战消耗配置！！！");
  }

  jumpToSeasonArenaView(): void {
    jumpToMode(this.moduleId, "SeasonArenaMainView");
  }

  /** Whether the player hasn't fought today. */
  checkSeasonArenaRed(): boolean {
    return !!this.info && (this.info.dailyCount ?? 0) < 1;
  }

  override get ticketCode(): number {
    return this.costLoader?.code ?? super.ticketCode;
  }

  /** Tickets that the player holds. */
  get tickets(): number {
    return this.costLoader?.heldNum ?? 0;
  }

  /** Without a known item, the server decides. */
  get canChallenge(): boolean {
    return !this.costLoader || this.tickets >= this.costNum;
  }

  refresh(): void {
    SeasonArenaProxy.Ins.RefreshRequest();
  }

  requestRecords(): void {
    SeasonArenaProxy.Ins.GetBattleRecordRequest();
  }

  protected send(playerId: number): SentRequest {
    return SeasonArenaProxy.Ins.ChallengeRequest({ playerId });
  }

  buyMore(): void {
    const { type = 0, code = 0 } = this.costLoader ?? {};
    const data: BuyTimesData = {
      itemCfg: { type, code, num: 1 },
      moduleId: this.moduleId,
      get hasBuyNum() {
        return SeasonArenaModule.Ins.info?.buyCount ?? 0;
      },
      maxBuyNum: ARENA.toBuy,
      buyCB: (num) => SeasonArenaProxy.Ins.BuyChallengeCountRequest({ num }),
    };
    openScreen("CommonBuyTimesPanel", data);
  }
}
