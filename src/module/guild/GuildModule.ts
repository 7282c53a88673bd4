import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { unlockPorts } from "@/core/manager/UnlockMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import type { GuildBaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { GuildProxy } from "@/proxy/proxy/GuildProxy";

export enum GuildModuleEventType {
  /** The player has joined a guild or left it. */
  GuildPlayerGuildUpdate = 0,
}

/** The player's guild. */
@MVCRegister
export class GuildModule extends BaseModule {
  static get Ins(): GuildModule {
    return ins(GuildModule);
  }

  declare readonly events: Carries<GuildModuleEventType>;

  private info: GuildBaseInfo_GameDef_S2C | undefined;

  /** None without a guild. */
  get guildInfo(): GuildBaseInfo_GameDef_S2C | undefined {
    return this.info;
  }

  set guildInfo(info: GuildBaseInfo_GameDef_S2C | undefined) {
    const wasMember = this.isJoinGuild;
    this.info = info;
    if (wasMember !== this.isJoinGuild) this.dispatchEvent(GuildModuleEventType.GuildPlayerGuildUpdate);
  }

  override askData(): void {
    GuildProxy.Ins.GetPlayerGuildRequest();
  }

  get isJoinGuild(): boolean {
    return !!this.info;
  }
}

unlockPorts.guildLevel.fill(() => GuildModule.Ins.guildInfo?.level ?? 0);
