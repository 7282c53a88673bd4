import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { PlayerVSAvatar } from "@/module/player/PlayerVSAvatar";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C, Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import BattelFormation from "../battle/component/BattelFormation";
import { BattleHaloIcon, type HaloData } from "../battle/component/BattleHaloIcon";
import type { BattelFormationData } from "../battle/vos/BattelFormationData";
import type { IEntityData } from "./entites/BaseEntityDataLoader";

interface Side {
  player: BaseInfo_GameDef_S2C;
  heroes: readonly Hero_GameDef_S2C[];
  halo?: HaloData;
}

interface ChallengeData {
  /** Called again whenever the player has changed their team. */
  own(): Side;
  enemy: Side;
  rewards?: readonly IEntityData[];
  formation?(): void;
  challenge(): void;
}

const teamOf = ({ heroes }: Side): BattelFormationData => ({
  list: heroes.map((hero) => ({ type: Entity.EEntityTypeHero, code: hero.code ?? 0, pos: hero.pos ?? 0, originData: hero })),
});

/** The player's team and the one that it is to fight. */
@RefClass
export class CommonBattleChallengeView extends bind(BasePanel, {
  own_player: PlayerVSAvatar,
  own_team: BattelFormation,
  own_halo: BattleHaloIcon,
  enemy_player: PlayerVSAvatar,
  enemy_team: BattelFormation,
  enemy_halo: BattleHaloIcon,
  rewardList: ListView,
  btn_formation: CommonButtonComponent,
  btn_challenge: CommonButtonComponent,
}) {
  static override demo(): ChallengeData {
    const heroes = [41000001, 41000401, 41000501].map((code, i) => ({ code, level: 20, pos: i + 1 }));
    const player = { name: "Rex", level: 30, fightCap: 12500 };
    return { own: () => ({ player, heroes }), enemy: { player, heroes }, rewards: [{ type: 1, code: 2, num: 500 }], challenge() {} };
  }

  override skinName = "resources/prefabs/view/common/commonBattleChallengeView";
  private challengeData!: ChallengeData;

  override addEvents(): void {
    const { btn_formation, btn_challenge } = this.ui;
    this.onPress(btn_formation, () => this.challengeData.formation?.());
    this.onPress(btn_challenge, () => {
      this.challengeData.challenge();
      this.close();
    });
  }

  override updateView(challengeData: ChallengeData): void {
    this.challengeData = challengeData;
    this.ui.btn_formation.node.active = !!challengeData.formation;
    this.ui.rewardList.dataProvider = [...(challengeData.rewards ?? [])];
    this.updateFormation();
  }

  updateFormation(): void {
    const { own_player, own_team, own_halo, enemy_player, enemy_team, enemy_halo } = this.ui;
    const { enemy } = this.challengeData;
    const ownSide = this.challengeData.own();
    own_player.data = ownSide.player;
    own_team.data = teamOf(ownSide);
    own_halo.data = ownSide.halo;
    enemy_player.data = enemy.player;
    enemy_team.data = teamOf(enemy);
    enemy_halo.data = enemy.halo;
  }
}
