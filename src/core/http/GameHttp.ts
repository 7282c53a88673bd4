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

/** Requests to the account server and the publisher's web services. */
export const GameHttp = {
  /** Sends a signed request. */
  get(host: string, params: HttpParams, callback?: HttpCallback): void {
    const { osCode, platform } = httpSession();
    const signedParams = params.clone();
    signedParams.remove("sign");
    signedParams.add("os_code", osCode);
    signedParams.add("platform", platform);
    signedParams.add("time", String(Date.now()));
    signedParams.add("sign", GameHttp.calSign(signedParams, GameHttpMethodType.Get));
    GameHttp.send(host, signedParams, callback);
  },

  /** Sends a request as it is. Returns false, and never calls back, if the host has no address. */
  send(host: string, params: HttpParams, callback?: HttpCallback): boolean {
    const url = httpSession().getHost(host);
    if (url) HttpMgr.Ins.get(url, callback, params);
    else LogMgr.logError("host 不存在", host);
    return !!url;
  },

  /** Signs the plain values, before they are encoded for the address. The method has no effect. */
  calSign(params: HttpParams, _method?: GameHttpMethodType): string {
    return md5(signingText(params) + httpSession().loginKey);
  },
};
