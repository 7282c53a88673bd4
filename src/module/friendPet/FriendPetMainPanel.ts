import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { HangUpLO } from "@/config/hangup";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { NumberFormatUtils, powerText } from "@/core/utils/NumberFormatUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { escapeRichText } from "@/engine/richText";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { textStyles } from "@/extension/game/textStyles";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { BaseInfo_GameDef_S2C as Player } from "@/proxy/proto/GameDefProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { hourlyGold } from "@/rules/goldHand";
import { afterBattle } from "../battle/afterBattle";
import { askFirst } from "../common/CommonTipsDialog";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { HangUpModule, HangUpModuleEventType } from "../hangup/HangUpModule";
import { findPlayer } from "../player/findPlayer";
import { PlayerHeadDataComponent } from "../player/PlayerHeadDataComponent";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { secondsAway, showPresence } from "../player/PlayerRow";
import { showPlayer } from "../player/showPlayer";
import { askMaster } from "./askMaster";
import { FriendPetModule } from "./FriendPetModule";
import { FriendPetModuleEventType as Event } from "./FriendPetModuleEventType";
import { FriendPetUtil } from "./FriendPetUtil";
import type { Pet } from "./PetScenes";
import { showEnergyCost } from "./showEnergyCost";

interface Slot {
  index: number;
  playerInfo?: Player;
  selected: boolean;
  unlock: boolean;
  /** Stage to complete to unlock the slot. */
  unlockId: number;
  noShowRed: boolean;
  onClick(slot: Slot): void;
}

/** Slot for a pet. */
@RefClass
export class FriendPetMainViewPetItem extends bind(BaseComponent<Slot>, {
  playerHeadCompNode: PlayerHeadDataComponent,
  tipsImg: GameSprite,
  identityImg: Node,
  identity_lb: GameLabel,
  arrowImg: Node,
  unlockTxt: GameLabel,
  redImg: Node,
  lock_img: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.onClick(this.data));
  }

  override setData(slot: Slot): void {
    super.setData(slot);
    const { playerInfo, selected, unlock, unlockId, noShowRed, onClick } = slot;
    const { ui } = this;
    ui.playerHeadCompNode.node.active = ui.identityImg.active = !!playerInfo;
    if (playerInfo) ui.playerHeadCompNode.setData({ baseInfo: playerInfo, useAutoCB: () => onClick(slot) });
    ui.tipsImg.node.active = !playerInfo && unlock;
    const isMaster = playerInfo?.playerId === FriendPetModule.Ins.master?.baseInfo?.playerId;
    ui.identity_lb.string = i18n(isMaster ? "主人" : "萌宠");
    ui.arrowImg.active = selected;
    ui.lock_img.active = !unlock;
    ui.unlockTxt.string = unlock ? "" : i18n`${unlockId}关解锁`;
    ui.redImg.active = !noShowRed && unlock && !playerInfo && FriendPetModule.Ins.isCanArrest();
  }
}

export interface Household {
  playerId: number;
  master?: { baseInfo?: Player };
  petInfos: Iterable<Pet>;
  isOwn: boolean;
}

