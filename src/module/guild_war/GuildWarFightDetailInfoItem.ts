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
const FULL_PERCENT = 100;

interface Row {
  info: Duel;
  /** Ids of the players who fight for the guild on the left. */
  left: readonly number[];
}

/** The parts of the row that show one fighter. */
interface FighterParts {
  head: PlayerHeadDataComponent;
  name: GameLabel;
  line: GameLabel;
  badge: GameSprite;
  bar: commonProgressBar;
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
    const { uuid, battleDt = 0 } = row.info;
    const { fighters: [leftId = 0, rightId = 0], result } = seenFrom(row.left, row.info);
    const left = { head: ui.head_l, name: ui.name_l, line: ui.line_l, badge: ui.result_l, bar: ui.power_l };
    const right = { head: ui.head_r, name: ui.name_r, line: ui.line_r, badge: ui.result_r, bar: ui.power_r };
    this.showFighter(left, leftId, result, row.info);
    this.showFighter(right, rightId, reversedResult(result), row.info);
    ui.detail_btn.node.active = !!uuid;
    ui.time_lb.string = TimerManager.Ins.format(battleDt, "yyyy-MM-dd  hh:mm:ss");
  }

  private showFighter({ head, name, line, badge, bar }: FighterParts, playerId: number, result: Result, duel: Duel): void {
    const { challenger, challengerPower = 0, beChallengerPower = 0, challengerCostPower } = duel;
    const baseInfo = GuildWarModule.Ins.getBaseInfo(playerId);
    head.setData({ baseInfo, playerId });
    name.string = baseInfo?.name ?? "";
    line.string = i18n`【${baseInfo?.serverId ?? 0}服】${powerText(baseInfo?.fightCap)}`;
    badge.source = `guild_war/new_ui/ui_atlas/gjls_img_${PICTURES[result] ?? "draw"}`;
    // Only wars whose duels cost strength show it.
    bar.node.active = !!challengerCostPower;
    bar.init(playerId === challenger ? challengerPower : beChallengerPower, FULL_PERCENT);
  }
}
