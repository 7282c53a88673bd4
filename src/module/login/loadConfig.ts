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

/** One of each page that the main screen shows pictures of. */
const FIRST = [
  "resources/new_ui/common/common/red_dot", "hangup/new_ui/menu/bar", "battle/new_ui/level", "shuzhi/item/gold",
  "shuzhi/background/chapter_1",
];

const report = (type: ReportType): void => SDKMgr.Ins.nodeRecord(type);

/** Where the tables of the region's version stand; nowhere if those are right that came with the client. */
function remoteTables(): string | undefined {
  const { configNum, resHost } = AgentConfig.Ins;
  return configNum ? `${resHost}/config/${ZoneUtils.Ins.getZoneInfo().config}/config.${configNum}.bin` : undefined;
}

/** While the player looks at the login screen, what the game begins with is on its way. Answers whether there was anything to fetch. */
export async function fetchAhead(): Promise<boolean> {
  const { fetchAhead: ask } = files;
  if (!ask) return false;
  const tables = remoteTables();
  const pictures = FIRST.map((path) => Bundle.asset(path, SpriteFrame).then(({ texture }) => ask(texture.url)));
  await Promise.allSettled([tables && ask(tables), ...pictures]);
  return true;
}

/** Loads the game's tables of the region's version, or those that came with the client. */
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

/** What came with the client: the region's own tables, or those that all share. */
async function packagedTables(): Promise<string> {
  const [own, shared] = [ZoneUtils.Ins.getZoneInfo().config, "trunk"].map((folder) => ResPathUtils.getConfigPath(`${folder}/config`));
  const [bundle, path] = splitPath(own!);
  return (await Bundle.load(bundle)).has(path) ? own! : shared!;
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
