import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result, type EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { SBattleRecord_SeasonArena_S2C as BattleRecord } from "@/proxy/proto/SeasonArenaProto";
import { DuelRow } from "../rank/DuelRow";
import { ArenaEventType, type PointsArena } from "./PointsArena";
import { SeasonArenaModule } from "./SeasonArenaModule";

/** A side's points after the battle, and the change. `pKey` has the points before it, `rKey` those after it. */
function pointsText(key = ""): string {
  const { pKey, rKey } = (Json.parse(key) as { pKey: number; rKey: number } | null) ?? { pKey: 0, rKey: 0 };
  const change = rKey - pKey;
  const changeColor = change >= 0 ? "#9df27a" : "#ff9d96";
  const signedChange = change >= 0 ? `+${change}` : change;
  const points = i18n`<color=#FFD800><outline color=#000000 width=2>积分：${rKey}</outline></color>`;
  return `${points}<color=${changeColor}><outline color=#000000 width=2>(${signedChange})</outline></color>`;
}

interface RecordRow {
  record: BattleRecord;
  /** Type of battle that sets the background of a replay. */
  battleType: BattleType;
  showsResult: boolean;
}

/** A battle of the arenas, the attacker on the left. */
@RefClass
export class SeasonArenaBattleRecordItem extends DuelRow {
  override setData(row: RecordRow): void {
    super.setData(row);
    const { battleUuid = "", battleDt = 0, result = 0, attackBaseInfo, attackKeyStr, defenceBaseInfo, defenceKeyStr } = row.record;
    const left = { info: attackBaseInfo, text: pointsText(attackKeyStr) };
    const right = { info: defenceBaseInfo, text: pointsText(defenceKeyStr) };
    // A draw costs the attacker points, too.
    const outcome = (result as Result) === Result.EBattleResultWin ? Result.EBattleResultWin : Result.EBattleResultLose;
    this.draw({ battleType: row.battleType, battleUuid, battleDt, result: row.showsResult ? outcome : undefined, left, right });
  }
}

/** The player's battles in an arena, the newest first. */
@RefClass
export class SeasonArenaBattleRecordView extends bind(BasePanel, { recordList: ScrollerListComponent }) {
  override skinName = "season_arena/prefabs/seasonArenaBattleRecordView";

  protected get arena(): PointsArena {
    return SeasonArenaModule.Ins;
  }

  protected get replayType(): BattleType {
    return this.arena.battleType;
  }

  /** Whether rows tell who has won, besides the points. */
  protected get showsResults(): boolean {
    return true;
  }

  override addEvents(): void {
    this.listen(this.arena, ArenaEventType.recordUpdate, this.draw);
  }

  override updateView(): void {
    this.draw();
    this.arena.requestRecords();
  }

  private draw(): void {
    const records = [...this.arena.records].sort((a, b) => b.battleDt! - a.battleDt!);
    const { replayType: battleType, showsResults: showsResult } = this;
    this.ui.recordList.replaceAll(records.map((record): RecordRow => ({ record, battleType, showsResult })));
  }
}
