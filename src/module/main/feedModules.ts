import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { BagModule } from "../bag/BagModule";
import { GuideModule } from "../guide/GuideModule";
import { PlayerModule } from "../player/PlayerModule";
import { WalletModule } from "../wallet/WalletModule";

/** Hands the player's data to the controllers that hold them, at the start and after a reconnect. */
export function feedModules(data: GetLoginGameCommonInfoR_LoginGame_S2C): void {
  const { info, playerVip, playerMoney } = data.playerInfo!;
  PlayerModule.Ins.onRequestPlayerInfo(info!);
  if (playerVip) PlayerModule.Ins.updateVipInfo(playerVip);
  WalletModule.Ins.updateForm(playerMoney!, false);
  BagModule.Ins.updateItemInfo(data.itemList);
  GuideModule.Ins.updateGuideInfo(data.guideInfo);
}
