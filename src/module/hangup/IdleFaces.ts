import { SummonerEmojiLO } from "@/config/summoner";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { TimeMgr } from "@/extension/time/TimeMgr";
import type { HangUpInfo_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";
import { BattleUserCmdType } from "@/rules/battle/BattleClientDef";
import { faceAttr } from "@/rules/strength/faces";
import { BattleUserCmdMgr } from "../battle/BattleUserCmdMgr";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { HangUpModuleEventType } from "./HangUpModuleEventType";
import { IdleLoop } from "./IdleLoop";

/** Seconds between two shots of `autoTorch`. */
const AUTO_TORCH = 0.1;

/** Faces of the torch in the idle stages. */
export abstract class IdleFaces extends IdleLoop {
  hangupInfo: HangUpInfo_HangUpSystem_S2C | undefined;
  /** Bonus of the activated faces to the damage of a tap. */
  clickAttackAdd = 0;
  private hasNewEmoji = false;
  private autoTimer = 0;

  protected get emoji(): number {
    return this.hangupInfo?.emoji ?? 0;
  }

  override onEnterGame(): void {
    super.onEnterGame();
    NoticeMgr.Ins.setChildType(NoticeType.HangupEmoji, [NoticeType.HangupEmojiLock]);
    NoticeMgr.Ins.registerCB(NoticeType.HangupEmojiLock, this.checkEmojiRed, this);
  }

  /** Developer option: has the torch fire all the time, or no longer. */
  autoTorch(): void {
    if (this.autoTimer) {
      TimeMgr.Ins.remove(this.autoTimer);
      this.autoTimer = 0;
      return;
    }
    const args = { pos: { x: 0, y: 0, z: 0 } };
    const shoot = (): void => BattleUserCmdMgr.Ins.push(this.battleType, { type: BattleUserCmdType.TORCH_ATTACK, args });
    this.autoTimer = TimeMgr.Ins.callInterval(AUTO_TORCH, shoot);
  }

  onChangedEmoji(): void {
    this.sendBattleTorchCmd();
  }

  onUpdateActivityEmoji(codes: Iterable<number>): void {
    if (this.hangupInfo) this.hangupInfo.activatedEmoji = List.of(codes);
    this.updateSummonerAttackAdd();
    this.dispatchEvent(HangUpModuleEventType.EmojiActiveInfoChanged);
  }

  checkEmojiRed(): boolean {
    return this.hasNewEmoji;
  }

  /** Code 0 (no face) needs no activation. */
  isEmojiActivated(code: number): boolean {
    return !code || !!this.hangupInfo?.activatedEmoji?.contains(code);
  }

  private get unlockedEmojis(): SummonerEmojiLO[] {
    return SummonerEmojiLO.rows.filter(({ unlockLevel }) => this.sectionId > unlockLevel);
  }

  updateSummonerAttackAdd(): void {
    const unlocked = this.unlockedEmojis;
    const active = unlocked.filter(({ code }) => this.isEmojiActivated(code));
    const hasNewEmoji = active.length < unlocked.length;
    if (hasNewEmoji !== this.hasNewEmoji) {
      this.hasNewEmoji = hasNewEmoji;
      NoticeMgr.Ins.updateNotice(NoticeType.HangupEmojiLock);
    }
    const bonus = active.reduce((sum, { Click_damage }) => sum + Click_damage, 0);
    if (bonus === this.clickAttackAdd) return;
    this.clickAttackAdd = bonus;
    this.sendBattleTorchCmd();
  }

  get clickAttackAddAttr(): Dictionary<number, number> {
    return faceAttr(this.unlockedEmojis, this.hangupInfo?.activatedEmoji?.getArray() ?? []);
  }
}
