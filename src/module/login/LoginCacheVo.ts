import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";

const CACHE_KEY = "LoginCacheVo";

/** What the login screen remembers on the device. */
@RefClass
export class LoginCacheVo {
  /** 2 plays without the tutorial. */
  skipGuide = 1;

  static read(): LoginCacheVo {
    return UserCacheMgr.Ins.getGlobalData<LoginCacheVo>(CACHE_KEY) ?? new LoginCacheVo();
  }

  save(): void {
    UserCacheMgr.Ins.saveGlobalData(CACHE_KEY, this);
  }
}
