import { HangUpChapterLO, HangUpCreepLO, HangUpLO, HangUpTurretLO } from "@/config/hangup";
import { SummonerEmojiLO } from "@/config/summoner";
import { ADV_FUNTION_NAME, ON_SHOW_DATA_TYPE } from "@/core/constant/ClientEnum";
import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr, unlockPorts } from "@/core/manager/UnlockMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { SDKMgr, SDKMgrEvents } from "@/core/utils/SDKMgr";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { ExclusiveGroup, MutuallyExclusiveViewOrder, UILayerType } from "@/extension/view/ViewEnums";
import { App } from "@/platform/app";
import { EBattleResult_Battle_Enum as Result, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Module, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import type {
  ChallengeInfo_HangUpSystem_S2C,
  DealOfflineHangUpR_HangUpSystem_S2C,
  HangUpInfo_HangUpSystem_S2C,
  TurretInfo_HangUpSystem_S2C,
} from "@/proxy/proto/HangUpSystemProto";
import { HangUpSystemProxy } from "@/proxy/proxy/HangUpSystemProxy";
import { AI_TORCH_ENTITY_ID, BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import { BattleUserCmdMgr } from "../battle/BattleUserCmdMgr";
import { BattleUtils } from "../battle/utils/BattleUtils";
import { BattleModuleConfig } from "../battle/vos/BattleModuleConfig";
import { CommonModule } from "../common/CommonModule";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { EntityDataParser } from "../common/entites/EntityDataParser";
import { hasScreen, openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerModule, SummonerModuleEventType, tapBonus } from "../summoner/SummonerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { HangUpModuleEventType } from "./HangUpModuleEventType";
import { attackersLives, emojiAttributes, HangUpBattleType, prepareRound, roundType, torchEntity } from "./idleRounds";

export { HangUpModuleEventType };

const BATTLE = BattleType.EBattleTypeHangUpSystem;
/** Seconds without a tap after which the player has stopped tapping. */
const CLICK_IDLE_TIME = 2;
/** Seconds that the next battle may take to come, and that one may last. */
const PATIENCE = 30;
const LONGEST_BATTLE = 600;
/** Seconds from the announcement of a passed chapter to its picture, and to the report. */
const [PICTURE_DELAY, REPORT_DELAY] = [0.1, 0.4];
const AUTO_TORCH = 0.1;

/** The idle battle under way. */
class HangupBattleData {
  uuid = "";
  startDt = 0;
  /** Seconds that none has been under way. */
  timeout = 0;

  reset(): void {
    Object.assign(this, { uuid: "", startDt: 0, timeout: 0 });
  }
}

class HangupCacheVo {
  /** The last chapter boss beaten on this device. */
  passSectionID = 0;
}

/** Nothing stays open over the battle. */
function jumpToHangUpView(): void {
  UIMgr.Ins.closeAllViewAndPanel();
  CommonModule.Ins.switchMainState(Module.Risk, true);
}
const jumpToHangUpOffLineRewardView = (): void => openScreen("HangupOfflineRewardView");
const jumpToRankView = (): void => openScreen("CommonRankAndRewardPanel", { configName: "GuajiRankView" });

/** The idle stages: one short battle after the other, whatever else the player does. */
@MVCRegister
export class HangUpModule extends BaseModule {
  static get Ins(): HangUpModule {
    return ins(HangUpModule);
  }

  /** None before the server has told. */
  challengeInfo: ChallengeInfo_HangUpSystem_S2C | undefined;
  hangupInfo: HangUpInfo_HangUpSystem_S2C | undefined;
  readonly battleData = new HangupBattleData();
  /** For developers: battles are shown again in place of being reported. */
  debugReplay = false;
  viewOnForce = false;
  /** What activated faces add to a tap. */
  clickAttackAdd = 0;
  /** Where the torch stands in the battle under way. */
  rolePos: Vec3 = { x: 0, y: 0, z: 0 };
  /** The turret that burns, 0 for none. */
  torochEnableCode = 0;
  private hasTorchItem = false;
  private emojiWaits = false;
  private taps = 0;
  private lastTap = -CLICK_IDLE_TIME;
  private idleTimer = 0;
  private turretTimer = 0;
  private autoTimer = 0;
  private tapReported = false;

  get sectionId(): number {
    return this.challengeInfo?.sectionId ?? 0;
  }

  override onLoginData({ challengeInfo }: LoginData): void {
    if (challengeInfo) this.updateChallengeInfo(challengeInfo);
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Module.HangUpSystem, jumpToHangUpView);
    JumpMgr.Ins.addModuleJumpConfig(Module.HangUpSystemEarn, jumpToHangUpOffLineRewardView);
    JumpMgr.Ins.addModuleJumpConfig(Module.Ranking, jumpToRankView);
    NoticeMgr.Ins.setChildType(NoticeType.HangupEmoji, [NoticeType.HangupEmojiLock]);
    NoticeMgr.Ins.registerCB(NoticeType.HangupEmojiLock, this.checkEmojiRed, this);
    NoticeMgr.Ins.registerCB(NoticeType.HangupAchievementRewards, this.checkHangupAchievementRewards, this);
    const config = new BattleModuleConfig();
    config.openView = () => this.dispatchEvent(HangUpModuleEventType.BattleStart);
    config.closeView = () => {};
    config.openResultView = (uuid) => this.openResultView(uuid);
    BattleModule.Ins.setConfig(BATTLE, config);
    BattleMgr.Ins.addListener(BATTLE, this.battleRecived, this);
    BagModule.Ins.addListener(BagModuleEventType.Update, this.bagItemUpdate, this);
    SummonerModule.Ins.addListener(SummonerModuleEventType.SummonerInfoUpdate, this.sendBattleTorchCmd, this);
    UpdateMgr.Ins.addUpdateHandler(this);
    UIMgr.Ins.addMutuallyExclusive(
      ExclusiveGroup.Group1, ["HangupBattleOfflineRewardView"], MutuallyExclusiveViewOrder.HangupBattleOfflineRewardView,
    );
    SDKMgr.Ins.addListener(SDKMgrEvents.AdWatchDone, this._advPlayFinish, this);
    App.Ins.on("hide", () => HangUpSystemProxy.Ins.RequestStopTurretRequest());
    App.Ins.on("show", () => HangUpSystemProxy.Ins.RequestStartTurretRequest());
  }

  override askData(): void {
    HangUpSystemProxy.Ins.GetHangUpInfoRequest();
    HangUpSystemProxy.Ins.DealOfflineHangUpRequest();
    this.challenge();
  }

  // The stage

  updateChallengeInfo(info: ChallengeInfo_HangUpSystem_S2C): void {
    if (SocketMgr.Ins.contained) return;
    const before = this.sectionId;
    this.challengeInfo = info;
    if (this.sectionId !== before) NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.ChallengeLevel, before);
    UnlockMgr.Ins.clearCacheByType([UnlockType.HangUpSection]);
    this.checkTurret();
    this.dispatchEvent(HangUpModuleEventType.ChallengeInfoUpdate);
    CommonModule.Ins.updateWaitShowModuleByType([UnlockType.HangUpSection]);
    this.dispatchEvent(HangUpModuleEventType.TurretInfoUpdate);
    NoticeMgr.Ins.updateNotice(NoticeType.HangupAchievementRewards);
    this.dispatchEvent(HangUpModuleEventType.UpdateBtns);
    this.updateSummonerAttackAdd();
    SDKMgr.Ins.SaveOpenContextData();
  }

  updateHangupInfo(info: HangUpInfo_HangUpSystem_S2C): void {
    this.hangupInfo = info;
    this.updateSummonerAttackAdd();
    this.dispatchEvent(HangUpModuleEventType.InfoUpdate);
  }

  getRoundType(section: number, round: number): HangUpBattleType {
    return roundType(section, round, HangUpLO.get(section)?.round?.length ?? 0);
  }

  isBossBattle(section: number, round: number): boolean {
    return this.getRoundType(section, round) === HangUpBattleType.ChapterBoss;
  }

  /** The first section whose achievement has still to be claimed, 0 when none is left. */
  getNextRewardSectionID(): number {
    const { targeted } = this.challengeInfo ?? {};
    const open = ({ id, achieveRewards }: HangUpLO): boolean => !!achieveRewards.length && !targeted?.contains(id);
    return HangUpLO.store.getValues().getArray().find(open)?.id ?? 0;
  }

  checkHangupAchievementRewards(): boolean {
    return false;
  }

  openAdventureMainView(): void {}

  /** Away, the team has passed sections by itself. */
  dealOfflineReward(reply: DealOfflineHangUpR_HangUpSystem_S2C): void {
    EntityDataParser.Ins.handleClientRewardAndCost(reply.clientReward, undefined, false);
    if (!reply.clientReward || !reply.sectionId) return;
    openScreen("HangupBattleOfflineRewardView", { s2c: reply, curSectionID: this.sectionId });
  }

  /** A watched ad pays, whether its screen still stands or not. */
  private _advPlayFinish(_event: number, [ad]: EventArgs): void {
    if (ad.ad_position === ADV_FUNTION_NAME.HangupReward) HangUpSystemProxy.Ins.GetADHangUpRewardsRequest();
  }

  // Battles

  challenge(): void {
    HangUpSystemProxy.Ins.ChallengeRequest();
  }

  /** The server has sent a battle. */
  battleRecived(_type: number, [uuid]: EventArgs): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    const { challengeInfo } = this;
    const section = HangUpLO.get(this.sectionId);
    if (!battle || !section || !challengeInfo) return;
    const { round = 1, turretList } = challengeInfo;
    if (this.sectionId === 1 && round === 1) SDKMgr.Ins.nodeRecord(ReportType.Challenge1_1);
    this.battleData.reset();
    Object.assign(this.battleData, { uuid, startDt: TimeMgr.Ins.timestamp });
    if (section.sectionType) this.bagItemUpdate();
    const torch = torchEntity({
      battleType: BATTLE,
      playerId: PlayerModule.Ins.playerInfo?.playerId ?? 0,
      code: this.torochEnableCode,
      attack: SummonerModule.Ins.clickAttack,
      endTime: turretList?.endDt ?? 0,
      emoji: this.hangupInfo?.emoji ?? 0,
      visible: UnlockMgr.Ins.checkPass(Module.HangUpSystemTurret).allow,
      dermaCode: SummonerModule.Ins.info?.dermaCode ?? 0,
      model: SummonerUtils.getSummonerModel(),
      modelScale: SummonerUtils.getSummonerScale(),
    });
    const creeps = HangUpCreepLO.get(section.round?.get(round - 1) ?? 0);
    const background = HangUpChapterLO.get(section.chapterID)?.background ?? "";
    battle.clientKey = BattleModule.Ins.cacheCustomParams(prepareRound(battle, section, round, creeps, background, torch));
    this.rolePos = torch.pos;
    BattleMgr.Ins.startBattle(BATTLE);
  }

  /** A battle is over: its result goes to the server, after the celebration of a passed chapter. */
  openResultView(uuid: string): boolean {
    if (this.debugReplay) {
      BattleMgr.Ins.replayBattle(uuid);
      return true;
    }
    const battle = BattleModule.Ins.getBattleByUUID(uuid)!;
    const { sectionId } = this;
    const { round = 1 } = this.challengeInfo ?? {};
    const { result } = battle;
    const isWon = result === Result.EBattleResultWin;
    const won = { battleUuid: uuid, livesList: attackersLives(battle, BattleUtils.GetCampByID) };
    const message = { result, clickNum: this.taps, ...(isWon && won) };
    const report = (): void => void HangUpSystemProxy.Ins.DealBattleResultRequest(message);
    if (isWon && this.isBossBattle(sectionId, round)) this.celebrate(sectionId, { round, uuid, battleVo: battle }, report);
    else report();
    if (isWon) this.nodeReportChillangeSuccess(sectionId, round);
    this.taps = 0;
    this.battleData.reset();
    return false;
  }

  private celebrate(sectionID: number, data: object, report: () => void): void {
    const cache = this.cacheData(HangupCacheVo);
    const isNew = sectionID > cache.passSectionID;
    cache.passSectionID = sectionID;
    this.saveCacheData();
    const reportLater = (): void => void TimeMgr.Ins.callLater(REPORT_DELAY, report);
    if (!isNew || !hasScreen("HangupBattleResultView")) return reportLater();
    openScreen("HangupBattleResultView", { sectionID, ...data });
    const cb = (): void => {
      openScreen("HangupSectionPassEffect", undefined, UILayerType.Post);
      reportLater();
    };
    const picture = HangUpChapterLO.get(HangUpLO.get(sectionID)?.chapterID ?? 0)?.img;
    if (picture) TimeMgr.Ins.callLater(PICTURE_DELAY, () => openScreen("HangupSectionPassView", { sectionID, cb }));
    else cb();
  }

  private nodeReportChillangeSuccess(section: number, round: number): void {
    const ids = ReportType as unknown as Record<string, ReportType | undefined>;
    const id = ids[`Challenge${section}_${round}Succ`] ?? ids[`Challenge${section}Succ`];
    if (id) SDKMgr.Ins.nodeRecord(id);
  }

  /** Watches over the battles: one that doesn't come, or doesn't end, is asked for anew. */
  onUpdate(dt: number): void {
    this.reportSharedLink();
    const { battleData } = this;
    if (!battleData.uuid) {
      battleData.timeout += dt;
      if (battleData.timeout > PATIENCE) this.doBattleTimeout();
    } else if (battleData.startDt && TimeMgr.Ins.timestamp - battleData.startDt > LONGEST_BATTLE) this.reBattle();
  }

  doBattleTimeout(): void {
    this.battleData.reset();
    this.challenge();
  }

  reBattle(): void {
    const { uuid } = this.battleData;
    this.battleData.reset();
    BattleMgr.Ins.endBattle(uuid);
    this.challenge();
  }

  /** The game was opened by a friend's link. */
  private reportSharedLink(): void {
    const queries = (globalThis as { onShowQuery?: Record<number, { friendId?: number } | undefined> }).onShowQuery;
    const query = queries?.[ON_SHOW_DATA_TYPE.HangUpBind];
    if (!query) return;
    delete queries[ON_SHOW_DATA_TYPE.HangUpBind];
    HangUpSystemProxy.Ins.ClickWeChatHangUpLinkRequest({ playerId: Number(query.friendId) });
  }

  // Taps

  addClickNum(): void {
    this.taps++;
    this.lastTap = TimeMgr.Ins.realTime;
    if (!this.tapReported) SDKMgr.Ins.nodeRecord(ReportType.ClickAttackFirst);
    this.tapReported = true;
    TimeMgr.Ins.remove(this.idleTimer);
    this.idleTimer = TimeMgr.Ins.callLater(CLICK_IDLE_TIME, () => this.dispatchEvent(HangUpModuleEventType.TipClickTimeout));
  }

  get isClickTimeout(): boolean {
    return TimeMgr.Ins.realTime - this.lastTap >= CLICK_IDLE_TIME;
  }

  // The torch

  updateTurretInfo({ code, endDt }: TurretInfo_HangUpSystem_S2C): void {
    if (this.challengeInfo) this.challengeInfo.turretList = { code, endDt };
    this.checkTurret();
    this.dispatchEvent(HangUpModuleEventType.TurretInfoUpdate);
  }

  checkHasTorchItem(): boolean {
    return this.hasTorchItem;
  }

  /** Tells the running battle how the torch is now. */
  sendBattleTorchCmd(): void {
    const args = {
      entityID: AI_TORCH_ENTITY_ID,
      attack: SummonerModule.Ins.clickAttack,
      emoji: this.hangupInfo?.emoji ?? 0,
      code: this.torochEnableCode,
    };
    BattleUserCmdMgr.Ins.push(BATTLE, { type: BattleUserCmdType.TORCH_ATTACK_CHANGED, args });
  }

  /** For developers: the torch fires all the time. */
  autoTorch(): void {
    const args = { pos: { x: 0, y: 0, z: 0 } };
    const shoot = (): void => BattleUserCmdMgr.Ins.push(BATTLE, { type: BattleUserCmdType.TORCH_ATTACK, args });
    if (this.autoTimer) TimeMgr.Ins.remove(this.autoTimer);
    this.autoTimer = this.autoTimer ? 0 : TimeMgr.Ins.callInterval(AUTO_TORCH, shoot);
  }

  private checkTurret(): void {
    const { code = 0, endDt = 0 } = this.challengeInfo?.turretList ?? {};
    const left = endDt - TimerManager.Ins.getServerTime();
    const before = this.torochEnableCode;
    this.torochEnableCode = left > 0 ? code : 0;
    TimeMgr.Ins.remove(this.turretTimer);
    if (left > 0) this.turretTimer = TimeMgr.Ins.callLater(left, () => this.updateTurretInfo({ code, endDt }));
    if (this.torochEnableCode !== before) this.sendBattleTorchCmd();
  }

  private bagItemUpdate(): void {
    const has = HangUpTurretLO.store.getValues().getArray().some(({ cost }) => EntityDataLoader.Ins.checkEnough(cost.triples));
    if (has === this.hasTorchItem) return;
    this.hasTorchItem = has;
    this.dispatchEvent(HangUpModuleEventType.HangupTorchItemChanged);
  }

  // Faces of the torch

  onChangedEmoji(): void {
    this.sendBattleTorchCmd();
  }

  onUpdateActivityEmoji(codes: Iterable<number>): void {
    if (this.hangupInfo) this.hangupInfo.activatedEmoji = List.of(codes);
    this.updateSummonerAttackAdd();
    this.dispatchEvent(HangUpModuleEventType.EmojiActiveInfoChanged);
  }

  checkEmojiRed(): boolean {
    return this.emojiWaits;
  }

  /** To wear none needs no activation. */
  isEmojiActivated(code: number): boolean {
    return !code || !!this.hangupInfo?.activatedEmoji?.contains(code);
  }

  private get unlockedEmojis(): SummonerEmojiLO[] {
    return SummonerEmojiLO.store.getValues().getArray().filter(({ unlockLevel }) => this.sectionId > unlockLevel);
  }

  updateSummonerAttackAdd(): void {
    const unlocked = this.unlockedEmojis;
    const active = unlocked.filter(({ code }) => this.isEmojiActivated(code));
    const waits = active.length < unlocked.length;
    if (waits !== this.emojiWaits) {
      this.emojiWaits = waits;
      NoticeMgr.Ins.updateNotice(NoticeType.HangupEmojiLock);
    }
    const add = active.reduce((sum, { Click_damage }) => sum + Click_damage, 0);
    if (add === this.clickAttackAdd) return;
    this.clickAttackAdd = add;
    this.sendBattleTorchCmd();
  }

  get clickAttackAddAttr(): Dictionary<number, number> {
    return emojiAttributes(this.unlockedEmojis.filter(({ code }) => code && this.isEmojiActivated(code)));
  }
}

tapBonus.fill(() => HangUpModule.Ins.clickAttackAdd);
unlockPorts.section.fill(() => HangUpModule.Ins.sectionId);
recordPorts.section.fill(() => HangUpModule.Ins.sectionId);
