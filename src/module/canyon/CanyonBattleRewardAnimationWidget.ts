import { CanyonLO } from "@/config/pve";
import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { NodePoolForListHelper } from "@/extension/pool/NodePoolForListHelper";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { BattleBaseWidget } from "../battle/component/BattleBaseWidget";
import { BattleWidgetEvents } from "../battle/component/BattleWidgetEvents";
import type { BattleEntityData } from "../battle/vos/BattleEntityData";
import { CanyonModule } from "./CanyonModule";

const SECONDS = { fall: 0.35, pause: 0.3, flight: 0.45 };
/** Pixels that a reward falls away from its enemy at most. */
const SPREAD = 90;

/** A stage's rewards fly from defeated enemies to the run's chest. */
@RefClass
export class CanyonBattleRewardAnimationWidget extends BattleBaseWidget {
  /** Target of the flight. */
  battle_view: Node | null = null;
  /** Parent of the flying icons. */
  layer: Node | null = null;
  item: Prefab | null = null;
  skipBtn: GameButton | null = null;
  private pool: NodePoolForListHelper | null = null;
  /** Ids of the enemies who have dropped their rewards. */
  private readonly defeatedIds = new Set<number>();
  private readonly flyingIcons = new Set<Node>();

  override onLoad(): void {
    this.pool = this.node.addComponent(NodePoolForListHelper);
  }

  override onEnable(): void {
    super.onEnable();
    if (this.skipBtn) this.onPress(this.skipBtn, this.clear);
    this.showSkip();
  }

  override onEntityEvent(event: BattleWidgetEvents, { entityId, camp }: BattleEntityData): void {
    const place = this.hud?.getEntity(entityId)?.hitPlace;
    if (event !== BattleWidgetEvents.Die || camp !== Side.EBattleSideDefence || !place || this.hud!.isBackground) return;
    if (this.defeatedIds.has(entityId)) return;
    this.defeatedIds.add(entityId);
    for (const { icon } of CanyonLO.get(CanyonModule.Ins.stageInfo?.stageId ?? 0)?.rewards.entites ?? []) this.drop(place, icon);
  }

  override onBattleEnd(): void {
    this.defeatedIds.clear();
  }

  /** A skipped battle has no other end. */
  override onExit(): void {
    this.onBattleEnd();
    this.clear();
  }

  override clear(): void {
    for (const node of this.flyingIcons) this.putObj(node);
  }

  putObj(node: Node): void {
    stopTweens(node);
    this.flyingIcons.delete(node);
    this.pool!.putNode(node);
    this.showSkip();
  }

  private drop({ x, y }: { x: number; y: number }, icon: string): void {
    const node = this.pool!.getNode(() => this.item!.instantiate());
    node.getComponent(GameSprite)!.source = icon;
    this.layer!.addChild(node);
    Object.assign(node, { x, y, scaleX: 0.3, scaleY: 0.3 });
    this.flyingIcons.add(node);
    this.showSkip();
    const randomOffset = (): number => RandomUtils.getRandomNumber(-SPREAD, SPREAD);
    const target = this.layer!.toLocal(this.battle_view!.toWorld());
    const { timeScale } = this;
    tween(node)
      .to(SECONDS.fall / timeScale, { x: x + randomOffset(), y: y + randomOffset() / 2, scaleX: 1, scaleY: 1 }, { ease: ease.outBack })
      .delay(SECONDS.pause / timeScale)
      .to(SECONDS.flight / timeScale, { ...target, scaleX: 0.5, scaleY: 0.5 }, { ease: ease.inSine })
      .call(() => this.putObj(node))
      .start();
  }

  private showSkip(): void {
    if (this.skipBtn) this.skipBtn.node.active = this.flyingIcons.size > 0;
  }
}
