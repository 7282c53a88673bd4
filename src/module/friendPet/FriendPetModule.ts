import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  BroadcastRecord_FriendPet_S2C, CatchPetR_FriendPet_S2C, LikeCountInfo_FriendPet_S2C, PetInfo_FriendPet_S2C as PetInfo,
  PetMailInfo_FriendPet_S2C as Letter, PetReocrd_FriendPet_S2C, SelectPetInfo_FriendPet_S2C, TimesInfo_FriendPet_S2C,
  WorkEndP_FriendPet_S2C, WorkInfo_FriendPet_S2C, WorkNewRecordP_FriendPet_S2C,
} from "@/proxy/proto/FriendPetProto";
import { FriendPetIdentity_Friend_Enum as Identity, FriendPetMailStatus_Friend_Enum as Status } from "@/proxy/proto/FriendProto";
import { FriendPetProxy } from "@/proxy/proxy/FriendPetProxy";
import { battleKind } from "../battle/battleKind";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { IEntityData } from "../common/entites/BaseEntityDataLoader";
import { openScreen } from "../common/openScreen";
import { FriendModule } from "../friend/FriendModule";
import { ENERGY_ITEM } from "../friend/Homelands";
import { HangUpModule } from "../hangup/HangUpModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { FriendPetModuleEventType as Event } from "./FriendPetModuleEventType";
import { FriendPetUtil } from "./FriendPetUtil";
import { byCatchTime, type Pet, PetScenes } from "./PetScenes";

const myId = (): number => PlayerModule.Ins.playerId;

/** Players as pets of others: those that the player has caught, and the player's own master. */
@MVCRegister
export class FriendPetModule extends BaseModule {
  static get Ins(): FriendPetModule {
    return ins(FriendPetModule);
  }

  declare readonly events: Carries<Event, {
    [Event.PetListUpdate]: [pets: List<PetInfo>];
    [Event.PetMailListUpdate]: [letter?: Letter];
  }>;

  override readonly moduleId = Feature.FriendPet;
  override readonly isDaily = true;
  private readonly scenes = new PetScenes();

  override askData(): void {
    FriendPetProxy.Ins.GetFriendPetInfoRequest();
  }

  override onEnterGame(): void {
    const { FriendPet, FriendPetArrest, FriendPetInteract, FriendPetWorkReward, FriendPetNewMail } = NoticeType;
    NoticeMgr.Ins.setChildType(FriendPet, [FriendPetArrest, FriendPetInteract, FriendPetWorkReward]);
    NoticeMgr.Ins.registerCB(FriendPetArrest, this.isCanArrest, this, Feature.FriendPet);
    NoticeMgr.Ins.registerCB(FriendPetInteract, this.isPetCanInteract, this, Feature.FriendPet);
    NoticeMgr.Ins.registerCB(FriendPetWorkReward, this._checkWorkRewardRed, this, Feature.FriendPet);
    NoticeMgr.Ins.registerCB(FriendPetNewMail, this.isHaveNewMail, this, Feature.FriendHome);
    battleKind(BattleType.EBattleTypeFriend, { name: i18n("萌宠争夺"), bgPath: "battle/bg/jiayuan_bg_zdcj" });
    const celebrate = (uuid = this.wonBattle): void => {
      if (!uuid || uuid !== this.wonBattle) return;
      this.wonBattle = undefined;
      openScreen("FriendPetArrestSuccPanel");
    };
    BattleModule.Ins.addListener(BattleModuleEventType.BattleViewClose, (_event, [{ uuid }]) => celebrate(uuid), this);
    BattleMgr.Ins.onMissedBattle(BattleType.EBattleTypeFriend, celebrate);
    TimeMgr.Ins.callInterval(60, () => {
      if (this.scenes.change(myId())) this.dispatchEvent(Event.PetEffectUpdate);
    });
  }

  // Masters and pets

