import { parseColor } from "@/engine/color";
import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { EEffectStatus_Battle_Enum as Status } from "@/proxy/proto/BattleProto";
import { BattleUtils } from "../utils/BattleUtils";
import type { DamageNotice } from "./BattleBaseWidget";
import { buffLook } from "./buffLook";
import { BattleJump } from "./BattleJump";

export enum BattleMsgKind { Neutral, Good, Bad }

export interface BattleMsgJumpData {
  entityId: number;
  text: string;
  kind: BattleMsgKind;
}

const COLORS = ["#ffffff", "#91e14d", "#f44b29"].map(parseColor);

/** Words above the fighters, such as for a missed hit or a new buff. */
@RefClass
export class BattleMsgJump extends BattleJump<BattleMsgJumpData> {
  override edge = 270;
  /** When a side last got a buff, by side and name: a buff for the whole side is announced once. */
  private readonly announcedAt = new Map<string, number>();
  private time = 0;

  override update(dt: number): void {
    this.time += dt * this.timeScale;
    super.update(dt);
  }

  /** Without a change of life, the notice is about a new buff, or one that absorbed a hit. */
  override onDamaged(...[_key, _sourceId, entityId, _effectId, skillId, value, status, buffType]: DamageNotice): void {
    const has = (bit: Status): boolean => (status & (1 << bit)) !== 0;
    if (has(Status.Miss)) this.push({ entityId, text: i18n("闪避"), kind: BattleMsgKind.Neutral });
    else if (has(Status.Parry)) this.push({ entityId, text: i18n("格挡"), kind: BattleMsgKind.Neutral });
    if (value || !buffType) return;
    if (skillId) return this.push({ entityId, text: i18n("吸收"), kind: BattleMsgKind.Neutral });
    const { name, kind } = buffLook(buffType);
    const key = `${BattleUtils.GetCampByID(entityId)} ${name}`;
    const lastTime = this.announcedAt.get(key) ?? -Infinity;
    this.announcedAt.set(key, this.time);
    if (name && this.time - lastTime > this.showtime) this.push({ entityId, text: name, kind });
  }

  protected play(node: Node, { text, kind }: BattleMsgJumpData, end: () => void): void {
    node.getComponent(GameLabel)!.string = text;
    node.color = COLORS[kind]!;
    const time = this.showtime / this.timeScale;
    const { y } = node;
    Object.assign(node, { opacity: 0, y: y + 30 });
    tween(node)
      .to(time * 0.2, { opacity: 255, y: y + 56 }, { ease: ease.outBack })
      .delay(time * 0.5)
      .to(time * 0.3, { opacity: 0, y: y + 76 })
      .call(end)
      .start();
  }
}
