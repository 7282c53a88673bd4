import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type {
  AOIMemberInfo_GuildFortress_S2C as Member, PersonalFightRecord_GuildFortress_S2C as FightRecord,
} from "@/proxy/proto/GuildFortressProto";
import { GuildFortressProxy } from "@/proxy/proxy/GuildFortressProxy";
import { openScreen } from "../../common/openScreen";
import { PlayerModule } from "../../player/PlayerModule";
import { DuelRow } from "../../rank/DuelRow";
import { GuildFortressBattleMgr } from "../battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "../GuildFortressModule";

interface Row {
  mainInfo: FightRecord;
  /** Whether the fight is from an earlier round, whose fighters the current war doesn't know. */
  isPast: boolean;
}

/** Row of a fight, with the attacker on the left. Fights with a building's guard have no replay. */
@RefClass
export class GuildFortressWarDetailItemComp extends bind(DuelRow, {
  buildImg: Node, progress_bar_l: commonProgressBar, progress_bar_r: commonProgressBar,
}) {
  override setData(row: Row): void {
    super.setData(row);
    const { attacker = {}, defender, fightResult, fightUuid = "", dt: battleDt = 0 } = row.mainInfo;
    const sideOf = (info: Member) => ({
      info: { ...info, name: i18n`【S${info.serverId ?? 0}】${info.name ?? ""}` },
      text: powerText(info.fightCap),
      ...(!row.isPast && { show: () => openScreen("GuildFortressPlayerInfoView", { playerId: info.playerId }) }),
    });
    const build = GuildFortressBattleMgr.Ins.getBuildInfo(attacker.gridId ?? 0);
    // A draw counts as the attacker's defeat.
    const result = fightResult === Result.EBattleResultWin ? Result.EBattleResultWin : Result.EBattleResultLose;
    const right = defender ? sideOf(defender) : { info: { name: build?.name }, text: "" };
    this.draw({ battleType: BattleType.EBattleTypeGuldFortress, battleUuid: fightUuid, battleDt, result, left: sideOf(attacker), right });
    const { watchBtn, leftHead, rightHead, buildImg, battleDate, progress_bar_l, progress_bar_r } = this.ui;
    // Fighters of an earlier round are no rivals any more, and can be caught as pets.
    if (row.isPast) for (const head of [leftHead, rightHead]) head.blockArrest = false;
    watchBtn.node.active = rightHead.node.active = progress_bar_r.node.active = !!defender;
    buildImg.active = !defender;
    const { fightMaxPower } = GuildFortressModule.Ins;
    progress_bar_l.init(attacker.power ?? 0, fightMaxPower);
    progress_bar_r.init(defender?.power ?? 0, fightMaxPower);
    battleDate.string = TimerManager.Ins.format(battleDt, i18n("yyyy年MM月dd日hh:mm:ss"));
  }
}

/** A member's fights in a round. Round 0 is the current one. */
@RefClass
export class GuildFortressWarDetailView extends bind(BasePanel, { recordList: ScrollerListComponent }) {
  static override readonly demo = () => ({ playerId: PlayerModule.Ins.playerId });
  override skinName = "guildFortress/prefabs/guildFortressWarDetailView";

  private requestKey = "";

  override updateView({ playerId, gameId = 0 }: { playerId?: number; gameId?: number } = {}): void {
    const key = `${playerId}_${gameId}`;
    this.requestKey = key;
    this.ui.recordList.replaceAll([]);
    if (!playerId) return;
    GuildFortressProxy.Ins.GetPersonalFightRecordRequest({ playerId, gameId }, [
      ({ records }) => {
        if (key !== this.requestKey) return;
        const latest = [...(records ?? [])].sort((a, b) => (b.dt ?? 0) - (a.dt ?? 0));
        this.ui.recordList.replaceAll(latest.map((mainInfo): Row => ({ mainInfo, isPast: !!gameId })));
      },
    ]);
  }
}
