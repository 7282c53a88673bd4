import { onReconnected } from "@/core/manager/reconnect";
import { UIMgr } from "@/core/manager/UIMgr";
import type { Node } from "@/engine/Node";
import { ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { openScreen } from "../common/openScreen";
import { BattleModule, BattleModuleEventType } from "./BattleModule";
import { BattleRuntimeData } from "./BattleRuntimeData";

/**
 * Handles each battle from its arrival until its result is closed. Its events are battle types: a feature listens to its own, may change
 * the battle, and shows it with `startBattle`.
 */
export class BattleMgr extends Listener {
  static get Ins(): BattleMgr {
    return ins(BattleMgr);
  }

  /** Raised when a battle of that type arrives. */
  declare readonly events: { [type: number]: [uuid: string] };

  /** Parent of battles that run while no screen shows them. */
  liveRoot!: Node;
  /** Uuid of the battle whose result was shown last. */
  private resultUuid = "";
  /** Types for which BattleShellView was opened. The last one has replaced the others, maybe before they were shown. */
  private readonly shownTypes = new Set<BattleType>();

  constructor() {
    super();
    BattleModule.Ins.addListener(BattleModuleEventType.ReceiveNewBattle, this.onBattle, this);
    UIMgr.Ins.addListener(UIEventType.Close, this.onClose, this);
  }

  init(root: Node): void {
    this.liveRoot = root;
  }

  getRuntime(type: BattleType): BattleRuntimeData {
    const known = BattleModule.Ins.getRuntime(type);
    if (known) return known;
    const runtime = new BattleRuntimeData(type);
    BattleModule.Ins.setRuntime(type, runtime);
    return runtime;
  }

  startBattle(type: BattleType): void {
    this.willShowBattle(type);
  }

  /** Drops outdated battles, and opens the screen for the others. */
  willShowBattle(type: BattleType): void {
    const runtime = BattleModule.Ins.getRuntime(type);
    const config = BattleModule.Ins.getConfig(type);
    if (!runtime || !config) return;
    if (config.keepOnlyOne) this.drop(runtime, () => runtime.nextBattle() !== "");
    if (config.keepOnlyOneGroup) this.clearBattleExpectNewOneGroup(runtime);
    if (!runtime.hasBattle()) return this.log("战斗3：willShowBattle 无有效战斗 类型:", type);
    this.log("战斗3：willShowBattle 开始 类型:", type);
    if (config.openView) return config.openView();
    openScreen("BattleShellView", { battleType: type }, config.isModal ? UILayerType.View : UILayerType.Battle);
    this.shownTypes.add(type);
  }

  /** Drops the battles of older groups than the newest one's. Returns whether there were any. */
  clearBattleExpectNewOneGroup(runtime: BattleRuntimeData): boolean {
    const groupOf = (uuid: string): string | undefined => BattleModule.Ins.getBattleByUUID(uuid)?.groupId;
    const newest = groupOf(runtime.lastBattle());
    const isOld = (): boolean => (groupOf(runtime.firstBattle()) ?? newest) !== newest;
    if (!newest || !isOld()) return false;
    BattleModule.Ins.dispatchEvent(BattleModuleEventType.ForceCloseBattleResultView);
    runtime.reset();
    this.drop(runtime, isOld);
    return true;
  }

  replayBattle(uuid: string): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (!battle?.isValid) return;
    const runtime = BattleModule.Ins.getRuntime(battle.battleType);
    if (!runtime?.viewInitDone) return this.startBattle(battle.battleType);
    this.log("开始战斗界面-战斗数据", battle);
    runtime.replay();
  }

  showBattleResulet(uuid: string): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (!battle) return;
    const config = BattleModule.Ins.getConfig(battle.battleType);
    if (config?.openResultView) {
      if (!config.openResultView(uuid)) this.endBattle(uuid);
      return;
    }
    this.resultUuid = uuid;
    if (BattleModule.Ins.checkIsUseCustomResultViewByBattleType(battle.battleType)) {
      BattleModule.Ins.dispatchEvent(BattleModuleEventType.CustomResultView, battle);
    } else {
      openScreen("BattleResultView", { uuid });
    }
  }

  /** Ends a battle. If its result wasn't shown, its reward shows by itself. */
  leaveWithoutResult(uuid: string): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (battle && uuid !== this.resultUuid) BattleModule.Ins.payBattle(battle, { isShown: true });
    this.leaveResult(uuid);
  }

  /** Called when the player closes a result. The battle's feature goes on from there. */
  leaveResult(uuid: string): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (!battle) return;
    BattleModule.Ins.dispatchEvent(BattleModuleEventType.BattleViewClose, battle);
    this.endBattle(uuid);
  }

  /** Removes a battle that has been shown or isn't wanted. After the last of its type, the screen closes. */
  endBattle(uuid: string): void {
    const type = BattleModule.Ins.getBattleByUUID(uuid)?.battleType;
    if (type === undefined) return;
    const runtime = this.getRuntime(type);
    runtime.removeBattle(uuid);
    BattleModule.Ins.removeBattle(uuid);
    // A listener may have added the next battle.
    if (runtime.hasBattle()) return;
    const closeView = BattleModule.Ins.getConfig(type)?.closeView;
    if (closeView) closeView();
    else if (runtime.isFocus) UIMgr.Ins.close("BattleShellView");
  }

  /** Calls `act` after each reconnect that finds no battle of this type: it may have been lost. Returns a function that stops this. */
  onMissedBattle(type: BattleType, act: () => void): () => void {
    return onReconnected(() => {
      if (!BattleModule.Ins.getRuntime(type)?.hasBattle()) act();
    });
  }

  // Empty on purpose: a type's config shows its battles, whether the feature's screen is open or not.

  onViewShow(_type: BattleType): void {}
  onViewHide(_type: BattleType): void {}
  updateBattle(): void {}

  /** Ends the battles of a screen, or the result, that was closed early or couldn't be loaded. */
  private onClose(_event: number, [name, failed]: [string, boolean?]): void {
    if (name === "BattleResultView" && failed) this.leaveResult(this.resultUuid);
    if (name !== "BattleShellView") return;
    const types = [...this.shownTypes];
    this.shownTypes.clear();
    for (const type of types) {
      const runtime = BattleModule.Ins.getRuntime(type);
      while (runtime?.hasBattle()) {
        const uuid = runtime.firstBattle();
        this.leaveWithoutResult(uuid);
        runtime.removeBattle(uuid);
      }
    }
  }

  private onBattle(_event: number, [uuid]: [string]): void {
    const { battleType } = BattleModule.Ins.getBattleByUUID(uuid)!;
    this.getRuntime(battleType).addBattle(uuid);
    this.dispatchEvent(battleType, uuid);
  }

  /** Removes battles from the front of the queue while `isOld` holds. */
  private drop(runtime: BattleRuntimeData, isOld: () => boolean): void {
    while (isOld()) {
      const uuid = runtime.firstBattle();
      runtime.removeBattle(uuid);
      BattleModule.Ins.removeBattle(uuid);
    }
  }
}
