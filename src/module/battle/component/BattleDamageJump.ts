import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { EBuffType_Battle_Enum as Buff, EEffectStatus_Battle_Enum as Status } from "@/proxy/proto/BattleProto";
import { AI_TORCH_ENTITY_ID, BattleCampPosType } from "@/rules/battle/BattleClientDef";
import type { DamageNotice } from "./BattleBaseWidget";
import { BattleJump } from "./BattleJump";

interface Style {
  color: number;
  /** Relative to the usual size. */
  scale?: number;
  /** Whether the picture of a burst is behind the number. */
  burst?: boolean;
}

export const DamageStyle = { Default: 1000, Crit: 1001, Own: 1002, OwnCrit: 1003, Cure: 1004, Torch: 1005, TorchCrit: 1006 } as const;

export interface BattleDamageJumpData {
  entityId: number;
  value: number;
  style: Style;
}

const fire = { color: 0xff9a3d };
const poison = { color: 0xc58bff };
const ice = { color: 0x8fdcff };
const thunder = { color: 0xfff27a };
const cure = { color: 0x7dee57 };

/** Damage and healing numbers above the fighters. */
@RefClass
export class BattleDamageJump extends BattleJump<BattleDamageJumpData> {
  private readonly buffStyles: Partial<Record<number, Style>> = {
    [Buff.Firing]: fire, [Buff.FiringPlus]: fire, [Buff.FireEle]: fire, [Buff.Posioned]: poison, [Buff.SnakePosioned]: poison,
    [Buff.IceEle]: ice, [Buff.ThunderEle]: thunder, [Buff.BloodResume]: cure,
  };
  private readonly damageStyles: Record<number, Style> = {
    [DamageStyle.Default]: { color: 0xffffff },
    [DamageStyle.Crit]: { color: 0xffe04d, scale: 1.3, burst: true },
    [DamageStyle.Own]: { color: 0xff7a6e },
    [DamageStyle.OwnCrit]: { color: 0xffb3a8, scale: 1.3, burst: true },
    [DamageStyle.Cure]: cure,
    [DamageStyle.Torch]: { color: 0xffe7b0, scale: 0.8 },
    [DamageStyle.TorchCrit]: { color: 0xffb84d, scale: 1.15, burst: true },
  };

  getStyleForBuffType(type: number): Style {
    return this.buffStyles[type] ?? this.damageStyles[DamageStyle.Default]!;
  }

  override onDamaged(...[_key, sourceId, entityId, _effectId, _skillId, value, status, buffType]: DamageNotice): void {
    if (!value) return;
    const isCrit = (status & (1 << Status.Crit)) !== 0;
    const styleId = value > 0 ? DamageStyle.Cure : this.hitStyle(sourceId, entityId, isCrit);
    const style = buffType ? this.getStyleForBuffType(buffType) : this.damageStyles[styleId]!;
    this.push({ entityId, value, style });
  }

  private hitStyle(sourceId: number, entityId: number, isCrit: boolean): number {
    if (sourceId === AI_TORCH_ENTITY_ID) return isCrit ? DamageStyle.TorchCrit : DamageStyle.Torch;
    const isOnLeft = this.hud?.getEntity(entityId)?.getData()?.campPosType === BattleCampPosType.Left;
    if (isOnLeft) return isCrit ? DamageStyle.OwnCrit : DamageStyle.Own;
    return isCrit ? DamageStyle.Crit : DamageStyle.Default;
  }

  protected play(node: Node, { value, style: { color, scale = 1, burst = false } }: BattleDamageJumpData, end: () => void): void {
    const label = node.find("number")!;
    const amount = Math.max(Math.round(Math.abs(value)), 1);
    label.getComponent(GameLabel)!.string = NumberFormatUtils.formatNumStyle1(amount, value > 0 ? "+" : "");
    label.color = color;
    node.find("burst")!.active = burst;
    const time = this.showtime / this.timeScale;
    Object.assign(node, { opacity: 255, scale: scale * 0.5 });
    tween(node)
      .to(time * 0.18, { scale: scale * 1.2, y: node.y + 26 }, { ease: ease.outQuad })
      .to(time * 0.12, { scale })
      .to(time * 0.4, { y: node.y + 44 })
      .to(time * 0.3, { y: node.y + 62, opacity: 0 })
      .call(end)
      .start();
  }
}
