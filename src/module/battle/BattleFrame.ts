import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseLog } from "@/extension/log/BaseLog";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleMain } from "./BattleMain";
import { BattleModule, IDLE_BATTLES } from "./BattleModule";
import { BattleHUD } from "./component/BattleHUD";

/** The scene in which the battles of one type play, one at a time. */
@RefClass
export class BattleFrame extends BaseLog {
  battleType!: BattleType;
  viewPrefab = "";
  protected root: Node | undefined;
  protected main: BattleMain | undefined;
  private uuid = "";
  private scale = 1;

  /** Without a prefab, battles are resolved at once and not shown. */
  init(type: BattleType, viewPrefab: string, prefab?: Prefab): void {
    this.battleType = type;
    this.viewPrefab = viewPrefab;
    this.root = prefab?.instantiate() ?? new Node("battle");
    this.main = this.root.getComponentInChildren(BattleMain) ?? this.root.addComponent(BattleMain);
  }

  get isInitUI(): boolean {
    return !!this.root?.isValid;
  }

  get isBattling(): boolean {
    // Despite its name, it tells whether a battle is being played.
    return !!this.main?.isBattleEnd();
  }

  get isLoading(): boolean {
    return !!this.main?.isLoading;
  }

  get speed(): number {
    return this.scale;
  }

  set speed(scale: number) {
    this.scale = scale;
    this.main?.setTimeScale(scale);
  }

  setLocalSpeedMul(factor: number): void {
    this.main?.setLocalSpeedMul(factor);
  }

  start(uuid: string): void {
    if (uuid === this.uuid || !this.main) return;
    this.uuid = uuid;
    this.speed = IDLE_BATTLES.includes(this.battleType) ? 1 : BattleModule.Ins.cacheVo.speed;
    this.main.setBattleUUID(uuid);
  }

  reset(): void {
    this.uuid = "";
    this.main?.clear();
  }

  setParent(parent: Node, isShown: boolean): void {
    if (!this.root?.isValid) return;
    parent.addChild(this.root);
    this.setShown(isShown);
    this.updateWidget();
  }

  /** A hidden battle goes on without messages and sounds. */
  setShown(isShown: boolean): void {
    if (this.main && this.main.isBackground === isShown) this.main.isBackground = !isShown;
  }

  updateWidget(): void {
    for (const widget of this.root?.getComponentsInChildren(Widget) ?? []) widget.updateAlignment();
  }

  onSkip(): void {
    this.main?.skip();
  }

  destroy(): void {
    // The fighters' nodes are kept for the next battle.
    this.root?.getComponentInChildren(BattleHUD)?.clear();
    this.root?.destroy();
    this.root = undefined;
    this.main = undefined;
  }
}
