import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { SBattleRecord_SeasonArena_S2C as BattleRecord } from "@/proxy/proto/SeasonArenaProto";
import { PlayerModule } from "../player/PlayerModule";
import { DuelRow } from "../rank/DuelRow";
import { QualifyingModule, QualifyingModuleEventType } from "./QualifyingModule";
import { QualifyingUtils } from "./QualifyingUtils";

const levelName = (key = ""): string => QualifyingUtils.getLevelName((Json.parse(key) as { oldLevel?: number } | null)?.oldLevel ?? 0);

/** A ranked battle, with the player on the left. */
@RefClass
export class QualifyingRcordViewItem extends DuelRow {
  override setData(row: { record: BattleRecord }): void {
    super.setData(row);
    const { battleUuid = "", battleDt = 0, result = 0, attackBaseInfo, attackKeyStr, defenceBaseInfo, defenceKeyStr } = row.record;
    const attacker = { info: attackBaseInfo, text: levelName(attackKeyStr) };
    const defender = { info: defenceBaseInfo, text: levelName(defenceKeyStr) };
    const hasAttacked = attackBaseInfo?.playerId === PlayerModule.Ins.playerId;
    const [left, right] = hasAttacked ? [attacker, defender] : [defender, attacker];
    this.draw({ battleType: BattleType.EBattleTypeQualifying, battleUuid, battleDt, result, left, right });
  }
}

/** The player's ranked battles, the newest first. */
@RefClass
export class QualifyingRcordView extends bind(BasePanel, { recordList: ScrollerListComponent }) {
  override skinName = "qualifying/prefabs/qualifyingRcordView";

  override addEvents(): void {
    this.listen(QualifyingModule.Ins, QualifyingModuleEventType.InfoUpdate, this.updateView);
  }

  override updateView(): void {
    const records = [...(QualifyingModule.Ins.info?.battleRecordL ?? [])];
    this.ui.recordList.replaceAll(records.sort((a, b) => b.battleDt! - a.battleDt!).map((record) => ({ record })));
  }
}
