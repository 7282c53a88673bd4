import { FishLO } from "@/config/fishing";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";

const PACE = { calm: 1, wild: 3 };

/** Model of a fish, set by the fish's code. */
@RefClass
export class FishModelComponent extends BaseComponent<number> {
  code = 0;
  private onLoaded: (() => void) | undefined;

  get spine(): GameSpine {
    return this.getComponent(GameSpine) ?? this.node.addComponent(GameSpine);
  }

  override get data(): number {
    return this.code;
  }

  override set data(code: number) {
    if (code === this.code) return;
    this.code = code;
    const model = FishLO.get(code)?.model;
    if (!model) return;
    const { spine } = this;
    spine.setLoadCompletedHandle(() => this.onModel());
    spine.source = ResPathUtils.getSkeletonPath(model);
    // The model begins to move once it's loaded.
    spine.play("");
  }

  /** Callback for the next model that is loaded, called once. */
  set loadCompletedHandle(callback: () => void) {
    this.onLoaded = callback;
  }

  private onModel(): void {
    const { onLoaded } = this;
    this.onLoaded = undefined;
    onLoaded?.();
    this.spine.repeat("daiji");
  }

  struggle(): void {
    this.spine.timeScale = PACE.wild;
  }

  swimm(): void {
    this.spine.timeScale = PACE.calm;
  }

  reset(): void {
    this.spine.timeScale = PACE.calm;
    this.spine.removeLoadCompletedHandle();
    this.spine.reset();
    this.code = 0;
  }

  override onDisable(): void {
    this.onLoaded = undefined;
  }
}
