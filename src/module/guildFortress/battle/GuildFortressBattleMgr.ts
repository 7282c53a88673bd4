import { ins } from "@/extension/basecore/state";
import { TimeMgr } from "@/extension/time/TimeMgr";
import {
  type AOIMemberInfo_GuildFortress_S2C as Member, EPlayerState_GuildFortress_Enum as ServerState,
  type GetWarFieldsInfoR_GuildFortress_S2C as WarField,
} from "@/proxy/proto/GuildFortressProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { GuildFortressBattlePlayerState as State } from "@/rules/guildFortress/fighters";
import type { GuildFortressFightType } from "@/rules/guildFortress/phases";
import { GuildFortressModule } from "../GuildFortressModule";
import { FortressOrders } from "./FortressOrders";
import { GuildFortressBattleEvent as Event, type GuildFortressBattlePlayerInfoVo as Player } from "./GuildFortressBattleEnum";

const SECONDS = { untilAnswerIsLost: 3, untilRecordIsOverdue: 2, betweenRequests: 5, untilRequestsAreForgotten: 60 };
/** Maximum number of requests for a fighter until they are forgotten. */
const MAX_REQUESTS = 3;

/** The current war, as the client knows it. */
export class GuildFortressBattleMgr extends FortressOrders {
  static get Ins(): GuildFortressBattleMgr {
    return ins(GuildFortressBattleMgr);
  }

  private timer = 0;
  private announcedCooldown = 0;
  /** Repeated requests by the fighter's id. */
  private readonly repeatedRequests = new Map<number, { since: number; last: number; times: number }>();

  protected get war(): GuildFortressModule {
    return GuildFortressModule.Ins;
  }

  protected get proxy(): GuildFortressProxy {
    return GuildFortressProxy.Ins;
  }

  override init(playerId: number, mapPath: string, field: WarField | undefined, fightType: GuildFortressFightType): void {
    const isBack = !!this.myPlayerInfo;
    super.init(playerId, mapPath, field, fightType);
    this.timer = TimeMgr.Ins.callInterval(1, () => this.tick());
    // Automatic fighting may wait for an answer that was lost with the old connection.
    if (isBack) this.continueAutoFight();
  }

  override clear(): void {
    super.clear();
    this.onFightEnd();
  }

  onFightEnd(): void {
    TimeMgr.Ins.remove(this.timer);
  }

  protected override onPlayerChange(player: Player, before: Player, member?: Member): void {
    const needsNewLineUp = player.playerId === this.playerId && player.curState === State.Init && before.curState !== State.Init;
    if (needsNewLineUp) this.forgetFormation();
    super.onPlayerChange(player, before, member);
  }

  private tick(): void {
    const { now } = this;
    this.dropOldTips();
    const { speedUpCdEndDt = 0 } = this.myMoveInfo ?? {};
    if (speedUpCdEndDt && speedUpCdEndDt !== this.announcedCooldown && now >= speedUpCdEndDt) {
      this.announcedCooldown = speedUpCdEndDt;
      this.dispatchEvent(Event.SpeedUpCdEnd);
    }
    this.checkRevival();
    this.requestOverdue(now);
    if (!this.callFight || now < this.calledAt + SECONDS.untilAnswerIsLost) return;
    this.callFight = false;
    this.log("战斗接口未返回，自动重置调用状态");
    this.continueAutoFight();
  }

  /** Brings the player back after a death, as the server doesn't send that. */
  private checkRevival(): void {
    const { myPlayerInfo: me } = this;
    if (me?.curState !== State.Dead) return;
    const death = this.getDeadInfo(me.playerId);
    if (!death || this.stateOf({ state: ServerState.Dead, stateEndDt: death.endDt }, me) !== State.Init) return;
    const before = { ...me };
    me.curState = State.Init;
    this.onPlayerChange(me, before);
  }

  /** Requests fighters again whose march, fight or death should be over. */
  private requestOverdue(now: number): void {
    const records = [...this.deaths.getValues(false), ...this.moves.getValues(false), ...this.fights.getValues(false)];
    const overdueIds = records.filter(({ endDt }) => now - endDt > SECONDS.untilRecordIsOverdue).map(({ playerId }) => playerId);
    const staysDead = (id: number): boolean => {
      const player = this.getPlayerInfo(id);
      return player?.curState === State.Dead && player.life <= 0;
    };
    const playerIds = overdueIds.filter((id) => !staysDead(id) && this.countRequest(id, now));
    if (playerIds.length) {
      this.logWarning("因数据错误导致重新拉取数据的玩家数量", playerIds.length);
      // The next connection brings all fighters.
      this.proxy.GetWarfieldMembersRequest({ playerIds }).isRepeatable = false;
    }
    for (const [id, { since }] of this.repeatedRequests) {
      if (now - since > SECONDS.untilRequestsAreForgotten) this.repeatedRequests.delete(id);
    }
  }

  /** Counts a request for a fighter. Returns false if it's too early for it, or if there were too many. */
  private countRequest(id: number, now: number): boolean {
    const requests = this.repeatedRequests.get(id);
    if (!requests) {
      this.repeatedRequests.set(id, { since: now, last: now, times: 1 });
      return true;
    }
    if (now - requests.last <= SECONDS.betweenRequests) return false;
    requests.times++;
    if (requests.times > MAX_REQUESTS) return false;
    requests.last = now;
    return true;
  }
}
