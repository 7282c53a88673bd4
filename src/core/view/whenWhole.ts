import { fetchTexture } from "@/engine/assets";
import { Sprite } from "@/engine/components/Sprite";
import type { Node } from "@/engine/Node";
import { Phase, Stage } from "@/engine/Stage";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";

/** Seconds after which a screen appears without the missing pictures. */
const TIMEOUT_SECONDS = 8;

/**
 * Calls back once all pictures and models of the nodes are loaded, including those that were set just now. Returns a function that stops
 * waiting. Without a renderer it calls back at once.
 */
export function whenWhole(nodes: readonly Node[], done: () => void, timeoutSeconds = TIMEOUT_SECONDS): () => void {
  const fetch = fetchTexture.value;
  if (!fetch) {
    done();
    return () => {};
  }
  let waitedSeconds = 0;
  let isFetching = false;
  let hasFetched = false;
  const stop = Stage.Ins.on(Phase.LateUpdate, (dt) => {
    waitedSeconds += dt;
    if (waitedSeconds < timeoutSeconds) {
      if (isFetching) return;
      const pictures = nodes.flatMap((node) => [...node.getComponentsInChildren(Sprite), ...node.getComponentsInChildren(GameSpine)]);
      const visible = pictures.filter((picture) => picture.enabledInHierarchy);
      if (visible.some((picture) => (picture instanceof GameSprite || picture instanceof GameSpine) && picture.isLoading)) {
        hasFetched = false;
        return;
      }
      if (!hasFetched) {
        hasFetched = true;
        isFetching = true;
        void Promise.all([...new Set(visible.flatMap(texturesOf))].map(fetch)).then(() => {
          isFetching = false;
        });
        return;
      }
    }
    stop();
    done();
  });
  return stop;
}

const texturesOf = (picture: Sprite | GameSpine) =>
  picture instanceof Sprite ? (picture.frame?.texture ?? []) : (picture.skeletonData?.textures ?? []);