/** The master and pets of the player, or of another one. */
@RefClass
export class FriendPetMainPanel extends bind(BasePanel, {
  title_tip_01: GameLabel,
  title_tip_02: GameLabel,
  master_playerHead_mask: PlayerHeadDataComponent,
  masterGroup: Node,
  masterName: GameLabel,
  masterFight: GameLabel,
  noMasterTips: Node,
  tribute: Node,
  upRewardImg: GameSprite,
  upRewardNum: GameLabel,
  rebelBtn: CommonButtonComponent,
  btn_conquer: CommonButtonComponent,
  petList: ListView,
  noPetImg: GameSprite,
  pet_model: GameSpine,
  topWorkInfoGroup: Node,
  curPetName: GameLabel,
  curPetFight: GameLabel,
  rewardIcon: GameSprite,
  rewardNum: GameLabel,
  online_tip_lb: GameLabel,
  releaseBtn: CommonButtonComponent,
  readBtn: CommonButtonComponent,
  robBtn: CommonButtonComponent,
  arrestBtn: ColorCostBtnComponent,
  arrestTips: Node,
  today: Node,
  todayRewardNum: GameLabel,
}) {
  static override readonly demo = (): Household => ({
    playerId: PlayerModule.Ins.playerId, petInfos: FriendPetModule.Ins.petInfos, isOwn: true,
  });

  override skinName = "friendPet/prefabs/friendPetMainPanel";
  private params!: Household;
  private selected = 0;
  /** Full data of the selected pet, which the list may lack. */
  private shownPlayer: Player = {};

  override addEvents(): void {
    const { rebelBtn, btn_conquer, releaseBtn, readBtn, robBtn, arrestBtn } = this.ui;
    const pets = FriendPetModule.Ins;
    this.listen(pets, Event.PetListUpdate, afterBattle(this, this.showPets));
    this.listen(pets, Event.MasterUpdate, afterBattle(this, this.showMaster));
    this.listen(pets, Event.PetEffectUpdate, this.showPet);
    this.listen(pets, Event.PetTodayWorkRewardUpdate, this.showToday);
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.showToday);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onGetPublicPlayerMasterInfoR, (_event, [info, playerId, asker]) => {
      if (asker !== this) return;
      const [earnings] = info?.gives ?? [];
      const gold = NumberFormatUtils.formatNumStyle1(earnings?.num ?? 0);
      if (playerId === this.params.playerId) this.ui.upRewardNum.string = gold;
      if (playerId === this.pet?.baseInfo?.playerId) this.ui.rewardNum.string = gold;
    });
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PushAvatarPPush, this.showMaster);
    this.onPress(rebelBtn, () => openScreen("FriendPetRebalPanel"));
    this.onPress(btn_conquer, this.conquer);
    this.onPress(releaseBtn, this.release);
    this.onPress(readBtn, () => {
      if (this.pet) showPlayer(this.pet.baseInfo!.playerId!, { blockArrest: false });
    });
    this.onPress(robBtn, () => {
      if (this.pet && FriendPetUtil.isFriendPetOpen({ baseInfo: this.shownPlayer })) this.challenge(this.pet.baseInfo);
    });
    this.onPress(arrestBtn, () => {
      if (this.pets.length >= pets.unlockPetSlotNum) PopMgr.Ins.show(i18n("萌宠位置已满"));
      else openScreen("FriendPetArrestPanel");
    });
    if (UnlockMgr.Ins.checkPass(Feature.FriendPet).allow) FriendPetProxy.Ins.GetFriendPetInfoRequest();
  }

  override updateView(params: Household): void {
    this.params = params;
    this.selected = 0;
    const { isOwn } = params;
    const { title_tip_01, title_tip_02, upRewardImg, rewardIcon, arrestBtn, today } = this.ui;
    title_tip_01.string = i18n(isOwn ? "我的主人" : "他的主人");
    title_tip_02.string = i18n(isOwn ? "我的萌宠" : "他的萌宠");
    const [type, code] = FriendPetModule.Ins.workReward;
    upRewardImg.source = rewardIcon.source = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
    arrestBtn.string = i18n("消耗体力");
    showEnergyCost(arrestBtn);
    today.active = isOwn;
    this.showMaster();
    this.showPets();
    this.showToday();
  }

  /** Own pets come from the module, so that changes show at once. */
  private get pets(): Pet[] {
    return [...(this.params.isOwn ? FriendPetModule.Ins.petInfos : this.params.petInfos)];
  }

  private get pet(): Pet | undefined {
    return this.pets[this.selected];
  }

  private get master(): Player | undefined {
    return this.params.isOwn ? FriendPetModule.Ins.master?.baseInfo : this.params.master?.baseInfo;
  }

  private showMaster(): void {
    const { ui, master, params } = this;
    ui.masterGroup.active = ui.tribute.active = !!master;
    ui.noMasterTips.active = !master;
    ui.rebelBtn.node.active = params.isOwn && !!master;
    const myPetIds = Array.from(FriendPetModule.Ins.petInfos, ({ baseInfo }) => baseInfo?.playerId);
    const isMineOrMe = master?.playerId === PlayerModule.Ins.playerId || myPetIds.includes(master?.playerId);
    ui.btn_conquer.node.active = !params.isOwn && !!master && !isMineOrMe;
    if (!master) return;
    ui.master_playerHead_mask.setData({ baseInfo: master });
    ui.masterName.string = master.name ?? "";
    ui.masterFight.string = powerText(master.fightCap);
    ui.upRewardNum.string = "0";
    askMaster(params.playerId, this);
  }

  private showPets(): void {
    const { isOwn } = this.params;
    const { pets } = this;
    this.ui.petList.dataProvider = [...FriendPetModule.Ins.petUnlockList].map((unlockId, index): Slot => ({
      index,
      playerInfo: pets[index]?.baseInfo,
      selected: index === this.selected,
      unlock: !isOwn || HangUpModule.Ins.sectionId > unlockId,
      unlockId,
      noShowRed: !isOwn,
      onClick: (slot) => this.select(slot),
    }));
    this.showPet();
  }

  private select({ index, unlock, unlockId }: Slot): void {
    if (!unlock) return PopMgr.Ins.show(i18n`通关${unlockId}关解锁`);
    if (index === this.selected) return;
    this.selected = index;
    this.showPets();
  }

  private showPet(): void {
    const { ui, pet, params: { isOwn, playerId } } = this;
    const pets = FriendPetModule.Ins;
    const { baseInfo = {} } = pet ?? {};
    ui.topWorkInfoGroup.active = ui.readBtn.node.active = ui.pet_model.node.active = !!pet;
    ui.releaseBtn.node.active = isOwn && !!pet;
    ui.robBtn.node.active = !isOwn && !!pet && baseInfo.playerId !== PlayerModule.Ins.playerId;
    ui.arrestBtn.node.active = isOwn && !pet;
    ui.arrestTips.active = !pet;
    ui.noPetImg.source = pets.getPetWorkBg(playerId, pet ?? {});
    showPresence(ui.online_tip_lb, baseInfo, (offlineSeconds) => {
      if (!pet) return "";
      return offlineSeconds ? i18n("离线：") + TimerManager.Ins.getFormatBySecond2(offlineSeconds) : i18n("在线");
    });
    if (secondsAway(baseInfo)) ui.online_tip_lb.node.color = textStyles.bad.color;
    if (!pet) return;
    const [modelX] = pets.getPetWordModelPos(playerId, pet);
    ui.pet_model.source = pets.getPetWorkModel(playerId, pet);
    ui.pet_model.repeat("work");
    ui.pet_model.node.x = modelX;
    ui.pet_model.node.scaleX = pets.getPetWordModelFlipX(playerId, pet) * 0.8;
    this.showPetInfo(baseInfo);
    findPlayer(this, baseInfo.playerId, (player) => this.showPetInfo(player.baseInfo), { maxAgeSeconds: 0 });
    ui.rewardNum.string = "0";
    askMaster(baseInfo.playerId!, this);
  }

  private showPetInfo(player: Player = {}): void {
    this.shownPlayer = player;
    this.ui.curPetName.string = player.name ?? "";
    this.ui.curPetFight.string = i18n("关卡:") + (player.riskLayer ?? 0);
  }

  /** Today's earnings, and the most that all unlocked slots can earn in a day. */
  private showToday(): void {
    const { todayWorkReward, unlockPetSlotNum } = FriendPetModule.Ins;
    const hours = ConfigMgr.getConstJson<number>("OnhookEarningsMax") ?? 1;
    const goldPerSlot = hourlyGold(HangUpLO.get(HangUpModule.Ins.sectionId || 1)) * hours;
    const maxGold = Math.floor(goldPerSlot * unlockPetSlotNum);
    this.ui.todayRewardNum.string = [todayWorkReward, maxGold].map((gold) => NumberFormatUtils.formatNumStyle1(gold)).join("/");
  }

  private challenge(player: Player | undefined): void {
    openScreen("FriendPetChallengePanel", { playerId: player?.playerId ?? 0 });
    this.close();
  }

  private conquer(): void {
    const { master } = this;
    if (!FriendPetUtil.isFriendPetOpen({ baseInfo: master })) return PopMgr.Ins.show(i18n("对方尚未解锁萌宠功能"));
    if (master?.playerId !== FriendPetModule.Ins.master?.baseInfo?.playerId) return this.challenge(master);
    openScreen("FriendPetRebalPanel");
    this.close();
  }

  private release(): void {
    const { playerId, name = "" } = this.pet?.baseInfo ?? {};
    const isDue = (): boolean => [...FriendPetModule.Ins.petInfos].some(({ baseInfo }) => baseInfo?.playerId === playerId);
    const commonTips = i18n`确定要放走${escapeRichText(name)}吗？`;
    askFirst({ commonTips, isDue }, () => FriendPetProxy.Ins.ReleasePetRequest({ playerId }));
  }
}