  master: PetInfo | undefined;
  /** In the order in which they were caught. */
  petInfos = new List<PetInfo>();
  timesInfo: TimesInfo_FriendPet_S2C | undefined;
  /** Gold that pets have earned today. */
  todayWorkReward = 0;
  /** What pets earn: gold. */
  workReward: Triple = [1, 2, 1];
  endWorkList = new List<WorkInfo_FriendPet_S2C>();
  /** Players who can be caught, and the time of the request for them. */
  selectList: readonly SelectPetInfo_FriendPet_S2C[] = [];
  selectPetListPullTime = 0;
  broadcastRecordList: readonly BroadcastRecord_FriendPet_S2C[] = [];
  likeCountInfo: LikeCountInfo_FriendPet_S2C | undefined;
  curCachePetInfo: PetInfo | undefined;
  records: readonly PetReocrd_FriendPet_S2C[] = [];
  blockRewardShow = false;
  /** Uuid of the battle that won a pet, until it has been shown. */
  private wonBattle: string | undefined;

  get identity(): Identity {
    if (this.master?.baseInfo) return Identity.Pet;
    return this.petInfos.length ? Identity.Master : Identity.Tourist;
  }

  get curInteractTimes(): number {
    return this.timesInfo?.interactTimes ?? 0;
  }

  get curAskHelpTimes(): number {
    return this.timesInfo?.askHelpTimes ?? 0;
  }

  get curArrestTimes(): number {
    return this.timesInfo?.catchTimes ?? 0;
  }

  get curRebelTimes(): number {
    return this.timesInfo?.rebelTimes ?? 0;
  }

  /** Stages to complete for each slot. */
  get petUnlockList(): List<number> {
    return List.of(ConfigMgr.getConstJson<number[]>("FriendPetSlots") ?? []);
  }

  get unlockPetSlotNum(): number {
    return [...this.petUnlockList].filter((stage) => HangUpModule.Ins.sectionId > stage).length;
  }

  /** Energy as an item. The bag doesn't contain it. */
  get powerItem(): IEntityData {
    return { type: Entity.EEntityTypeItem, code: ENERGY_ITEM };
  }

  get arrestPowerCost(): number {
    return ConfigMgr.getConstJson<number>("FriendPetCatchPower") ?? 0;
  }

  updateMasterInfo(master: PetInfo | undefined): void {
    this.master = master;
    this.dispatchEvent(Event.MasterUpdate);
  }

  updatePetInfos(pets?: Iterable<PetInfo>): void {
    this.petInfos = List.of(byCatchTime(pets));
    if (this.petInfos.length) this.scenes.keepOnly(myId(), [...this.petInfos]);
    for (const pet of this.petInfos) this.checkAddEffect(myId(), pet);
    NoticeMgr.Ins.updateNotice([NoticeType.FriendPetArrest, NoticeType.FriendPetWorkTimeMax]);
    this.dispatchEvent(Event.PetListUpdate, this.petInfos);
  }

  updateTimesInfo(timesInfo: TimesInfo_FriendPet_S2C | undefined): void {
    this.timesInfo = timesInfo;
    this.dispatchEvent(Event.TimesInfoUpdate);
  }

  updateTodayWorkReward(gold: number): void {
    this.todayWorkReward = gold;
    this.dispatchEvent(Event.PetTodayWorkRewardUpdate);
  }

  updateEndWorkList(works: Iterable<WorkInfo_FriendPet_S2C> = []): void {
    this.endWorkList = List.of(works);
    this.dispatchEvent(Event.EndWorkListUpdate);
  }

  onWorkEndPPush({ info }: WorkEndP_FriendPet_S2C): void {
    if (info) this.updateEndWorkList([...this.endWorkList, info]);
  }

  addInteractRecord({ record }: WorkNewRecordP_FriendPet_S2C): void {
    if (record) this.records = [record, ...this.records];
    this.dispatchEvent(Event.PetRecordListUpdate);
  }

  updateSelectList(players: Iterable<SelectPetInfo_FriendPet_S2C> = []): void {
    this.selectList = [...players];
    this.selectPetListPullTime = Date.now();
    this.dispatchEvent(Event.SelectPetListUpdate);
    this.dispatchEvent(Event.SelectPetListPullTimeUpdate);
  }

