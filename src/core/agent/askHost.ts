import { httpParams } from "@/extension/http/HttpMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { GameHttp } from "../http/GameHttp";
import { AgentConfig } from "./AgentConfig";
import type { HostType } from "./AgentEventType";

/** Sends a request to a web service of the publisher. `done` gets "" if it fails. */
export function askHost(host: HostType, record: Record<string, unknown>, done: (text: string) => void): void {
  if (!AgentConfig.Ins.getHost(host)) return done("");
  GameHttp.get(host, httpParams(record), (error, text) => {
    if (error) LogMgr.logWarning(String(record.action), error);
    done(error ? "" : text);
  });
}
