import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { FriendPetIdentity_Friend_Enum as Identity } from "@/proxy/proto/FriendProto";
import type { BaseInfo_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { MasterInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { afterBattle } from "../battle/afterBattle";
import { openScreen } from "../common/openScreen";
import { askMaster } from "../friendPet/askMaster";
import { FriendPetModule } from "../friendPet/FriendPetModule";
import { FriendPetModuleEventType as PetEvent } from "../friendPet/FriendPetModuleEventType";
import { byCatchTime, type Pet, workModel } from "../friendPet/PetScenes";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { showPlayer } from "../player/showPlayer";
import { FriendEventType, FriendModule } from "./FriendModule";
import type { HomeVisit } from "./HomeVisit";

/** A pet at its work. */
@RefClass
export class HomelandPet extends bind(BaseComponent<Pet | undefined>, { model: GameSpine, lb_model_name: GameLabel }) {
  show(pet: Pet | undefined, workIndex: number): void {
    super.setData(pet);
    this.node.active = !!pet;
    if (!pet) return;
    this.ui.model.source = workModel(workIndex);
    this.ui.model.repeat("work");
    this.ui.lb_model_name.string = pet.baseInfo?.name ?? "";
  }
}

/** Widgets of the pets by the place where they work. */
const MODELS = ["model_01", "model_02", "model_03", "model_04", "model_05"] as const;

/** The pets that work in a homeland, its owner's master, and the letter box. */
@RefClass
export class HomelandPets extends bind(BaseComponent<HomeVisit>, {
  model_01: HomelandPet,
  model_02: HomelandPet,
  model_03: HomelandPet,
  model_04: HomelandPet,
  model_05: HomelandPet,
  master_playerHead_mask: GameButton,
  master_head: PlayerHeadDataComponent,
  no_master: GameSprite,
  master_pid_lb: GameLabel,
  pet_rp: Node,
  mail_box: GameButton,
  mail_tip_img: Node,
}) {
  private _otherMasterInfo: MasterInfo_PlayerInfo_S2C | undefined;
  private _otherPetsInfo: readonly Pet[] = [];
  /** Middle of the stroll, on the x-axis. */
  private strollCentre: number | undefined;

  override onEnable(): void {
    const { mail_box, master_playerHead_mask } = this.ui;
    const household = FriendPetModule.Ins;
    this.onPress(mail_box, () => {
      if (this.isMyHome) openScreen("FriendPetMailMainPanel");
      else PopMgr.Ins.show(i18n("无法查看他人的信件"));
    });
    this.onPress(master_playerHead_mask, this.openHousehold);
    for (const model of MODELS) this.onPress(this.ui[model], () => this.tapPet(this.ui[model].data));
    this.listen(FriendModule.Ins, FriendEventType.CAN_RECORD_UPDATE, this.showLetters);
    this.listen(household, PetEvent.PetMailListUpdate, this.showLetters);
    const showMaster = afterBattle(this, this.showMaster);
    this.listen(household, [PetEvent.MasterUpdate, PetEvent.PetRecordListUpdate, PetEvent.PetListUpdate], showMaster);
    this.listen(FriendModule.Ins, FriendEventType.POWER_INFO_UPDATE, showMaster);
    this.listen(household, PetEvent.PetListUpdate, afterBattle(this, () => {
      const caughtIds = Array.from(household.petInfos, ({ baseInfo }) => baseInfo?.playerId);
      this._otherPetsInfo = this._otherPetsInfo.filter(({ baseInfo }) => !caughtIds.includes(baseInfo?.playerId));
      this.showPets();
    }));
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onGetPublicPlayerMasterInfoR, (_event, [info, _playerId, asker]) => {
      if (asker !== this.data) return;
      this._otherMasterInfo = info;
      this.showMaster();
    });
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onGetPublicPlayerPetInfoR, (_event, [reply, _playerId, asker]) => {
      if (asker !== this.data) return;
      this._otherPetsInfo = byCatchTime(reply.publicPlayer).map(({ baseInfo, catchDt }) => ({ baseInfo, catchDt }));
      this.showPets();
    });
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PushAvatarPPush, this.requestData);
    this.stroll();
  }

  override onDisable(): void {
    stopTweens(this.ui.model_03.node);
  }

  /** Lets the pet in the middle walk to and fro. */
  private stroll(): void {
    const { node } = this.ui.model_03;
    this.strollCentre ??= node.x;
    tween(node).to(4, { x: this.strollCentre + 20 }).to(4, { x: this.strollCentre - 20 }).repeat().start();
  }

  override setData(visit: HomeVisit): void {
    super.setData(visit);
    this._otherMasterInfo = undefined;
    this._otherPetsInfo = [];
    this.showMaster();
    this.showPets();
    this.showLetters();
    this.requestData();
  }

  private get isMyHome(): boolean {
    return this.data?.playerId === PlayerModule.Ins.playerId;
  }

  private get master(): BaseInfo_GameDef_S2C | undefined {
    if (this.isMyHome) return FriendPetModule.Ins.master?.baseInfo;
    const { identity, publicPlayer } = this._otherMasterInfo ?? {};
    return (identity as Identity) === Identity.Pet ? publicPlayer?.baseInfo : undefined;
  }

  private get pets(): readonly Pet[] {
    return this.isMyHome ? [...FriendPetModule.Ins.petInfos] : this._otherPetsInfo;
  }

  /** Sends the visit along, to recognise late answers for a previous one. */
  private requestData(): void {
    if (!this.data || this.isMyHome) return;
    const { data, data: { playerId } } = this;
    askMaster(playerId, data);
    PlayerInfoProxy.Ins.GetPublicPlayerPetsRequest({ playerId }, [playerId, data as never]);
  }

  private showMaster(): void {
    if (!this.data) return;
    const { master_playerHead_mask, master_head, no_master, master_pid_lb, pet_rp } = this.ui;
    const { master } = this;
    master_head.node.active = !!master;
    no_master.node.active = !master;
    if (master) master_head.setData({ baseInfo: master, useAutoCB: () => this.openHousehold() });
    master_pid_lb.string = master ? `ID:${master.playerId}` : "";
    pet_rp.active = this.isMyHome && !!master && FriendPetModule.Ins.isCanArrest();
    UIUtils.wag(master_playerHead_mask.node, !master && UnlockMgr.Ins.checkPass(Feature.FriendPet).allow, 2);
  }

  private showPets(): void {
    if (!this.data) return;
    const household = FriendPetModule.Ins;
    const { pets, data: { playerId } } = this;
    const hasPlace = (pet: Pet): boolean => (household.getPetWorkIndex(playerId, pet) ?? -1) >= 0;
    if (!pets.every(hasPlace)) {
      household.clearEffect(playerId);
      for (const pet of pets) household.checkAddEffect(playerId, pet);
    }
    MODELS.forEach((model, workIndex) => {
      const worker = pets.find((pet) => household.getPetWorkIndex(playerId, pet) === workIndex);
      this.ui[model].show(worker, workIndex);
    });
  }

  private showLetters(): void {
    const { mail_tip_img, mail_box } = this.ui;
    mail_tip_img.active = this.isMyHome && (FriendPetModule.Ins.isHaveNewMail() || FriendModule.Ins.isHaveNewRecord());
    UIUtils.wag(mail_box.node, mail_tip_img.active);
  }

  private openHousehold(): void {
    if (!UnlockMgr.Ins.checkPass(Feature.FriendPet, true).allow) return;
    const { playerId } = this.data;
    openScreen("FriendPetMainPanel", { playerId, master: { baseInfo: this.master }, petInfos: this.pets, isOwn: this.isMyHome });
  }

  private tapPet(pet: Pet | undefined): void {
    const playerId = pet?.baseInfo?.playerId;
    if (!playerId) return;
    if (this.isMyHome) showPlayer(playerId, { blockArrest: false });
    else if (playerId === PlayerModule.Ins.playerId) PopMgr.Ins.show(i18n("不能抓捕自己"));
    else if (UnlockMgr.Ins.checkPass(Feature.FriendPet, true).allow) openScreen("FriendPetChallengePanel", { playerId });
  }
}
