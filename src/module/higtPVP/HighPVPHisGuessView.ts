import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { HistoryBetInfo_EliminationArena_S2C as PastBet } from "@/proxy/proto/EliminationArenaProto";
import { checkResult2 } from "@/rules/eliminationArena";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { powerOf } from "./battleRows";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { EliminationArenaModule } from "./EliminationArenaModule";

/** Titles of the matches, by stage. */
const STAGES = ["", "", "32强", "16强", "8强", "4强", "半决赛", "总决赛"];

/** A bet that has been won or lost. */
@RefClass
export class HighPVPHisGuessItemComp extends bind(ListItemRenderComponent<PastBet>, {
  winNode: Node, loseNode: Node, replayBtn: CommonButtonComponent, stageLb: GameLabel, nameL: GameLabel, nameR: GameLabel, numLb: GameLabel,
  leftNode: PlayerHeadDataComponent, rightNode: PlayerHeadDataComponent, leftfightCap: GameLabel, rightfightCap: GameLabel,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.replayBtn, () => {
      const [first] = this.data.betInfo?.battleInfo?.teamBattleRecords ?? [];
      if (first) EliminationArenaModule.Ins.requestBattleReplay(first);
    });
  }

  override setData(bet: PastBet): void {
    super.setData(bet);
    const { ui } = this;
    const { challenger, beChallenger, teamBattleRecords, heroList } = bet.betInfo?.battleInfo ?? {};
    for (const [head, baseInfo] of [[ui.leftNode, challenger], [ui.rightNode, beChallenger]] as const) {
      head.blockArrest = true;
      head.data = { baseInfo };
    }
    ui.nameL.string = challenger?.name ?? "";
    ui.nameR.string = beChallenger?.name ?? "";
    ui.stageLb.string = i18n(STAGES[bet.stage ?? 0] ?? "");
    const winnerSide = checkResult2(teamBattleRecords) === Result.EBattleResultWin ? -1 : 1;
    ui.winNode.x = winnerSide * Math.abs(ui.winNode.x);
    ui.loseNode.x = -winnerSide * Math.abs(ui.loseNode.x);
    const staked = bet.betPlayerId?.getValueByIndex(0) ?? 0;
    const gain = bet.betResult || -staked;
    ui.numLb.string = gain > 0 ? `+${gain}` : String(gain);
    const teams = [...(heroList ?? [])];
    ui.leftfightCap.string = powerText(powerOf(...teams.map(({ challengerTeam }) => challengerTeam)));
    ui.rightfightCap.string = powerText(powerOf(...teams.map(({ beChallengerTeam }) => beChallengerTeam)));
  }
}

/** The bets that have been decided. */
@RefClass
export class HighPVPHisGuessView extends bind(BasePanel, { list: ScrollerListComponent }) {
  override skinName = "highPVP/prefab/highPVPHisGuessView";

  override addEvents(): void {
    this.listen(EliminationArenaModule.Ins, Event.GetGuessInfo, (_event, [{ playerInfo }]) =>
      this.ui.list.replaceAll([...(playerInfo?.historyInfos ?? [])]),
    );
  }

  override updateView(): void {
    this.ui.list.replaceAll([]);
    EliminationArenaModule.Ins.getPVPGuessInfo();
  }
}
