import { PlayerLevelUpgradeLO } from "@/config/player";
import type { Triple } from "@/config/table";
import type { LoginData } from "@/core/manager/BaseModule";
import { type PerformType, UploadAvatarStatus } from "@/core/constant/ClientEnum";
import { GameMgr, gamePorts } from "@/core/manager/GameMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { unlockPorts } from "@/core/manager/UnlockMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { ReportType } from "@/core/nodeRecord/ReportTypeEnum";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { onAvatarUpload } from "@/core/utils/avatarUpload";
import { CmdType, SDKMgr, sdkPorts } from "@/core/utils/SDKMgr";
import { canChooseFlag, hasFlags } from "@/core/utils/nationalFlags";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { HttpMgr } from "@/extension/http/HttpMgr";
import { i18n } from "@/extension/language/i18n";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import type {
  GetPublicPlayerDetailInfoR_PlayerInfo_S2C, LevelUpRewardP_PlayerInfo_S2C, PlayerInfo_PlayerInfo_S2C, PlayerVip_PlayerInfo_S2C,
  PublicPlayerInfo_PlayerInfo_S2C,
} from "@/proxy/proto/PlayerInfoProto";
import { callBack } from "@/proxy/proxy";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { mergeAmounts } from "@/rules/costs";
import { CommonModule } from "../common/CommonModule";
import { CommonEffectUtils } from "../common/effects/CommonEffectUtils";
import { EntityDataParser } from "../common/entites/EntityDataParser";
import { RewardList } from "../common/entites/RewardList";
import { nextUpdateNumber } from "../common/entites/updateNumber";
import { isHomeBusy, PopUp, whenHome } from "../common/homecoming";
import { openScreen } from "../common/openScreen";
import { OnRewardGetOrderType, OrderCommendType } from "../common/types/OrderCommend";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SettingModule } from "../setting/SettingModule";
import { firstFlag } from "./firstFlag";
import { countOnlineTime } from "./onlineTime";
import { askPlatformPicture } from "./platformPicture";
import type { LevelUpData } from "./PlayerLevelUpPanel";
import { PlayerModuleEventType } from "./PlayerModuleEventType";
import { PlayerOffers } from "./PlayerOffers";
import { PublicRecords } from "./PublicRecords";

const REVIEW_SECONDS = 30;

/** The player's own record, level and picture, and the records of other players. */
@MVCRegister
export class PlayerModule extends PlayerOffers {
  /** Storage key of the automatically chosen avatar. */
  static readonly AutoAvatar = "AutoAvatar";
  /** Storage key of an uploaded avatar under review. */
  static readonly isShenheAvatar = "isShenheAvatar";
  /** Storage key: 1 until the choice of flags has been seen, then 0. */
  static readonly isNationFlag = "isNationFlag";

  static get Ins(): PlayerModule {
    return ins(PlayerModule);
  }

  override onEnterGame(): void {
    super.onEnterGame();
    NoticeMgr.Ins.registerCB(NoticeType.NationalFlagPanel, () => this._checkHaveNationalFlagPanel());
    NoticeMgr.Ins.updateNotice(NoticeType.NationalFlagPanel);
    this.addListener(PlayerModuleEventType.OnNewDayPush, GameMgr.Ins._onPassDay, GameMgr.Ins);
    this.addListener(PlayerModuleEventType.LevelUpRewardPush, this.onLevelUpReward, this);
    CommonModule.Ins.addOrderCommend(OrderCommendType.OnRewardGet, {
      order: OnRewardGetOrderType.LevelUp,
      judgeFunc: () => this.needShowLevelUpPanel,
      commendFunc: () => this.showLevelUpPanel(),
    });
    countOnlineTime(this.playerInfo?.onLineTime ?? 0);
    askPlatformPicture();
  }

  /** Only this record sets level and experience, since it includes all rewards so far. */
  override onPlayerData({ playerInfo }: LoginData): void {
    const { info, playerVip } = playerInfo!;
    if (this.playerInfo) Object.assign(this.playerInfo, { level: info!.level, exp: info!.exp });
    this.updateDataDt = nextUpdateNumber();
    this.onRequestPlayerInfo(info!);
    if (playerVip) this.updateVipInfo(playerVip);
  }

  override onUpdateData(newDay: boolean): void {
    if (newDay) PlayerInfoProxy.Ins.GetPlayerInfoRequest();
    super.onUpdateData(newDay);
  }

