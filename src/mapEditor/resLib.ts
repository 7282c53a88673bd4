import { PopMgr } from "@/core/popMessage/PopMgr";
import { Bundle } from "@/engine/Bundle";
import { Prefab } from "@/engine/Prefab";
import { Dictionary } from "@/extension/basecore/Dictionary";

/** Loads all prefabs of a folder, by path. If there are none, it shows a notice and throws. */
export async function loadResLibFromDir(bundleName: string, dir: string): Promise<Dictionary<string, Prefab>> {
  const refuse = (text: string): never => {
    PopMgr.Ins.show(text);
    throw new Error(text);
  };
  const bundle = await Bundle.load(bundleName).catch(() => refuse(`不存在bundle：${bundleName}`));
  const loading = bundle.pathsIn(dir).map(async (path) => [path, await bundle.load(path, Prefab)] as const);
  const prefabs = await Promise.all(loading).catch(() => []);
  return prefabs.length ? Dictionary.of(prefabs) : refuse(`资源库目录不存在，或库中没有资源：${dir}`);
}
