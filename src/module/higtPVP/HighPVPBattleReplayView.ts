import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerManager } from "@/core/manager/TimerManager";
import { NumberFormatUtils, powerText } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type {
  TeamBattleRecord_EliminationArena_S2C as TeamBattle, TeamInfo_EliminationArena_S2C as Team,
} from "@/proxy/proto/EliminationArenaProto";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { NO_CAPTURE } from "../player/showPlayer";
import { type BattleRow, powerOf } from "./battleRows";
import { cellsOf } from "./comp/HighPVPHeroItemComp";
import { EliminationArenaModule } from "./EliminationArenaModule";

/** Seconds per team battle; they run one after another. */
const BATTLE_SECONDS = 180;
const TAG_X = 71;
const CELL_WIDTH = 56;
const TEAMS = ["", "一队", "二队", "三队"];

interface TeamPair {
  /** Undefined until it has been fought. */
  teamInfo?: TeamBattle;
  battleDt: number;
  challengerTeam?: Team;
  beChallengerTeam?: Team;
}

/** Two teams of a match. */
@RefClass
export class HighPVPBattleRePlayItemComp extends bind(ListItemRenderComponent<TeamPair>, {
  teamString: GameLabel, winTagNode: Node, loseTagNode: Node, heroesLeft: ListView, heroesRight: ListView, replayBtn: CommonButtonComponent,
  leftNameAndRank: GameLabel, rightNameAndRank: GameLabel,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.replayBtn, () => {
      if (this.data.teamInfo) EliminationArenaModule.Ins.requestBattleReplay(this.data.teamInfo);
    });
  }

  override setData(pair: TeamPair): void {
    super.setData(pair);
    const { ui } = this;
    const { teamInfo, battleDt, challengerTeam, beChallengerTeam } = pair;
    const look = (pos: number): object => ({ nodeScale: 0.3, nodePos: { x: (pos - 3) * CELL_WIDTH, y: 0 } });
    ui.heroesLeft.dataProvider = cellsOf(challengerTeam, look);
    ui.heroesRight.dataProvider = cellsOf(beChallengerTeam, look);
    ui.leftNameAndRank.string = powerText(powerOf(challengerTeam));
    ui.rightNameAndRank.string = powerText(powerOf(beChallengerTeam));
    const { teamId = 1, result } = teamInfo ?? {};
    if (teamInfo) ui.teamString.string = i18n(TEAMS[teamId] ?? "");
    const isOver = !!teamInfo && TimerManager.Ins.getServerTime() - battleDt > BATTLE_SECONDS * teamId;
    ui.replayBtn.node.active = isOver;
    ui.winTagNode.active = isOver;
    ui.loseTagNode.active = isOver;
    if (result === Number(Result.EBattleResultDraw)) return;
    const winnerSide = result === Number(Result.EBattleResultWin) ? -1 : 1;
    ui.winTagNode.x = winnerSide * TAG_X;
    ui.loseTagNode.x = -winnerSide * TAG_X;
  }
}

/** A match of several teams, battle by battle. */
@RefClass
export class HighPVPBattleRePlayView extends bind(BasePanel, {
  list: ListView, win_player_name: GameLabel, lose_player_name: GameLabel, leftSever: GameLabel, rightSever: GameLabel,
  playerHead: PlayerHeadDataComponent, playerHeadright: PlayerHeadDataComponent,
}) {
  static override readonly demo: BattleRow = { battleDt: 0, teamHeroList: [], teamBattleRecords: [] };
  override skinName = "highPVP/prefab/highPVPBattleReplayView";

  override updateView({ leftPlayer, rightPlayer, battleDt, teamHeroList, teamBattleRecords }: BattleRow): void {
    const { ui } = this;
    ui.win_player_name.string = `${leftPlayer?.name ?? ""}   ${i18n`Lv.${leftPlayer?.riskLayer ?? 0}`}`;
    ui.lose_player_name.string = `${i18n`Lv.${rightPlayer?.riskLayer ?? 0}`}   ${rightPlayer?.name ?? ""}`;
    Object.assign(ui.playerHead, NO_CAPTURE, { data: { baseInfo: leftPlayer } });
    Object.assign(ui.playerHeadright, NO_CAPTURE, { data: { baseInfo: rightPlayer } });
    const teams = [...teamHeroList].sort((a, b) => (a.teamId ?? 0) - (b.teamId ?? 0));
    const { formatNumStyle1 } = NumberFormatUtils;
    ui.leftSever.string = formatNumStyle1(powerOf(...teams.map(({ challengerTeam }) => challengerTeam)));
    ui.rightSever.string = formatNumStyle1(powerOf(...teams.map(({ beChallengerTeam }) => beChallengerTeam)));
    ui.list.dataProvider = teams.map(({ teamId, challengerTeam, beChallengerTeam }): TeamPair => ({
      teamInfo: teamBattleRecords.find((battle) => battle.teamId === teamId), battleDt, challengerTeam, beChallengerTeam,
    }));
  }
}
