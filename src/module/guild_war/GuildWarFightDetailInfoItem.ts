import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { BattleRecord_GuildWar_S2C as Duel } from "@/proxy/proto/GuildWarProto";
import { reversedResult, seenFrom } from "@/rules/guildWar";
import { BattleReplays } from "../battle/BattleReplays";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { GuildWarModule } from "./GuildWarModule";

const PICTURES: Partial<Record<Result, string>> = { [Result.EBattleResultWin]: "win", [Result.EBattleResultLose]: "lose" };
const FULL = 100;

interface Row {
  info: Duel;
  /** Ids of the players who fight for the guild on the left. */
  left: readonly number[];
}

/** Row of a duel: both fighters, the winner, their remaining strength, and a button for the replay. */
@RefClass
export class GuildWarFightDetailInfoItem extends bind(ListItemRenderComponent, {
  time_lb: GameLabel,
  detail_btn: GameButton,
  head_l: PlayerHeadDataComponent,
  name_l: GameLabel,
  line_l: GameLabel,
  result_l: GameSprite,
  power_l: commonProgressBar,
  head_r: PlayerHeadDataComponent,
  name_r: GameLabel,
  line_r: GameLabel,
  result_r: GameSprite,
  power_r: commonProgressBar,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.detail_btn, () => BattleReplays.Ins.play((this.data as Row).info.uuid!, BattleType.EBattleTypePvP));
  }

  override setData(row: Row): void {
    super.setData(row);
    const { ui } = this;
    const { challenger, challengerPower = 0, beChallengerPower = 0, challengerCostPower, battleDt = 0 } = row.info;
    const { fighters, result } = seenFrom(row.left, row.info);
    fighters.forEach((id, i) => {
      const power = id === challenger ? challengerPower : beChallengerPower;
      const [head, name, line, badge, bar] = i
        ? [ui.head_r, ui.name_r, ui.line_r, ui.result_r, ui.power_r] as const
        : [ui.head_l, ui.name_l, ui.line_l, ui.result_l, ui.power_l] as const;
      const baseInfo = GuildWarModule.Ins.getBaseInfo(id);
      head.setData({ baseInfo, playerId: id });
      name.string = baseInfo?.name ?? "";
      line.string = `${i18n`【${baseInfo?.serverId ?? 0}服】`}${powerText(baseInfo?.fightCap)}`;
      badge.source = `guild_war/new_ui/ui_atlas/gjls_img_${PICTURES[i ? reversedResult(result) : result] ?? "draw"}`;
      bar.node.active = !!challengerCostPower;
      bar.init(power, FULL);
    });
    ui.detail_btn.node.active = !!row.info.uuid;
    ui.time_lb.string = TimerManager.Ins.format(battleDt, "yyyy-MM-dd  hh:mm:ss");
  }
}
