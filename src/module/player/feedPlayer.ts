import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { GuideModule } from "../guide/GuideModule";
import { WalletModule } from "../wallet/WalletModule";
import { PlayerModule } from "./PlayerModule";

/** Hands the player's record to the controllers that hold it, at the start and after a reconnect; `updateModuleData` does the rest. */
export function feedPlayer({ playerInfo, guideInfo }: GetLoginGameCommonInfoR_LoginGame_S2C): void {
  const { info, playerVip, playerMoney } = playerInfo!;
  PlayerModule.Ins.onRequestPlayerInfo(info!);
  if (playerVip) PlayerModule.Ins.updateVipInfo(playerVip);
  WalletModule.Ins.updateForm(playerMoney!, false);
  GuideModule.Ins.updateGuideInfo(guideInfo);
}
