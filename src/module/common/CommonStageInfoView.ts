import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { CreepLO } from "@/config/battle";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { PublicPlayerInfo_PlayerInfo_S2C as PublicPlayer } from "@/proxy/proto/PlayerInfoProto";
import type { Enemy } from "@/rules/battle/entities";
import BattelFormation from "../battle/component/BattelFormation";
import { BattleFormationComponent } from "../battleFormation/BattleFormationComponent";
import type { DailyFortressRewardCompVo } from "../daily_fortress/DailyFortressRewardComp";
import { findPlayer } from "../player/findPlayer";
import type { IEntityData } from "./entites/BaseEntityDataLoader";

interface StageInfoData {
  /** Enemies as JSON, by position. */
  creeps?: Iterable<readonly [pos: number, enemy: string]>;
  /** A player whose team for the mode replaces the creeps. */
  playerId?: number;
  title?: string;
  /** May include rewards that come by chance. */
  rewardList?: Iterable<IEntityData | DailyFortressRewardCompVo>;
  /** Recommended power. */
  fightCapacity?: number;
  /** Begins the battle; the panel closes if it returns true. Without it the panel only informs. */
  challengeCB?(): boolean;
  isShowFormationBtn?: boolean;
  /** The game mode, whose team can be changed here. */
  moduleId?: number;
  /** Called if the player leaves without a battle. */
  viewCloseFun?(): void;
}

/** Returns enemies as `creeps` takes them. */
export const stageCreeps = (enemies: readonly Enemy[]): [pos: number, enemy: string][] =>
  enemies.map((enemy, i) => [i + 1, JSON.stringify(enemy)]);

const enemyItem = (pos: number, text: string): IEntityData & { pos: number } => {
  const { code: creep, level } = JSON.parse(text) as Enemy;
  const code = CreepLO.get(creep)?.heroId ?? 0;
  return { pos, type: Entity.EEntityTypeHero, code, originData: { code, level } };
};

/** A stage before its battle: the enemies and the rewards. */
@RefClass
export class CommonStageInfoView extends bind(BasePanel, {
  enemies: BattelFormation,
  lb_title: GameLabel,
  lb_caption: GameLabel,
  lb_power: GameLabel,
  rewardList: ListView,
  battleFormationComponent: BattleFormationComponent,
  btn_challenge: CommonButtonComponent,
}) {
  static override readonly demo: StageInfoData = {
    creeps: stageCreeps([1, 2, 3, 4, 5].map((pos) => ({ code: 9002000 + pos, level: 20 }))),
    rewardList: [{ type: 1, code: 2, num: 50 }, { type: 3, code: 30000001, num: 1200 }],
    fightCapacity: 12500,
    isShowFormationBtn: true,
    moduleId: Feature.EndlessTower,
  };

  override skinName = "resources/prefabs/view/common/commonStageInfoView";
  private stage!: StageInfoData;

  override addEvents(): void {
    this.onPress(this.ui.btn_challenge, () => {
      const { challengeCB } = this.stage;
      if (challengeCB && !challengeCB()) return;
      this.stage = { ...this.stage, viewCloseFun: undefined };
      this.close();
    });
  }

  override updateView(stage: StageInfoData): void {
    this.stage = stage;
    const { enemies, lb_title, lb_caption, lb_power, rewardList, btn_challenge, battleFormationComponent: team } = this.ui;
    const { creeps, fightCapacity = 0, challengeCB, isShowFormationBtn, moduleId = 0, playerId, title } = stage;
    enemies.data = { list: Array.from(creeps ?? [], ([pos, enemy]) => enemyItem(pos, enemy)) };
    lb_title.string = title ?? i18n("关 卡");
    lb_caption.string = i18n(playerId ? "战力" : "推荐战力");
    lb_power.string = NumberFormatUtils.formatNumStyle1(fightCapacity);
    findPlayer(this, playerId, (player) => this.showTeam(player), { moduleId });
    rewardList.dataProvider = Array.from(stage.rewardList ?? [], (reward): DailyFortressRewardCompVo => {
      return "entityData" in reward ? reward : { entityData: reward, isShowPro: false };
    });
    btn_challenge.string = i18n(challengeCB ? "挑 战" : "确 定");
    team.moduleId = moduleId;
    team.node.active = !!isShowFormationBtn;
  }

  private showTeam({ baseInfo, heroList }: PublicPlayer): void {
    const { enemies, lb_power } = this.ui;
    const list = Array.from(heroList ?? [], (hero) => ({
      pos: hero.pos ?? 0, type: Entity.EEntityTypeHero, code: hero.code ?? 0, originData: hero,
    }));
    enemies.data = { list };
    lb_power.string = NumberFormatUtils.formatNumStyle1(baseInfo?.fightCap);
  }

  override onClose(): void {
    this.stage.viewCloseFun?.();
  }
}
