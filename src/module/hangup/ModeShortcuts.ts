import { HangUpCompetitionLO } from "@/config/hangup";
import { SubView } from "@/core/view/SubView";
import { GameButton } from "@/extension/game/GameButton";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { CanyonEventType, CanyonModule } from "../canyon/CanyonModule";
import { weekday } from "../entrance/PveEntranceConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { TournamentModule, TournamentModuleEventType } from "../Tournament/TournamentModule";

/** The canyon is closed on this day. */
const SUNDAY = 7;
/** Seconds for which each button is shown. */
const TURN_SECONDS = 10;

/** Keys of the red dots here. Those of the modes are on their cards. */
const DOTS = { canyon: NoticeType.getId("CanyonShortcut"), race: NoticeType.getId("TournamentShortcut") };

const stageText = (stage = 1): string => `<outline color=#000000 width=3>${i18n`第${`<color=#81ff70>${stage}</color>`}关`}</outline>`;

/** Buttons that lead back to the canyon and to the race. If both are under way, they take turns in one place. */
export class ModeShortcuts extends bind(SubView, {
  btn_canyon: GameButton, lb_canyon_tip2: GameRichText, btn_tournament: GameButton, lb_Tournament_tip2: GameRichText,
}) {
  private turn = 0;

  override addEvents(): void {
    this.listen(CanyonModule.Ins, CanyonEventType.StageInfoUpdate, this.changeEntranceBtn);
    this.listen(TournamentModule.Ins, TournamentModuleEventType.StageInfoUpdate, this.changeEntranceBtn);
    this.onPress(this.ui.btn_canyon, () => CanyonModule.Ins.openCanyonMainView());
    this.onPress(this.ui.btn_tournament, () => TournamentModule.Ins.jumpToTournamentView());
    const dotPlace = { x: 40, y: 48 };
    NoticeMgr.Ins.setChildType(DOTS.canyon, NoticeType.Canyon);
    NoticeMgr.Ins.setChildType(DOTS.race, NoticeType.Tournament);
    this.undo(NoticeMgr.Ins.addNoticeListener(DOTS.canyon, this.ui.btn_canyon.node, dotPlace));
    this.undo(NoticeMgr.Ins.addNoticeListener(DOTS.race, this.ui.btn_tournament.node, dotPlace));
    const timer = TimeMgr.Ins.callInterval(TURN_SECONDS, () => {
      this.turn++;
      this.changeEntranceBtn();
    });
    this.undo(() => TimeMgr.Ins.remove(timer));
    this.changeEntranceBtn();
  }

  private changeEntranceBtn(): void {
    const { btn_canyon, lb_canyon_tip2, btn_tournament, lb_Tournament_tip2 } = this.ui;
    const { isRunning, stageInfo } = CanyonModule.Ins;
    const usefulButtons: GameButton[] = [];
    if (isRunning && weekday() !== SUNDAY) usefulButtons.push(btn_canyon);
    if (TournamentModule.Ins.isRacing) usefulButtons.push(btn_tournament);
    const shownButton = usefulButtons[this.turn % usefulButtons.length];
    for (const button of [btn_canyon, btn_tournament]) button.node.active = button === shownButton;
    lb_canyon_tip2.string = stageText(stageInfo?.stageId);
    lb_Tournament_tip2.string = stageText(Math.min(TournamentModule.Ins.challengeInfo?.sectionId ?? 1, HangUpCompetitionLO.store.length));
  }
}
