import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { unlockPorts } from "@/core/manager/UnlockMgr";
import { ins } from "@/extension/basecore/state";
import type { GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";

/** The player's guild. */
@MVCRegister
export class GuildModule extends BaseModule {
  static get Ins(): GuildModule {
    return ins(GuildModule);
  }

  /** None without a guild. */
  guildInfo: GuildBaseInfo_GameDef_S2C | undefined;

  get isJoinGuild(): boolean {
    return !!this.guildInfo;
  }
}

unlockPorts.guildLevel.fill(() => GuildModule.Ins.guildInfo?.level ?? 0);