  protected get requests(): PlayerInfoProxy {
    return PlayerInfoProxy.Ins;
  }

  // The player's own record

  /** Update number of the last record that set level and experience; only later rewards add to them. */
  updateDataDt = 0;
  /** None before the login. */
  playerInfo: PlayerInfo_PlayerInfo_S2C | undefined;
  playerVip: PlayerVip_PlayerInfo_S2C | undefined;

  /** The player's own; 0 before the login. */
  get playerId(): number {
    return this.playerInfo?.playerId ?? 0;
  }

  onRequestPlayerInfo(record: PlayerInfo_PlayerInfo_S2C): void {
    this._updatePlayerInfo(record);
    this.setDefaultNationalFlag(record);
  }

  onPlayerInfoPush(record: PlayerInfo_PlayerInfo_S2C): void {
    this._updatePlayerInfo(record);
  }

  private _updatePlayerInfo(record: PlayerInfo_PlayerInfo_S2C): void {
    if (SocketMgr.Ins.isAlreadyApplied) return;
    const previousInfo = this.playerInfo;
    if (record.deleteAvatar) {
      UserCacheMgr.Ins.removaData(PlayerModule.AutoAvatar);
      Object.assign(record, { avatar: "", deleteAvatar: false });
    }
    // The server's values include rewards that aren't applied here yet. Those raise the level when they are.
    if (previousInfo) Object.assign(record, { level: previousInfo.level, exp: previousInfo.exp });
    this.playerInfo = record;
    this.dispatchEvent(PlayerModuleEventType.PlayerInfoUpdate);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.NdRetained);
    if (previousInfo) this.onRecordChange(previousInfo, record);
  }

  /** Celebrates a new power, and reports it and a new name. */
  private onRecordChange(previousInfo: PlayerInfo_PlayerInfo_S2C, record: PlayerInfo_PlayerInfo_S2C): void {
    const { fightCap: power = 0, name } = record;
    const { fightCap: previousPower, name: previousName } = previousInfo;
    const hasNewPower = !!previousPower && previousPower !== power;
    const hasNewName = !!previousName && previousName !== name;
    if (hasNewPower) {
      CommonEffectUtils.playFightUpEffect(power - previousPower, power);
      this.dispatchEvent(PlayerModuleEventType.PlayerFightUpdate);
      NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.CombatEffectiveness, power, previousPower);
    }
    if (hasNewName) SDKMgr.Ins.nodeRecord(ReportType.RoleRename, { name: previousName });
    if (hasNewPower || hasNewName) SDKMgr.Ins.SaveOpenContextData(previousName);
    if ((record.roleSecLevel ?? 0) !== (previousInfo.roleSecLevel ?? 0)) this.dispatchEvent(PlayerModuleEventType.RoleSectionUpdate);
  }

  updateVipInfo(vip: PlayerVip_PlayerInfo_S2C): void {
    if (SocketMgr.Ins.isAlreadyApplied) return;
    const previousLevel = this.playerVip?.vipLevel ?? 0;
    this.playerVip = vip;
    this.dispatchEvent(PlayerModuleEventType.VipExpUpdate);
    if (previousLevel === (vip.vipLevel ?? 0)) return;
    this.dispatchEvent(PlayerModuleEventType.VipLevelUpdate);
    NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.Vip);
  }

  /** Experience from rewards, which may raise the level. */
  addExp(amount: number): void {
    const { playerInfo } = this;
    if (!playerInfo) return;
    const previousLevel = playerInfo.level ?? 1;
    let level = previousLevel;
    let exp = (playerInfo.exp ?? 0) + amount;
    for (let needed = expToNext(level); needed && exp >= needed; needed = expToNext(level)) {
      exp -= needed;
      level++;
    }
    Object.assign(playerInfo, { level, exp });
    this.dispatchEvent(PlayerModuleEventType.ExpUpdate);
    if (level > previousLevel) this.dispatchEvent(PlayerModuleEventType.LevelUp);
  }

  /** Sets the worn frame; undefined, "", 0 and "0" take it off. */
  updateFrame(code: string | number | undefined): void {
    if (this.playerInfo) this.playerInfo.frame = code && code !== "0" ? String(code) : "";
    this.dispatchEvent(PlayerModuleEventType.frameChange);
  }

  // The flag

  private hasSetDefaultNationalFlag = false;

  private setDefaultNationalFlag(record: PlayerInfo_PlayerInfo_S2C): void {
    if (this.hasSetDefaultNationalFlag || record.nationalFlag) return;
    const nationalFlag = firstFlag();
    if (!nationalFlag) return;
    this.hasSetDefaultNationalFlag = true;
    PlayerInfoProxy.Ins.ChangeNationalFlagRequest({ nationalFlag });
  }

  /** Whether the player still has to see the choice of flags. */
  private _checkHaveNationalFlagPanel(): boolean {
    const { isNationFlag } = PlayerModule;
    if (!hasFlags() || !canChooseFlag() || this.playerInfo?.nationalFlag) return false;
    const state = UserCacheMgr.Ins.getData(isNationFlag);
    if (state === null) UserCacheMgr.Ins.saveData(isNationFlag, 1);
    return state !== 0;
  }

  // The player's own picture

  private upload = UploadAvatarStatus.None;
  private reviewTimer = 0;

  /** State of the upload of the player's own picture. */
  get uploadPhotoStatus(): UploadAvatarStatus {
    return this.upload;
  }

  set uploadPhotoStatus(status: UploadAvatarStatus) {
    this.upload = status;
    const uploadDoneUrl = UserCacheMgr.Ins.getData<{ imageUrl: string }>(PlayerModule.isShenheAvatar)?.imageUrl;
    if (status === UploadAvatarStatus.isShenhe && uploadDoneUrl) {
      TimeMgr.Ins.remove(this.reviewTimer);
      this.reviewTimer = TimeMgr.Ins.callLater(REVIEW_SECONDS, () =>
        SDKMgr.Ins.sdk.cmd({ type: CmdType.checkImage, data: { uploadDoneUrl } }),
      );
    }
    this.dispatchEvent(PlayerModuleEventType.uploadPhotoStatusUpdate, status);
  }

  // Level-ups

  /** Reached levels and their rewards that are still to be shown. */
  private levelUp: LevelUpData | undefined;
  private shownLevelUp: LevelUpData | undefined;

  /** Applies the reward at once. The panel waits until the player has seen what raised the level. */
  private onLevelUpReward(_event: number, [{ level = 0, clientReward }]: [LevelUpRewardP_PlayerInfo_S2C]): void {
    const serverReward = EntityDataParser.Ins.takeReward(clientReward);
    serverReward.handleClientReward();
    const from = Math.min(this.playerInfo?.level ?? 1, level - 1);
    this.levelUp = mergeLevelUps(this.levelUp, { from, level, rewards: serverReward.rewardList });
    if (!UIMgr.Ins.isOpen("CommonRewardView")) CommonModule.Ins.runOrderCommend(OrderCommendType.OnRewardGet);
  }

  get needShowLevelUpPanel(): boolean {
    return !!this.levelUp && (this.playerInfo?.level ?? 0) >= this.levelUp.level;
  }

  /** Only each tenth level opens the panel, and only at home. The others show a banner. */
  showLevelUpPanel(): void {
    const isOpenOrOpening = UIMgr.Ins.isOpen("PlayerLevelUpPanel") || UIMgr.Ins.willOpen("PlayerLevelUpPanel");
    if (isOpenOrOpening || (reachesTenth(this.levelUp!) && !isHomeBusy(PopUp.Deed))) {
      return whenHome("PlayerLevelUpPanel", this.showPanel, PopUp.Deed);
    }
    CommonEffectUtils.playLevelUpEffect(this.levelUp!);
    this.levelUp = undefined;
  }

  /** An open panel shows the new levels too. */
  private readonly showPanel = (): void => {
    const openLevelUp = UIMgr.Ins.isOpen("PlayerLevelUpPanel") ? this.shownLevelUp : undefined;
    this.shownLevelUp = mergeLevelUps(openLevelUp, this.levelUp!);
    this.levelUp = undefined;
    openScreen("PlayerLevelUpPanel", this.shownLevelUp);
  };

  // Other players

  readonly publicPlayerData = new PublicRecords<PublicPlayerInfo_PlayerInfo_S2C>(
    (playerId, moduleId, values) => PlayerInfoProxy.Ins.GetPublicPlayerRequest({ playerId, moduleId }, [moduleId, ...values]),
    (info, values) => {
      this.dispatchEvent(PlayerModuleEventType.onPublicPlayerInfoR, info, ...values);
      callBack(info, [...values]);
    },
  );

  private readonly publicDetails = new PublicRecords<GetPublicPlayerDetailInfoR_PlayerInfo_S2C>(
    (playerId, moduleId, values) =>
      PlayerInfoProxy.Ins.GetPublicPlayerDetailInfoRequest({ playerId, moduleId }, [playerId, moduleId, ...values]),
    (reply, values) => this.dispatchEvent(PlayerModuleEventType.onGetPublicPlayerDetailInfoR, reply, ...values),
  );

  getPlayerDataKey(playerId: number, moduleId = 0): string {
    return PublicRecords.keyOf(playerId, moduleId);
  }

  /**
   * Returns another player's record for a feature if it's at most `ttl` seconds old; otherwise requests it. In both cases
   * `onPublicPlayerInfoR` carries the record and `values`, the first of which can be a callback. Screens use `findPlayer`.
   */
  getPublicPlayerData(playerId: number, moduleId = 0, ttl = 60, ...values: unknown[]): PublicPlayerInfo_PlayerInfo_S2C | undefined {
    return this.publicPlayerData.find(playerId, moduleId, ttl, values);
  }

  onPublicPlayerInfoR(info: PublicPlayerInfo_PlayerInfo_S2C, [moduleId, ...values]: EventArgs): void {
    this.publicPlayerData.store(info.baseInfo?.playerId ?? 0, moduleId, info, values);
  }

  /** The same for the equipment of another player's heroes, with `onGetPublicPlayerDetailInfoR`. */
  getPublicPlayerDetailData(
    playerId: number, moduleId = 0, ttl = 60, ...values: unknown[]
  ): GetPublicPlayerDetailInfoR_PlayerInfo_S2C | undefined {
    return this.publicDetails.find(playerId, moduleId, ttl, values);
  }

  onPublicPlayerDetailInfoR(reply: GetPublicPlayerDetailInfoR_PlayerInfo_S2C, [playerId, moduleId, ...values]: EventArgs): void {
    this.publicDetails.store(playerId, moduleId, reply, values);
  }

  clearPublicPlayerData(): void {
    this.publicPlayerData.clear();
    this.publicDetails.clear();
  }

  // Texts that players write

  /** Calls back if the text has no special characters. The check depends on a switch. */
  checkTextVaild(text: string, onValid: () => void, perform: PerformType): void {
    if (HttpMgr.Ins.checkStrLegal(text, !!Number(SDKMgr.Ins.getPerformConfig(perform, 0)))) onValid();
    else PopMgr.Ins.show(i18n("不能包含特殊字符"));
  }
}