  updateBroadcasts(records: Iterable<BroadcastRecord_FriendPet_S2C> = [], likes?: LikeCountInfo_FriendPet_S2C): void {
    this.broadcastRecordList = [...records];
    this.dispatchEvent(Event.BroadcastListUpdate);
    this.updateLikes(likes);
  }

  updateLikes(likes: LikeCountInfo_FriendPet_S2C | undefined): void {
    this.likeCountInfo = likes;
    this.dispatchEvent(Event.LikeCountInfoUpdate);
  }

  /** Remembers a won battle, as the reply comes before its playback. */
  onCaught({ result, battleUuid }: CatchPetR_FriendPet_S2C): void {
    if ((result as Result) === Result.EBattleResultWin) this.wonBattle = battleUuid;
  }

  isCanArrest(): boolean {
    return this.petInfos.length < this.unlockPetSlotNum && FriendModule.Ins.power >= this.arrestPowerCost;
  }

  /** Pets can't be played with, so this dot never shows. */
  isPetCanInteract(): boolean {
    return false;
  }

  /** Pets work without a limit. */
  checkPetWorkTimeMaxRed(): boolean {
    return false;
  }

  _checkWorkRewardRed(): boolean {
    return this.endWorkList.length > 0;
  }

  checkBlockRewardShow(show: boolean): void {
    if (!show) this.blockRewardShow = true;
  }

  // Workplaces

  getPetWorkIndex(owner: number, pet: Pet): number | undefined {
    return this.scenes.indexOf(owner, pet);
  }

  getPetWorkBg(owner: number, pet: Pet): string {
    return this.scenes.sceneOf(owner, pet).bg;
  }

  getPetWorkModel(owner: number, pet: Pet): string {
    return this.scenes.sceneOf(owner, pet).model;
  }

  getPetWordModelPos(owner: number, pet: Pet): readonly [x: number, y: number] {
    return this.scenes.sceneOf(owner, pet).pos;
  }

  getPetWordModelFlipX(owner: number, pet: Pet): number {
    return this.scenes.sceneOf(owner, pet).flipX;
  }

  checkAddEffect(owner: number, pet: Pet | undefined): void {
    this.scenes.add(owner, pet);
  }

  clearEffect(owner: number, pet?: Pet): void {
    this.scenes.remove(owner, pet);
  }

  // Letters

  readonly mailDic = new Dictionary<string, Letter>();

  updateMailByList(letters: Iterable<Letter>, whole = false): void {
    if (whole) this.mailDic.clear();
    for (const letter of letters) this.mailDic.add(letter.uuid!, letter);
    this.dispatchEvent(Event.PetMailListUpdate);
  }

  /** Replaces a letter that has been read; without one, marks all as read. */
  onMailRead(letter: Letter | undefined): void {
    if (letter) {
      this.mailDic.add(letter.uuid!, letter);
    } else {
      for (const unreadLetter of this.mailDic.getValues()) unreadLetter.status = Status.Read;
    }
    this.dispatchEvent(Event.PetMailListUpdate, letter);
    this.dispatchEvent(Event.ReadPetMailRResponse);
  }

  delMailByList(uuids: Iterable<string>): void {
    for (const uuid of uuids) this.mailDic.remove(uuid);
    this.dispatchEvent(Event.PetMailListUpdate);
    this.dispatchEvent(Event.DelPetMailRResponse);
  }

  isHaveNewMail(): boolean {
    return this.mailDic.getValues().some(({ status }) => !status);
  }

  _clear(): void {
    Object.assign(this, {
      master: undefined, timesInfo: undefined, workReward: [1, 2, 1], todayWorkReward: 0, selectList: [], selectPetListPullTime: 0,
    });
    this.petInfos.clear();
    this.endWorkList.clear();
    this.scenes.clear();
    this.mailDic.clear();
    FriendPetUtil.clearCache();
  }
}
