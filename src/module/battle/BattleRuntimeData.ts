import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { BaseLog } from "@/extension/log/BaseLog";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { BattleFrame } from "./BattleFrame";
import { BattleModule } from "./BattleModule";
import { BattleModuleConfig } from "./vos/BattleModuleConfig";

/** Queue of one type's battles (uuids in order of arrival), and the frame that plays them. */
export class BattleRuntimeData extends BaseLog {
  /** Whether a screen shows the frame. */
  isFocus = false;
  heroNum = 0;
  frame: BattleFrame | undefined;
  private readonly queue = new List<string>();
  private place: { parent: Node; isShown: boolean } | undefined;
  /** By path: the negated load id while it loads, then true. */
  private readonly assets = new Map<string, number | true>();
  private done: (() => void) | undefined;

  constructor(readonly battleType: BattleType) {
    super();
  }

  // The queue

  addBattle(uuid: string): void {
    this.queue.remove(uuid);
    this.queue.add(uuid);
  }

  removeBattle(uuid: string): void {
    this.queue.remove(uuid);
  }

  firstBattle(): string {
    return this.queue.get(0) ?? "";
  }

  nextBattle(): string {
    return this.queue.get(1) ?? "";
  }

  lastBattle(): string {
    return this.queue.get(this.queue.length - 1) ?? "";
  }

  hasBattle(): boolean {
    return this.queue.length > 0;
  }

  // The frame

  get viewInitDone(): boolean {
    return !!this.frame?.isInitUI;
  }

  get isLoaded(): boolean {
    return this.viewInitDone;
  }

  get isInBattle(): boolean {
    return !!this.frame?.isBattling;
  }

  /** Calls back once, either at once or when everything has loaded. */
  startLoadResource(done: () => void): void {
    if (BattleModule.Ins.isSceneless) {
      this.build();
      return done();
    }
    this.done = done;
    if (this.assets.size) return;
    const { viewPrefab } = this.config;
    const id = ResourceManager.sInstance.load(viewPrefab, Prefab, (error, prefab) => {
      try {
        if (!prefab) throw error;
        this.build(prefab);
      } catch (reason) {
        // Drops the battles, as nothing can show them.
        this.logError(viewPrefab, reason);
        this.assets.clear();
        return this.dropBattles();
      }
      this.setAssetLoaded(viewPrefab);
    });
    this.assets.set(viewPrefab, -id);
  }

  stopLoadResource(): void {
    this.done = undefined;
    for (const [key, id] of this.assets) {
      if (id === true) continue;
      ResourceManager.sInstance.stopLoad(-id);
      this.assets.delete(key);
    }
  }

  setAssetLoaded(key: string): void {
    if (typeof this.assets.get(key) === "number") this.assets.set(key, true);
    if ([...this.assets.values()].some((id) => id !== true)) return;
    const { done } = this;
    this.done = undefined;
    done?.();
  }

  /** Plays the first battle of the queue, unless it plays already. */
  start(): void {
    if (this.hasBattle()) this.frame?.start(this.firstBattle());
  }

  replay(): void {
    this.frame?.reset();
    this.start();
  }

  reset(): void {
    this.frame?.reset();
  }

  /** Moves the frame to `parent`, now or once it has been built. */
  setLayer(parent: Node, isShown: boolean): void {
    this.place = { parent, isShown };
    this.frame?.setParent(parent, isShown);
  }

  /** Also drops the waiting battles. */
  destory(): void {
    this.stopLoadResource();
    this.frame?.destroy();
    this.frame = undefined;
    this.assets.clear();
    BattleModule.Ins.removeRuntime(this.battleType);
    this.dropBattles();
  }

  private dropBattles(): void {
    const battles = this.queue.getArray();
    this.queue.clear();
    for (const uuid of battles) BattleModule.Ins.removeBattle(uuid);
  }

  private get config(): BattleModuleConfig {
    return BattleModule.Ins.getConfig(this.battleType) ?? new BattleModuleConfig();
  }

  private build(prefab?: Prefab): void {
    const { frameClass, viewPrefab } = this.config;
    const Frame = ClassUtils.getClass<BattleFrame>(frameClass);
    if (!Frame) throw new Error(`no battle frame is named ${frameClass}`);
    this.frame = new Frame();
    this.frame.init(this.battleType, viewPrefab, prefab);
    if (this.place) this.frame.setParent(this.place.parent, this.place.isShown);
  }
}
