import { FriendPetInteractLO } from "@/config/friend";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { PetReocrd_FriendPet_S2C as PetRecord } from "@/proxy/proto/FriendPetProto";
import { PlayerRow } from "../player/PlayerRow";

/** Row of a player's interaction with a pet. */
@RefClass
export class FriendPetMainPanelRecordItem extends bind(PlayerRow, { timeTxt: GameLabel }) {
  override setData(record: PetRecord): void {
    super.setData(record);
    const { id = 0, baseInfo = {}, dt = 0 } = record;
    this.showBaseInfo(baseInfo, i18n(FriendPetInteractLO.get(id)?.desc1 ?? ""));
    this.ui.timeTxt.string = TimerManager.Ins.getFormatBySecond5(dt);
  }
}
