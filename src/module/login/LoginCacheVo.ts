import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";

const CACHE_KEY = "LoginCacheVo";

/** What the login screen remembers on the device. */
@RefClass
export class LoginCacheVo {
  /** 1: with the tutorial, 2: without it. */
  skipGuide = 1;

  static read(): LoginCacheVo {
    return UserCacheMgr.Ins.getGlobalData<LoginCacheVo>(CACHE_KEY) ?? new LoginCacheVo();
  }

  save(): void {
    UserCacheMgr.Ins.saveGlobalData(CACHE_KEY, this);
  }
}
