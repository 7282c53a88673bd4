import { BaseView } from "@/core/view/BaseView";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { bind } from "@/extension/view/ResBase";
import { PrefabEffectBase } from "./PrefabEffectBase";

export enum CommonEffectViewArgTyep {
  spine = 0,
  prefab = 1,
}

export interface CommonEffect {
  type: CommonEffectViewArgTyep;
  path: string;
  /** Animation of a skeleton. */
  action?: string;
  /** Data for a prefab's effect. */
  data?: unknown;
}

/** Plays effects over all other screens, one after the other. If the current effect is requested again, it's updated instead. */
@RefClass
export class CommonEffectView extends bind(BaseView, { holder: Node, spine: GameSpine }) {
  static override readonly demo: CommonEffect = {
    type: CommonEffectViewArgTyep.prefab,
    path: "resources/prefabs/common/fight_up",
    data: { add: 1280, total: 21524 },
  };

  override skinName = "resources/prefabs/view/common/commonEffectView";
  override isBlockInputEvents = false;
  override isPlayDefaultCloseSound = false;
  override alwaysCache = true;
  private path = "";
  private readonly waiting: CommonEffect[] = [];
  private prefabLoadId = 0;

  override updateView(effect: CommonEffect): void {
    const currentEffect = this.ui.holder.getComponentInChildren(PrefabEffectBase);
    if (!this.path) this.begin(effect);
    else if (currentEffect && effect.path === this.path) currentEffect.playEffect(effect.data, this.playNext);
    else this.waiting.push(effect);
  }

  private readonly playNext = (): void => {
    const effect = this.waiting.shift();
    if (!effect) return this.close();
    this.clear();
    this.begin(effect);
  };

  private begin({ type, path, action = "", data }: CommonEffect): void {
    const { holder, spine } = this.ui;
    this.path = path;
    if (type === CommonEffectViewArgTyep.spine) {
      spine.source = path;
      spine.restart(action);
      spine.setCompleteListener(this.playNext);
      return;
    }
    this.prefabLoadId = ResourceManager.sInstance.load(path, Prefab, (_error, prefab) => {
      this.prefabLoadId = 0;
      if (!prefab) return this.playNext();
      const node = prefab.instantiate();
      holder.addChild(node);
      node.getComponent(PrefabEffectBase)!.playEffect(data, this.playNext);
    });
  }

  override onClose(): void {
    this.waiting.length = 0;
    this.clear();
  }

  private clear(): void {
    this.path = "";
    ResourceManager.sInstance.stopLoad(this.prefabLoadId);
    this.ui.spine.setCompleteListener();
    this.ui.spine.source = "";
    for (const node of [...this.ui.holder.children]) node.destroy();
  }
}
