import { UIMgr } from "@/core/manager/UIMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { WEEK } from "@/rules/serverZone";
import { CompetitionPopView, type Invitation } from "../entrance/CompetitionPopView";
import { jumpToMode } from "../entrance/jumpToMode";
import { EliminationArenaEventType as Event } from "./comp/EliminationArenaEventType";
import { EliminationArenaModule } from "./EliminationArenaModule";

/** Announces the current season. */
@RefClass
export class HighPVPPopView extends CompetitionPopView {
  protected readonly key = EliminationArenaModule.popKey;
  protected readonly ranks = RankType.RankingTypeEliminationArenaEliminate;

  override addEvents(): void {
    super.addEvents();
    // The season may be asked for again just as this opens.
    this.listen(EliminationArenaModule.Ins, Event.DataUpdate, this.updateView);
  }

  protected invite(): Invitation {
    const arena = EliminationArenaModule.Ins;
    const from = arena.getPVPOpenTime() ?? 0;
    return {
      title: i18n("武神大会"), picture: "entrance/new_ui/wfrk_img_wushendahui",
      season: i18n`S${arena.getPVPSeasonNum()}赛季`, stage: i18n("武神大会进行中"), from, to: from + WEEK,
    };
  }

  protected enter(): void {
    if (!UIMgr.Ins.isOpen("HighPVPMainView")) jumpToMode(Feature.EliminationArena, "HighPVPEntranceView");
  }
}
