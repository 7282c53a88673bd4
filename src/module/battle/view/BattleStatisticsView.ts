import { HeroStarComponent } from "@/component/ui/item/HeroStarComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { ListView } from "@/component/ui/list/ListView";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { avatarPath } from "@/core/utils/avatarPath";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { SBattleEntity_BattleDef_S2C, SBattleTeam_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { BattleCampPosType as Camp } from "@/rules/battle/BattleClientDef";
import { CommonModule, CommonModuleEventType } from "../../common/CommonModule";
import { PlayerHeadDataComponent } from "../../player/PlayerHeadDataComponent";
import { BattleModule } from "../BattleModule";
import { makeDemoBattle } from "../demoBattle";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import { BattleUtils } from "../utils/BattleUtils";
import { SUMMONER_AVATAR } from "../utils/entityRecords";
import type { BattleVo } from "../vos/BattleVo";

/** What a fighter did in a battle, and the highest values on the team. */
export interface BattleStatisticsRow {
  index: number;
  entityId: number;
  /** 0 for the trainer. */
  heroCode: number;
  heroLevel: number;
  starLevel: number;
  totalHurt: number;
  totalCure: number;
  totalInjury: number;
  maxHurt: number;
  maxCure: number;
  maxInjury: number;
  dermaCode: number;
  transformLevel: number;
}

const COLORS = { won: parseColor("#FBDF9F"), lost: parseColor("#AADCF8") };

/** Creeps have their hero's initial stars. */
const starsOf = ({ ext, code = 0 }: SBattleEntity_BattleDef_S2C): number =>
  (Json.parse(ext) as { starLevel: number } | null)?.starLevel ?? BattleUtils.getHeroCfg(code)?.initStar ?? 0;

export function statisticsOf({ entities, destiny }: SBattleTeam_BattleDef_S2C, { entityResults }: BattleVo): BattleStatisticsRow[] {
  const fighters = [...(entities ?? []), ...(destiny ? [destiny] : [])];
  const rows = fighters.map((fighter, index) => {
    const { totalHurt = 0, totalCure = 0, totalInjury = 0 } = entityResults.find(({ entityId }) => entityId === fighter.entityId) ?? {};
    const isTrainer = fighter === destiny;
    return {
      index, totalHurt, totalCure, totalInjury,
      entityId: fighter.entityId ?? 0,
      heroCode: isTrainer ? 0 : (fighter.code ?? 0),
      heroLevel: fighter.level ?? 1,
      starLevel: starsOf(fighter),
      dermaCode: fighter.dermaCode || (isTrainer ? SUMMONER_AVATAR : 0),
      transformLevel: fighter.transformLevel ?? 0,
    };
  });
  const highest = (field: "totalHurt" | "totalCure" | "totalInjury"): number => Math.max(0, ...rows.map((row) => row[field]));
  const maxima = { maxHurt: highest("totalHurt"), maxCure: highest("totalCure"), maxInjury: highest("totalInjury") };
  return rows.map((row) => ({ ...row, ...maxima })).sort((a, b) => a.entityId - b.entityId);
}

@RefClass
export class BattleStatisticsItem extends bind(BaseComponent<BattleStatisticsRow>, {
  img_head: GameSprite,
  lb_level: GameLabel,
  heroStart: HeroStarComponent,
  text1: GameLabel,
  text2: GameLabel,
  text3: GameLabel,
  progress1: commonProgressBar,
  progress2: commonProgressBar,
  progress3: commonProgressBar,
  btn: GameButton,
}) {
  override onEnable(): void {
    const announce = (): void => CommonModule.Ins.dispatchEvent(CommonModuleEventType.OnClickBattleStatisticItem, this.data);
    this.onPress(this.ui.btn, announce);
  }

  override setData(row: BattleStatisticsRow): void {
    super.setData(row);
    const { ui } = this;
    ui.img_head.source = avatarPath(BattleUtils.getAvatarCfg(row.heroCode, undefined, row.dermaCode)?.avatar);
    ui.lb_level.string = String(row.heroLevel);
    ui.heroStart.data = { starLevel: row.starLevel };
    const show = (label: GameLabel, bar: commonProgressBar, value: number, max: number): void => {
      label.string = NumberFormatUtils.formatNumStyle1(value);
      bar.init(value, max);
    };
    show(ui.text1, ui.progress1, row.totalHurt, row.maxHurt);
    show(ui.text2, ui.progress2, row.totalCure, row.maxCure);
    show(ui.text3, ui.progress3, row.totalInjury, row.maxInjury);
  }
}

/** What everybody did in a battle, a column for each side. */
@RefClass
export class BattleStatisticsView extends bind(BasePanel, {
  btn_close: GameButton,
  player_head_1: PlayerHeadDataComponent,
  player_head_2: PlayerHeadDataComponent,
  img_avatar_1: GameSprite,
  img_avatar_2: GameSprite,
  name_lb_1: GameLabel,
  name_lb_2: GameLabel,
  bg_result1: GameSprite,
  bg_result2: GameSprite,
  result_lb_1: GameLabel,
  result_lb_2: GameLabel,
  ScrollView1: ListView,
  ScrollView2: ListView,
}) {
  static override readonly demo = (): object => ({ battleVo: BattleModule.Ins.getBattleByUUID(makeDemoBattle()) });
  override skinName = "battle/prefabs/view/battle_statistics_view";

  override addEvents(): void {
    this.onPress(this.ui.btn_close, this.close);
    this.listen(CommonModule.Ins, CommonModuleEventType.OnClickBattleStatisticItem, this.tellFigures);
  }

  override updateView({ battleVo }: { battleVo: BattleVo }): void {
    const { ui } = this;
    const sides = [
      {
        side: Camp.Left, head: ui.player_head_1, avatar: ui.img_avatar_1, name: ui.name_lb_1,
        ribbon: ui.bg_result1, word: ui.result_lb_1, list: ui.ScrollView1,
      },
      {
        side: Camp.Right, head: ui.player_head_2, avatar: ui.img_avatar_2, name: ui.name_lb_2,
        ribbon: ui.bg_result2, word: ui.result_lb_2, list: ui.ScrollView2,
      },
    ];
    if (BattleUtils.isBattleCampPosChanged(battleVo)) sides.reverse();
    battleVo.teams.forEach((team, i) => {
      const { head, avatar, name, ribbon, word, list, side } = sides[i]!;
      const { baseInfo } = team;
      const data = BattleUtils.getTeamInfo(team, side);
      head.node.active = !!baseInfo;
      avatar.node.active = !baseInfo;
      if (baseInfo) head.data = { baseInfo };
      else avatar.source = side === Camp.Right ? ResPathUtils.getShuzhiPath(data.avatar2) : data.avatar;
      name.string = data.name;
      const loses = battleVo.result === (i ? Result.EBattleResultWin : Result.EBattleResultLose);
      word.string = loses ? i18n("失败") : i18n("胜利");
      word.node.color = loses ? COLORS.lost : COLORS.won;
      ribbon.source = BattlePathUtils.getNewUIPath(loses ? "result/lose_word" : "result/win_word");
      list.dataProvider = statisticsOf(team, battleVo);
    });
  }

  /** Shows the exact values, which rows abbreviate. */
  private tellFigures(_event: number, [row]: EventArgs): void {
    const { totalHurt, totalCure, totalInjury } = row as BattleStatisticsRow;
    PopMgr.Ins.show(i18n`伤害${totalHurt} 治疗${totalCure} 承受${totalInjury}`);
  }
}
