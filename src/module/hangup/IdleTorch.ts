import { HangUpTurretLO } from "@/config/hangup";
import { SummonerEmojiLO } from "@/config/summoner";
import { BaseModule } from "@/core/manager/BaseModule";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import type { Carries } from "@/extension/eventListener/Listener";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  ChallengeInfo_HangUpSystem_S2C,
  HangUpInfo_HangUpSystem_S2C,
  TurretInfo_HangUpSystem_S2C,
} from "@/proxy/proto/HangUpSystemProto";
import { AI_TORCH_ENTITY_ID, BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import { faceAttr } from "@/rules/strength/faces";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { BattleUserCmdMgr } from "../battle/BattleUserCmdMgr";
import type { BattleEntityData } from "../battle/vos/BattleEntityData";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerModule, SummonerModuleEventType } from "../summoner/SummonerModule";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { HangUpModuleEventType } from "./HangUpModuleEventType";
import { torchEntity } from "./idleRounds";

const BATTLE = BattleType.EBattleTypeHangUpSystem;
const AUTO_TORCH = 0.1;

/** The trainer's part in the idle battles: the torch, and the faces that it wears. */
export abstract class IdleTorch extends BaseModule {
  declare readonly events: Carries<HangUpModuleEventType, { [HangUpModuleEventType.CollectCoin]: [isOpen: number, amount?: number] }>;

  /** None before the server has told. */
  challengeInfo: ChallengeInfo_HangUpSystem_S2C | undefined;
  hangupInfo: HangUpInfo_HangUpSystem_S2C | undefined;
  /** What activated faces add to a tap. */
  clickAttackAdd = 0;
  /** The turret that burns, 0 for none. */
  torochEnableCode = 0;
  private hasTorchItem = false;
  private emojiWaits = false;
  private turretTimer = 0;
  private autoTimer = 0;

  get sectionId(): number {
    return this.challengeInfo?.sectionId ?? 0;
  }

  override onEnterGame(): void {
    NoticeMgr.Ins.setChildType(NoticeType.HangupEmoji, [NoticeType.HangupEmojiLock]);
    NoticeMgr.Ins.registerCB(NoticeType.HangupEmojiLock, this.checkEmojiRed, this);
    BagModule.Ins.addListener(BagModuleEventType.Update, this.bagItemUpdate, this);
    SummonerModule.Ins.addListener(SummonerModuleEventType.SummonerInfoUpdate, this.sendBattleTorchCmd, this);
  }

  /** As it goes into a battle. */
  protected makeTorch(): BattleEntityData {
    return torchEntity({
      battleType: BATTLE,
      playerId: PlayerModule.Ins.playerId,
      code: this.torochEnableCode,
      attack: SummonerModule.Ins.clickAttack,
      endTime: this.challengeInfo?.turretList?.endDt ?? 0,
      emoji: this.hangupInfo?.emoji ?? 0,
      visible: UnlockMgr.Ins.checkPass(Feature.HangUpSystemTurret).allow,
      dermaCode: SummonerModule.Ins.info?.dermaCode ?? 0,
      model: SummonerUtils.getSummonerModel(),
      modelScale: SummonerUtils.getSummonerScale(),
    });
  }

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

  protected checkTurret(): void {
    const { code = 0, endDt = 0 } = this.challengeInfo?.turretList ?? {};
    const left = endDt - TimerManager.Ins.getServerTime();
    const before = this.torochEnableCode;
    this.torochEnableCode = left > 0 ? code : 0;
    TimeMgr.Ins.remove(this.turretTimer);
    if (left > 0) this.turretTimer = TimeMgr.Ins.callLater(left, () => this.updateTurretInfo({ code, endDt }));
    if (this.torochEnableCode !== before) this.sendBattleTorchCmd();
  }

  protected bagItemUpdate(): void {
    const has = HangUpTurretLO.rows.some(({ cost }) => EntityDataLoader.Ins.checkEnough(cost.triples));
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
    return SummonerEmojiLO.rows.filter(({ unlockLevel }) => this.sectionId > unlockLevel);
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
    return faceAttr(this.unlockedEmojis, this.hangupInfo?.activatedEmoji?.getArray() ?? []);
  }
}
