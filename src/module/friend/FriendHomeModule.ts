import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { PlayerModule } from "../player/PlayerModule";

/** Requests the data of the player's homeland, which unlocks later than friends. */
@MVCRegister
export class FriendHomeModule extends BaseModule {
  static get Ins(): FriendHomeModule {
    return ins(FriendHomeModule);
  }

  override readonly moduleId = Feature.FriendHome;
  override readonly isDaily = true;

  override askData(): void {
    FriendProxy.Ins.GetFriendPetCanInfoRequest();
    const request = { playerId: PlayerModule.Ins.playerId };
    FriendProxy.Ins.GetDisturbInfoRequest(request, [request]);
    FriendProxy.Ins.GetCanRecordsRequest();
    FriendPetProxy.Ins.GetPetMailListRequest();
  }
}
