import { UIMgr } from "@/core/manager/UIMgr";
import { port } from "@/extension/basecore/port";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleMgr } from "../battle/BattleMgr";
import { CELEBRATIONS } from "../common/CommonModule";
import { isBossFought, isHomeBusy, isRestless, PopUp, secondsToCalm } from "../common/homecoming";
import { StoryMgr } from "../story/StoryMgr";

/** Whether a story is due between two fights. */
export const isStoryDue = port(() => false);

/** Seconds for which the next fight waits at most for a due story or celebration to begin, and seconds between checks. */
const HOLD_SECONDS = { longest: 2.5, recheck: 0.25 };
/** Milliseconds without a touch after which fights go on during a story, and bosses behind a celebration: the player may be gone. */
const ABSENCE_MILLISECONDS = 60_000;
/** Up to this section, battles wait until celebrations that cover them are closed. */
const FIRST_FIGHTS = 3;

/** The pause between two fights of the idle stages. It lasts while the player looks at something else. */
export class FightPause {
  /** Starts what follows the last fight. Undefined unless that is held back. */
  private startNext?: () => void;
  private timer = 0;
  /** Seconds left to wait for a story or celebration. */
  private secondsLeft = HOLD_SECONDS.longest;
  private isBossNext = false;

  constructor(private readonly getSection: () => number) {}

  get isOn(): boolean {
    return !!this.startNext;
  }

  /** Calls `next` once nothing holds it back. */
  continueWith(next: () => void, { isBoss = false } = {}): void {
    this.startNext = next;
    this.isBossNext = isBoss;
    this.tryContinue();
  }

  /** Called when a fight begins. The pauses after a boss and before the next stage share one limit. */
  renewLimit(): void {
    this.secondsLeft = HOLD_SECONDS.longest;
  }

  private tryContinue(): void {
    const { startNext } = this;
    if (!startNext) return;
    TimeMgr.Ins.remove(this.timer);
    if (this.isPlayerBusy) return this.hold();
    if (this.secondsLeft > 0 && this.willPlayerBeBusy) return this.hold({ isLimited: true });
    this.startNext = undefined;
    startNext();
  }

  private get isPlayerBusy(): boolean {
    const isHere = secondsToCalm(ABSENCE_MILLISECONDS) > 0;
    if (isHere && StoryMgr.Ins.isStroyPlaying()) return true;
    const isInFront = UIMgr.Ins.getTopView(UILayerType.FullScreen)?.name === "HangUpView";
    const waitsForCelebrations = this.isFirstFight || (isHere && this.isBossNext);
    return waitsForCelebrations && isInFront && CELEBRATIONS.some((name) => UIMgr.Ins.isOpen(name));
  }

  private get willPlayerBeBusy(): boolean {
    if (isStoryDue() && !isRestless()) return true;
    return this.isFirstFight && !isBossFought() && !isHomeBusy(PopUp.Deed) && CELEBRATIONS.some((name) => UIMgr.Ins.willOpen(name));
  }

  private get isFirstFight(): boolean {
    return this.getSection() <= FIRST_FIGHTS;
  }

  private hold({ isLimited = false } = {}): void {
    const runtime = BattleMgr.Ins.getRuntime(BattleType.EBattleTypeHangUpSystem);
    // A cancelled fight mustn't go on meanwhile.
    if (runtime.isInBattle) runtime.reset();
    const start = TimeMgr.Ins.timestamp;
    this.timer = TimeMgr.Ins.callLater(HOLD_SECONDS.recheck, () => {
      if (isLimited) this.secondsLeft -= TimeMgr.Ins.timestamp - start;
      this.tryContinue();
    });
  }
}
