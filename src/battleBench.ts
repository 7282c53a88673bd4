// The page battle.html: tries skills without login or server; with ?stage, heroes against a stage.
import "./screens";
import { ConfigParser } from "./config/parser/ConfigParser";
import { PreloadConfigParser } from "./config/parser/PreloadConfigParser";
import { ResPathUtils } from "./core/utils/ResPathUtils";
import { Node } from "./engine/Node";
import { Prefab } from "./engine/Prefab";
import { startHost } from "./engine/render/host";
import { Phase, Stage } from "./engine/Stage";
import { ResourceManager } from "./extension/resources/ResourceManager";
import { TimeMgr } from "./extension/time/TimeMgr";
import { UpdateMgr } from "./extension/update/UpdateMgr";
import { loadTables } from "./module/login/loadTables";
import { Main } from "./module/login/Main";

await startHost(document.body);
document.body.classList.add("drawn");
const scene = new Node("bench");
Stage.Ins.run(scene);
Stage.Ins.on(Phase.Update, (dt) => UpdateMgr.Ins.onUpdate(dt));
void TimeMgr.Ins;
Main.prototype.initAudio();

const load = (path: string, parser: ConfigParser | PreloadConfigParser): Promise<void> =>
  new Promise((done, failed) => void loadTables(path, parser, (fault) => (fault ? failed(fault) : done())));
await load("login/config/trunk/preload_config", new PreloadConfigParser());
await load(ResPathUtils.getConfigPath("trunk/config"), new ConfigParser());
const form = new URLSearchParams(location.search).has("stage") ? "battle_ai_debug" : "battle_debug";
ResourceManager.sInstance.load(`battle/prefabs/debug/${form}`, Prefab, (error, prefab) => {
  if (prefab) scene.addChild(prefab.instantiate());
  else throw error;
});
