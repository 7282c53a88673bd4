import { ConifgParserEventType } from "@/config/parser/ConifgParserEventType";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { type Asset, BytesAsset } from "@/engine/assets";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { unpack } from "./loadTables";
import { loginPorts } from "./loginPorts";

const report = (type: ReportType): void => SDKMgr.Ins.nodeRecord(type);

/** Loads the game's tables of the region's version, or those that came with the client. */
export function loadConfig(progress: (share: number) => void, done: (asset: BytesAsset) => void, failed: (fault: unknown) => void): void {
  report(ReportType.LoadConfig);
  const { configNum, resHost } = AgentConfig.Ins;
  const { config } = ZoneUtils.Ins.getZoneInfo();
  const loaded = (error: unknown, asset: Asset | null): void => {
    if (error || !asset) failed(error);
    else startParseConfig(asset as BytesAsset, progress, done, failed);
  };
  if (configNum) ResourceManager.sInstance.loadRemote(`${resHost}/config/${config}/config.${configNum}.bin`, { ext: ".bin" }, loaded);
  else ResourceManager.sInstance.load(ResPathUtils.getConfigPath(`${config}/config`), BytesAsset, loaded);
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
