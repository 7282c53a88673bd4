import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { FriendPetIdentity_Friend_Enum as Identity } from "@/proxy/proto/FriendProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { MasterInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import type { CardTerms } from "../player/showPlayer";
import { askMaster } from "./askMaster";
import { FriendPetModule } from "./FriendPetModule";
import { FriendPetUtil } from "./FriendPetUtil";

export interface PetOwnerData extends CardTerms {
  playerId: number;
  /** Once known. */
  baseInfo?: BaseInfo_GameDef_S2C;
  /** Closes the player's card. */
  close(): void;
}

/** Part of a player's card: shows their master, with a button to catch the pet or to rebel. */
@RefClass
export class PetOwner extends bind(BaseComponent<PetOwnerData>, {
  owner_none: Node,
  owner_group: Node,
  owner_head: PlayerHeadDataComponent,
  owner_name: GameLabel,
  owner_icon: GameSprite,
  owner_num: GameLabel,
  pet_img: GameSprite,
  btn_pet: CommonButtonComponent,
}) {
  private requestedPlayer = 0;

  override onEnable(): void {
    this.requestedPlayer = 0;
    this.onPress(this.ui.btn_pet, this.catchOrRebel);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onGetPublicPlayerMasterInfoR, (_event, [info, playerId, asker]) => {
      if (asker === this && playerId === this.data.playerId) this.show(info);
    });
  }

  override setData(data: PetOwnerData): void {
    super.setData(data);
    const { playerId } = data;
    this.node.active = UnlockMgr.Ins.checkPass(Feature.FriendPet).allow;
    if (!this.node.active || playerId === this.requestedPlayer) return;
    this.requestedPlayer = playerId;
    this.show(undefined);
    this.ui.owner_none.active = false;
    askMaster(playerId, this);
  }

  private get isMe(): boolean {
    return this.data.playerId === PlayerModule.Ins.playerId;
  }

  private show({ identity, publicPlayer, gives }: MasterInfo_PlayerInfo_S2C = {}): void {
    const { owner_none, owner_group, owner_head, owner_name, owner_icon, owner_num, pet_img, btn_pet } = this.ui;
    const isPet = (identity as Identity) === Identity.Pet;
    const master = publicPlayer?.baseInfo;
    owner_none.active = !isPet;
    owner_group.active = isPet;
    btn_pet.node.active = isPet ? master?.playerId !== PlayerModule.Ins.playerId : !this.isMe;
    pet_img.source = btn_pet.node.active ? `friend/new_ui/jy_btn_${isPet ? "fanpan" : "zhuabu"}` : "";
    if (!isPet) {
      btn_pet.string = i18n("抓捕");
      return;
    }
    btn_pet.string = i18n(this.isMe ? "反叛" : "抢夺");
    const [type, code] = FriendPetModule.Ins.workReward;
    const [earnings] = gives ?? [];
    owner_head.setData({ baseInfo: master });
    owner_name.string = master?.name ?? "";
    owner_icon.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    owner_num.string = NumberFormatUtils.formatNumStyle1(earnings?.num ?? 0);
  }

  private catchOrRebel(): void {
    const { playerId, baseInfo, blockArrest, blockArrestTips, close } = this.data;
    if (this.isMe) {
      openScreen("FriendPetRebalPanel");
      return close();
    }
    if (blockArrest) return PopMgr.Ins.show(i18n(blockArrestTips || "排位赛内无法抓捕萌宠"));
    if (!baseInfo) return PopMgr.Ins.show(i18n("请稍候"));
    if (!FriendPetUtil.isFriendPetOpen({ baseInfo })) return PopMgr.Ins.show(i18n("对方尚未解锁萌宠功能"));
    if (playerId === FriendPetModule.Ins.master?.baseInfo?.playerId) openScreen("FriendPetRebalPanel");
    else openScreen("FriendPetChallengePanel", { playerId });
    close();
  }
}
