import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { powerText } from "@/core/utils/NumberFormatUtils";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { GuildWarStatus_Guild_Enum as Phase } from "@/proxy/proto/GuildProto";
import { GuildWarBattleStatus as Status, LANES, reversedResult } from "@/rules/guildWar";
import { openScreen } from "../../common/openScreen";
import { GuildModule } from "../../guild/GuildModule";
import { GuildWarVersus } from "../components/GuildWarVersus";
import { GuildWarEventType as Event, GuildWarModule } from "../GuildWarModule";

const folder = "guild_war/new_ui/ui_atlas/gjls_img_xjb";
const GOLDEN_CUP = `${folder}1`;
const BROKEN_CUP = `${folder}2`;
const PLAIN_CUP = `${folder}3`;
const CUPS: Partial<Record<Result, string>> = { [Result.EBattleResultWin]: GOLDEN_CUP, [Result.EBattleResultLose]: BROKEN_CUP };
const ACTIONS = { won: "jiangbei", broken: "liebei" };

/** Both guilds, a cup for each lane on both sides, and the winner of the war. */
export class GuildWarMainTopSubView extends bind(SubView, {
  war_type_lb: GameLabel,
  versus: GuildWarVersus,
  open_member_node_1: GameButton,
  succ_img: GameSprite,
  succ_img_eff: GameSpine,
  peace_img: GameSprite,
  peace_img_eff: GameSpine,
  badge_l: Node,
  badge_r: Node,
}) {
  private readonly _module = GuildWarModule.Ins;

  override addEvents(): void {
    this.onPress(this.ui.open_member_node_1, () => openScreen("GuildWarMemberView", { isOpponent: false }));
    this.listen(this._module, [Event.GuildWarStatusUpdate, Event.SelfGuildInfoUpdate], this.draw);
    this.listen(this._module, Event.GuildWarRouteOver, (_event, [lane]) => this.playCups(lane));
    this.listen(this._module, Event.GuildWarOver, this.playResult);
    this.draw();
  }

  private draw(): void {
    const { war_type_lb, versus } = this.ui;
    const { opponent, isMatched } = this._module;
    const left = GuildModule.Ins.playerGuildDetail?.guild;
    war_type_lb.string = this._module.zoneName;
    const unknown = i18n("战力：？？？？");
    const right = isMatched ? opponent?.guild : undefined;
    const powerOf = (guild: typeof left): string => (guild?.fightCap ? powerText(guild.fightCap) : unknown);
    let nobody = "";
    if (isMatched) nobody = i18n("轮空");
    else if (this._module.getCurPhaseInfo()?.status === Phase.GuildMatch) nobody = i18n("匹配中");
    versus.setData({ left, right, nobody, lines: [powerOf(left), powerOf(right)] });
    for (const lane of LANES) this.showCups(lane);
    this.showResult();
  }

  private cup(lane: number, side: "l" | "r"): GameSprite {
    return this.ResBase.getNode(`score_icon_${side}_0${lane}`)!.getComponent(GameSprite)!;
  }

  private resultOf(lane: number): Result | undefined {
    const isOver = this._module.getRouteStatueByRouteIndex(lane) >= Status.FightEnd;
    return isOver ? this._module.getRouteBattleRecordByRouteIndex(lane)?.result : undefined;
  }

  private showCups(lane: number): void {
    const result = this.resultOf(lane);
    this.cup(lane, "l").source = (result && CUPS[result]) ?? PLAIN_CUP;
    this.cup(lane, "r").source = (result && CUPS[reversedResult(result)]) ?? PLAIN_CUP;
  }

  /** The winner's cup turns golden, the other one breaks. */
  private playCups(lane: number): void {
    const result = this.resultOf(lane);
    if (!result || !(result in CUPS)) return this.showCups(lane);
    for (const side of ["l", "r"] as const) {
      const isWon = (result === Result.EBattleResultWin) === (side === "l");
      const effect = this.ResBase.getNode(`score_icon_${side}_0${lane}_eff`)!.getComponent(GameSpine)!;
      const cup = this.cup(lane, side);
      cup.source = "";
      const showCup = (): void => {
        cup.source = isWon ? GOLDEN_CUP : BROKEN_CUP;
      };
      this.undo(showOnce(effect, isWon ? ACTIONS.won : ACTIONS.broken, showCup));
    }
  }

  /** Shows the result of the war, with the badge on the winner's side. */
  private showResult(): void {
    const { succ_img, succ_img_eff, peace_img, peace_img_eff, badge_l, badge_r } = this.ui;
    const isOver = LANES.every((lane) => this._module.getRouteStatueByRouteIndex(lane) >= Status.FightEnd);
    const result = isOver ? (this._module.getMyGuildBattleInfo()?.result as Result | undefined) : undefined;
    succ_img.node.x = succ_img_eff.node.x = (result === Result.EBattleResultLose ? badge_r : badge_l).x;
    succ_img.node.active = !!result && result in CUPS;
    peace_img.node.active = result === Result.EBattleResultDraw;
    succ_img_eff.node.active = peace_img_eff.node.active = false;
  }

  private playResult(): void {
    this.showResult();
    const { succ_img, succ_img_eff, peace_img, peace_img_eff } = this.ui;
    if (succ_img.node.active) this.playBadge(succ_img.node, succ_img_eff, "ui_sheng_yw");
    else if (peace_img.node.active) this.playBadge(peace_img.node, peace_img_eff, "he_Draw");
  }

  /** Shows a badge after its effect has played. */
  private playBadge(badge: Node, effect: GameSpine, action: string): void {
    badge.active = false;
    const showBadge = (): void => {
      badge.active = true;
    };
    this.undo(showOnce(effect, action, showBadge));
  }
}
