import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import type { RouteBattleRecord_GuildWar_S2C as LaneRecord } from "@/proxy/proto/GuildWarProto";
import { GuildWarVersus } from "./components/GuildWarVersus";
import { GuildWarModule } from "./GuildWarModule";

interface Vo {
  /** Undefined until the lane is over. */
  recordInfo?: LaneRecord;
  leftGuildId?: number;
  rightGuildId?: number;
}

const WORDS: Partial<Record<Result, readonly [left: string, right: string]>> = {
  [Result.EBattleResultWin]: ["守住了这一路", "丢掉了这一路"],
  [Result.EBattleResultLose]: ["丢掉了这一路", "守住了这一路"],
};

/** Result of a lane for both guilds. */
@RefClass
export class GuildWarFightDetailResultItem extends bind(BaseComponent<Vo>, { versus: GuildWarVersus, result_lb: GameLabel }) {
  override setData(data: Vo): void {
    super.setData(data);
    const { recordInfo, leftGuildId, rightGuildId } = data;
    const [leftText = "", rightText = ""] = WORDS[recordInfo?.result as Result] ?? [];
    this.ui.versus.setData({
      left: GuildWarModule.Ins.getGuildInfo(leftGuildId ?? 0), right: GuildWarModule.Ins.getGuildInfo(rightGuildId ?? 0),
      nobody: i18n("轮空"), lines: [i18n(leftText), i18n(rightText)],
    });
    if (!recordInfo) this.ui.result_lb.string = i18n("战斗中");
    else this.ui.result_lb.string = leftText ? "" : i18n("平局");
  }
}
