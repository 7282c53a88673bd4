// The page battle.html: tries skills without login or server; with ?stage, heroes against a stage.
import { startBench } from "./bench";
import { Prefab } from "./engine/Prefab";
import { ResourceManager } from "./extension/resources/ResourceManager";

const scene = await startBench();
const form = new URLSearchParams(location.search).has("stage") ? "battle_ai_debug" : "battle_debug";
ResourceManager.sInstance.load(`battle/prefabs/debug/${form}`, Prefab, (error, prefab) => {
  if (prefab) scene.addChild(prefab.instantiate());
  else throw error;
});
