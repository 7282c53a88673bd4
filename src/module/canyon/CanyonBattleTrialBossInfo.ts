import type { commonProgressBar } from "@/component/ui/commonProgressBar";
import { CreepLO } from "@/config/battle";
import { AvatarLO, HeroLO } from "@/config/hero";
import { CanyonLO } from "@/config/pve";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { List } from "@/extension/basecore/List";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { BattleBaseWidget } from "../battle/component/BattleBaseWidget";
import type { BattleData } from "../battle/vos/BattleData";
import type { BattleTeamData } from "../battle/vos/BattleTeamData";
import type { BossSkills } from "../heroSkill/BossSkills";
import { CanyonEventType, CanyonModule } from "./CanyonModule";

interface Life {
  hp: number;
  maxHp: number;
}

/** The leader of a stage's enemies: skills, and the total life of that side. */
@RefClass
export class CanyonBattleTrialBossInfo extends BattleBaseWidget {
  boss_blood_bar: commonProgressBar | null = null;
  boss_blood_lb: GameLabel | null = null;
  boss_tip_lb: GameLabel | null = null;
  boss_icon: GameSprite | null = null;
  RuondLabel: GameLabel | null = null;
  skills: BossSkills | null = null;
  private life: Life | undefined;

  override onEnable(): void {
    super.onEnable();
    this.listen(CanyonModule.Ins, CanyonEventType.StageInfoUpdate, this.showBoss);
    this.showBoss();
  }

  override setData(life: Life): void {
    this.life = life;
    this.draw();
  }

  override onTeamInfoChanged(teams: List<BattleTeamData>): void {
    const enemies = [...teams].find(({ camp }) => camp === Side.EBattleSideDefence);
    if (enemies) this.setData({ hp: enemies.sumHp, maxHp: enemies.sumMaxHp });
  }

  override onEntitiesDataChanged(): void {
    this.draw();
  }

  override onBattleDataChanged({ round, maxRound }: BattleData): void {
    if (this.RuondLabel) this.RuondLabel.string = i18n`第${Math.max(round, 1)}/${maxRound}回合`;
  }

  private draw(): void {
    const { life, boss_blood_bar, boss_blood_lb } = this;
    if (!life || !this.isEnable) return;
    boss_blood_bar?.init(life.hp, life.maxHp);
    if (boss_blood_lb) boss_blood_lb.string = NumberFormatUtils.formatNumStyle1(life.hp);
  }

  private showBoss(): void {
    const [boss] = CanyonLO.get(CanyonModule.Ins.stageInfo?.stageId ?? 1)?.creep ?? [];
    const hero = HeroLO.get(CreepLO.get(boss?.code ?? 0)?.heroId ?? 0);
    const avatar = AvatarLO.get(hero?.avatarCode ?? 0);
    if (this.boss_icon) this.boss_icon.source = avatar ? ResPathUtils.getShuzhiPath(avatar.avatar2) : "";
    if (this.boss_tip_lb) this.boss_tip_lb.string = avatar?.name ?? "";
    if (this.skills) this.skills.hero = hero;
  }
}
