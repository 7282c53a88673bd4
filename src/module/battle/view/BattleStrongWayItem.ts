import { JumpMgr } from "@/core/manager/JumpMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { BattlePathUtils } from "../utils/BattlePathUtils";

/** A way to grow stronger, and the feature that leads there. */
export interface BattleStrongWayItemVo {
  moduleId: number;
  icon: string;
  text: string;
}

export const WAYS: readonly BattleStrongWayItemVo[] = [
  { moduleId: Feature.Hero, icon: "hero", text: "升级英雄" },
  { moduleId: Feature.HeroGaCha, icon: "recruit", text: "招募更多英雄" },
  { moduleId: Feature.Equip, icon: "equip", text: "强化装备" },
  { moduleId: Feature.Summoner, icon: "trainer", text: "提升训练师" },
  { moduleId: Feature.HeroArtifact, icon: "toy", text: "升级玩具" },
];

/** The ways to grow stronger that the player can take now. */
export const getStrongWay = (): BattleStrongWayItemVo[] =>
  WAYS.filter(({ moduleId: id }) => JumpMgr.Ins.getModuleJumpConfig(id) && UnlockMgr.Ins.checkPass(id).allow);

@RefClass
export class BattleStrongWayItem extends bind(BaseComponent<BattleStrongWayItemVo>, {
  icon: GameSprite,
  text: GameLabel,
  btn_go: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_go, () => JumpMgr.Ins.jumpTo(this.data.moduleId));
  }

  override setData(way: BattleStrongWayItemVo): void {
    super.setData(way);
    this.ui.icon.source = BattlePathUtils.getNewUIPath(`way/${way.icon}`);
    this.ui.text.string = i18n(way.text);
  }
}
