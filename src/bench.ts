import "./screens";
import { ConfigParser } from "./config/parser/ConfigParser";
import { PreloadConfigParser } from "./config/parser/PreloadConfigParser";
import { ResPathUtils } from "./core/utils/ResPathUtils";
import { Node } from "./engine/Node";
import { startHost } from "./engine/render/host";
import { Phase, Stage } from "./engine/Stage";
import { TimeMgr } from "./extension/time/TimeMgr";
import { UpdateMgr } from "./extension/update/UpdateMgr";
import { loadTables } from "./module/login/loadTables";
import { Main } from "./module/login/Main";

/** An empty scene with all tables, for pages that try something without login or server. */
export async function startBench(): Promise<Node> {
  await startHost(document.body);
  document.body.classList.add("drawn");
  const scene = new Node("bench");
  Stage.Ins.run(scene);
  Stage.Ins.on(Phase.Update, (dt) => UpdateMgr.Ins.onUpdate(dt));
  Stage.Ins.on(Phase.LateUpdate, (dt) => UpdateMgr.Ins.onLateUpdate(dt));
  void TimeMgr.Ins;
  Main.prototype.initAudio();

  const load = (path: string, parser: ConfigParser | PreloadConfigParser): Promise<void> =>
    new Promise((resolve, reject) => {
      loadTables(path, parser, (error) => {
        if (error) reject(error);
        else resolve();
      });
    });
  await load("login/config/trunk/preload_config", new PreloadConfigParser());
  await load(ResPathUtils.getConfigPath("trunk/config"), new ConfigParser());
  return scene;
}
