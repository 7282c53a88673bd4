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
  /** Of a skeleton. */
  action?: string;
  /** For a prefab's effect. */
  data?: unknown;
}

/** Plays an effect over whatever the player does. The same one again goes on where it stands. */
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
  private effectId = 0;

  override updateView({ type, path, action = "", data }: CommonEffect): void {
    const { holder, spine } = this.ui;
    const there = holder.getComponentInChildren(PrefabEffectBase);
    if (there && path === this.path) return there.playEffect(data, () => this.close());
    this.clear();
    this.path = path;
    if (type === CommonEffectViewArgTyep.spine) {
      spine.source = path;
      spine.play(action, false, true);
      spine.setCompleteListener(() => this.close());
      return;
    }
    this.effectId = ResourceManager.sInstance.load(path, Prefab, (_error, prefab) => {
      this.effectId = 0;
      if (!prefab) return this.close();
      const node = prefab.instantiate();
      holder.addChild(node);
      node.getComponent(PrefabEffectBase)!.playEffect(data, () => this.close());
    });
  }

  override onClose(): void {
    this.clear();
  }

  private clear(): void {
    ResourceManager.sInstance.stopLoad(this.effectId);
    this.ui.spine.setCompleteListener();
    this.ui.spine.source = "";
    for (const node of [...this.ui.holder.children]) node.destroy();
  }
}
