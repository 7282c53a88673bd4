import { UIMgr } from "@/core/manager/UIMgr";
import { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { Phase, Stage } from "@/engine/Stage";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { files } from "@/platform/files";
import { readAsset } from "./client";

/** Starts the view manager on an empty scene, with the packed assets and the test's own prefabs as "test/NAME". */
export function startViews(prefabs: Record<string, NodeData> = {}): UIMgr {
  const index = { files: Object.fromEntries(Object.keys(prefabs).map((name) => [name, "json"])), textures: [], frames: {} };
  const own: Record<string, object> = { "test/index.json": index };
  for (const [name, data] of Object.entries(prefabs)) own[`test/${name}.json`] = data;
  const read = async (address: string): Promise<Uint8Array> =>
    own[address] ? new TextEncoder().encode(JSON.stringify(own[address])) : readAsset(address);
  files.use({ read, url: (address) => address });
  const scene = new Node("main");
  Stage.Ins.run(scene);
  Stage.Ins.on(Phase.Update, (dt) => UpdateMgr.Ins.onUpdate(dt));
  UIMgr.Ins.init(scene, "prefabs/view/", 720, 1280, 5);
  return UIMgr.Ins;
}
