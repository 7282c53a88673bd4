import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import type { PlayerInfo_PlayerInfo_S2C, PlayerVip_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";

/** The player's own record. */
@RefClass
@MVCRegister
export class PlayerModule extends BaseModule {
  static get Ins(): PlayerModule {
    return ins(PlayerModule);
  }

  playerInfo: PlayerInfo_PlayerInfo_S2C | undefined;
  playerVip: PlayerVip_PlayerInfo_S2C | undefined;

  onRequestPlayerInfo(info: PlayerInfo_PlayerInfo_S2C): void {
    this.playerInfo = info;
  }

  updateVipInfo(vip: PlayerVip_PlayerInfo_S2C): void {
    this.playerVip = vip;
  }
}
