import { fetchTexture } from "@/engine/assets";
import { Sprite } from "@/engine/components/Sprite";
import type { Node } from "@/engine/Node";
import { Phase, Stage } from "@/engine/Stage";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";

/** Seconds after which a screen appears without the missing pictures. */
const PATIENCE = 8;

/**
 * Calls back once all pictures and models of the nodes are loaded, including those that were set just now. Returns a function that stops
 * waiting. Without a renderer it calls back at once.
 */
export function whenWhole(nodes: readonly Node[], done: () => void, patience = PATIENCE): () => void {
  const fetch = fetchTexture.value;
  if (!fetch) {
    done();
    return () => {};
  }
  let [waited, fetching, drawn] = [0, false, false];
  const stop = Stage.Ins.on(Phase.LateUpdate, (dt) => {
    waited += dt;
    if (waited < patience) {
      if (fetching) return;
      const shown = nodes.flatMap((node) => [...node.getComponentsInChildren(Sprite), ...node.getComponentsInChildren(GameSpine)]);
      const seen = shown.filter((one) => one.enabledInHierarchy);
      const waits = seen.some((one) => (one instanceof GameSprite || one instanceof GameSpine) && one.isLoading);
      if (waits) return void (drawn = false);
      if (!drawn) {
        const textures = seen.flatMap((one) => (one instanceof Sprite ? (one.frame?.texture ?? []) : (one.skeletonData?.textures ?? [])));
        fetching = drawn = true;
        return void Promise.all([...new Set(textures)].map(fetch)).then(() => (fetching = false));
      }
    }
    stop();
    done();
  });
  return stop;
}
