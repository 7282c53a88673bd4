import { md5 } from "js-md5";
import { port } from "@/extension/basecore/port";
import { type HttpCallback, HttpMgr, type HttpParams } from "@/extension/http/HttpMgr";
import { LogMgr } from "@/extension/log/LogMgr";
import { signingText } from "./signingText";

export enum GameHttpMethodType {
  Get = 0,
  Post = 1,
}

/** Data of the account session that requests need. */
export interface HttpSession {
  /** Signs the requests; never logged. */
  loginKey: string;
  osCode: string;
  platform: string;
  getHost(host: string): string | undefined;
}

export const httpSession = port((): HttpSession => ({ loginKey: "", osCode: "", platform: "", getHost: () => undefined }));

/** Signed requests to the account server and the publisher's web services. */
export const GameHttp = {
  get(host: string, params: HttpParams, callback?: HttpCallback): void {
    const { osCode, platform, getHost } = httpSession();
    const url = getHost(host);
    if (!url) return LogMgr.logError("host 不存在", host);
    const signedParams = params.clone();
    signedParams.remove("sign");
    signedParams.add("os_code", osCode);
    signedParams.add("platform", platform);
    signedParams.add("time", String(Date.now()));
    signedParams.add("sign", GameHttp.calSign(signedParams, GameHttpMethodType.Get));
    HttpMgr.Ins.get(url, callback, signedParams);
  },

  /** Signs the plain values, before they are encoded for the address. The method has no effect. */
  calSign(params: HttpParams, _method?: GameHttpMethodType): string {
    return md5(signingText(params) + httpSession().loginKey);
  },
};
