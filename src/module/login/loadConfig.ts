import { ConifgParserEventType } from "@/config/parser/ConifgParserEventType";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { type Asset, BytesAsset, SpriteFrame } from "@/engine/assets";
import { Bundle, splitPath } from "@/engine/Bundle";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { files } from "@/platform/files";
import { renew, unpack } from "./loadTables";
import { loginPorts } from "./loginPorts";

/** One picture from each atlas that the main screen needs. */
const FIRST_PICTURES = [
  "resources/new_ui/common/common/red_dot", "hangup/new_ui/menu/bar", "battle/new_ui/level", "shuzhi/item/gold",
  "shuzhi/background/chapter_1",
];

const report = (type: ReportType): void => SDKMgr.Ins.nodeRecord(type);

/** Returns the address of the region's tables; undefined if the packaged ones are current. */
function remoteTables(): string | undefined {
  const { configNum, resHost } = AgentConfig.Ins;
  return configNum ? `${resHost}/config/${ZoneUtils.Ins.getZoneInfo().config}/config.${configNum}.bin` : undefined;
}

/** Prefetches what the game needs first, while the login screen is shown. Resolves to false where nothing can be prefetched. */
export async function prefetchAssets(): Promise<boolean> {
  const { fetchAhead } = files;
  if (!fetchAhead) return false;
  const tables = remoteTables();
  const pictures = FIRST_PICTURES.map(async (path) => fetchAhead((await Bundle.asset(path, SpriteFrame)).texture.url));
  await Promise.allSettled([tables && fetchAhead(tables), ...pictures]);
  return true;
}

/** Loads the tables for the region's version, or else the packaged ones. With `isPackaged`, it's these in any case. */
export function loadConfig(
  onProgress: (share: number) => void, onDone: (asset: BytesAsset) => void, onFailed: (fault: unknown) => void, isPackaged = false,
): void {
  report(ReportType.LoadConfig);
  const onLoaded = (error: unknown, asset: Asset | null): void => {
    if (error || !asset) onFailed(error);
    else startParseConfig(asset as BytesAsset, onProgress, onDone, onFailed);
  };
  const remote = isPackaged ? undefined : remoteTables();
  if (remote) ResourceManager.sInstance.loadRemote(remote, { ext: ".bin" }, onLoaded);
  else packagedTables().then((path) => ResourceManager.sInstance.load(path, BytesAsset, onLoaded), onFailed);
}

/** Returns the path of the packaged tables: the region's own, or else the shared ones. */
async function packagedTables(): Promise<string> {
  const regionPath = ResPathUtils.getConfigPath(`${ZoneUtils.Ins.getZoneInfo().config}/config`);
  const { bundleName, pathInBundle } = splitPath(regionPath);
  const bundle = await Bundle.load(bundleName);
  return bundle.has(pathInBundle) ? regionPath : ResPathUtils.getConfigPath("trunk/config");
}

function startParseConfig(
  asset: BytesAsset, onProgress: (share: number) => void, onDone: (asset: BytesAsset) => void, onFailed: (fault: unknown) => void,
): void {
  const fail = (fault: unknown, type: ReportType): void => {
    report(type);
    renew(asset);
    onFailed(fault);
  };
  report(ReportType.LoadConfigDone);
  try {
    const reader = unpack(asset);
    report(ReportType.LoadConfigZipDone);
    const parser = loginPorts.configParser();
    parser.addListener(ConifgParserEventType.Complete, () => {
      report(ReportType.ParseConfigComplete);
      onDone(asset);
    });
    parser.addListener(ConifgParserEventType.Progress, (_event, [share]) => onProgress(share));
    parser.addListener(ConifgParserEventType.ReadTabelError, (_event, [fault]) => fail(fault, ReportType.ParseConfigReadTabelError));
    parser.addListener(ConifgParserEventType.TsNotMatch, (_event, [fault]) => fail(fault, ReportType.ParseConfigTsNotMatch));
    report(ReportType.LoadConfigParserInid);
    parser.parse(reader);
    report(ReportType.ParseConfigStart);
  } catch (fault) {
    fail(fault, ReportType.ParseConfigReadTabelError);
  }
}
