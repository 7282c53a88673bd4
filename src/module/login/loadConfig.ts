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
import { unpack } from "./loadTables";
import { loginPorts } from "./loginPorts";

/** One picture from each atlas that the main screen needs. */
const FIRST = [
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
  const { fetchAhead: ask } = files;
  if (!ask) return false;
  const tables = remoteTables();
  const pictures = FIRST.map((path) => Bundle.asset(path, SpriteFrame).then(({ texture }) => ask(texture.url)));
  await Promise.allSettled([tables && ask(tables), ...pictures]);
  return true;
}

/** Loads the tables for the region's version, or else the packaged ones. */
export function loadConfig(progress: (share: number) => void, done: (asset: BytesAsset) => void, failed: (fault: unknown) => void): void {
  report(ReportType.LoadConfig);
  const loaded = (error: unknown, asset: Asset | null): void => {
    if (error || !asset) failed(error);
    else startParseConfig(asset as BytesAsset, progress, done, failed);
  };
  const remote = remoteTables();
  if (remote) ResourceManager.sInstance.loadRemote(remote, { ext: ".bin" }, loaded);
  else packagedTables().then((path) => ResourceManager.sInstance.load(path, BytesAsset, loaded), failed);
}

/** Returns the path of the packaged tables: the region's own, or else the shared ones. */
async function packagedTables(): Promise<string> {
  const [own, shared] = [ZoneUtils.Ins.getZoneInfo().config, "trunk"].map((folder) => ResPathUtils.getConfigPath(`${folder}/config`));
  const { bundleName, pathInBundle } = splitPath(own!);
  return (await Bundle.load(bundleName)).has(pathInBundle) ? own! : shared!;
}

function startParseConfig(
  asset: BytesAsset, progress: (share: number) => void, done: (asset: BytesAsset) => void, failed: (fault: unknown) => void,
): void {
  const fail = (fault: unknown, type: ReportType): void => {
    report(type);
    failed(fault);
  };
  report(ReportType.LoadConfigDone);
  try {
    const reader = unpack(asset);
    report(ReportType.LoadConfigZipDone);
    const parser = loginPorts.configParser();
    parser.addListener(ConifgParserEventType.Complete, () => {
      report(ReportType.ParseConfigComplete);
      done(asset);
    });
    parser.addListener(ConifgParserEventType.Progress, (_event, [share]) => progress(share));
    parser.addListener(ConifgParserEventType.ReadTabelError, (_event, [fault]) => fail(fault, ReportType.ParseConfigReadTabelError));
    parser.addListener(ConifgParserEventType.TsNotMatch, (_event, [fault]) => fail(fault, ReportType.ParseConfigTsNotMatch));
    report(ReportType.LoadConfigParserInid);
    parser.parse(reader);
    report(ReportType.ParseConfigStart);
  } catch (fault) {
    fail(fault, ReportType.ParseConfigReadTabelError);
  }
}