/** Whether 10, 20, 30 and so on is among the reached levels. */
const reachesTenth = ({ from, level }: LevelUpData): boolean => Math.floor(level / 10) > Math.floor(from / 10);

function mergeLevelUps(previous: LevelUpData | undefined, { from, level, rewards }: LevelUpData): LevelUpData {
  const entities = [...(previous?.rewards.entites ?? []), ...rewards.entites];
  const amounts = mergeAmounts(entities.map(({ type, code, num }): Triple => [type, code, num]));
  return { from: previous?.from ?? from, level, rewards: new RewardList(amounts.flat()) };
}

/** 0 on the last level. */
const expToNext = (level: number): number => PlayerLevelUpgradeLO.get(level)?.exp ?? 0;

unlockPorts.level.fill(() => PlayerModule.Ins.playerInfo?.level ?? 0);
unlockPorts.vipLevel.fill(() => PlayerModule.Ins.playerVip?.vipLevel ?? 0);
unlockPorts.roleSection.fill(() => PlayerModule.Ins.playerInfo?.roleSecLevel ?? 0);
recordPorts.created.fill(() => PlayerModule.Ins.playerInfo?.createDt ?? 0);
recordPorts.askRating.fill(() => SettingModule.Ins.goGoogleAppraisalDone());
recordPorts.vipLevel.fill(() => PlayerModule.Ins.playerVip?.vipLevel ?? 0);
gamePorts.announceDay.fill(() => PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.OnNewDayPush));
gamePorts.reportRetained.fill(() => NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.NdRetained));
sdkPorts.player.fill(() => {
  const { playerId = 0, name = "", level = 0 } = PlayerModule.Ins.playerInfo ?? {};
  return playerId ? { playerId, name, level: sdkPorts.trainerLevel() || level } : undefined;
});
onAvatarUpload.fill((status) => {
  PlayerModule.Ins.uploadPhotoStatus = status;
});
sdkPorts.onPhoneBound.fill(() => PlayerModule.Ins.onPhoneBound());
