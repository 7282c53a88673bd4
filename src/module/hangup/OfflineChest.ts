import { ConfigMgr } from "@/core/config/ConfigMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { SubView } from "@/core/view/SubView";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { openScreen } from "../common/openScreen";
import { HangUpModule, HangUpModuleEventType } from "./HangUpModule";

/** Returns the seconds of idle earnings so far, and whether they have reached their limit. */
export function idleTime(): { seconds: number; isFull: boolean } {
  const { hangUpLGDt = 0, hangUpLimit = 0 } = HangUpModule.Ins.hangupInfo ?? {};
  const now = TimerManager.Ins.getServerTime();
  const isFull = hangUpLGDt + hangUpLimit < now;
  return { isFull, seconds: isFull ? hangUpLimit : now - hangUpLGDt };
}

/** Returns the animation that shows how full the bowl is; "" for an empty one. */
function bowlAnimation(): string {
  const { seconds, isFull } = idleTime();
  if (isFull || seconds >= 1800) return "ui_goupen_03";
  if (seconds >= 600) return "ui_goupen_02";
  return seconds >= Number(ConfigMgr.getConstValue("HangUpSystemCD")) ? "ui_goupen_01" : "";
}

/** Whether enough has gathered to be seen in the bowl. */
export const isBowlFilled = (): boolean => !!bowlAnimation();

/** Shows how full the bowl is. The empty one is visible until the animation has loaded. */
export function fillBowl(heap: GameSpine, empty: Node): void {
  const name = bowlAnimation();
  heap.source = name && `hangup/new_spine/ui_goupen_01/${name}`;
  if (name) heap.repeat(name);
  empty.active = !name || !heap.isLoaded;
}

/** The bowl with the idle earnings on the main screen. */
export class OfflineChest extends bind(SubView, {
  btn_offline_reward: GameButton,
  lb_reward_cd: GameLabel,
  img_icon_full: Node,
  sp_icon1: GameSpine,
  /** The empty bowl. */
  img_bowl: Node,
}) {
  private timer = 0;

  override addEvents(): void {
    this.ui.sp_icon1.setLoadCompletedHandle(() => (this.ui.img_bowl.active = false));
    this.onPress(this.ui.btn_offline_reward, () => openScreen("HangupOfflineRewardView"));
    const { InfoUpdate, ChallengeInfoUpdate } = HangUpModuleEventType;
    this.listen(HangUpModule.Ins, [InfoUpdate, ChallengeInfoUpdate], this.updateOfflineRewardCD);
    this.updateOfflineRewardCD();
  }

  override removeEvents(): void {
    this.clearOfflineTimer();
  }

  updateOfflineRewardCD(): void {
    const { lb_reward_cd, img_icon_full, sp_icon1, img_bowl } = this.ui;
    this.clearOfflineTimer();
    img_icon_full.active = false;
    if (!HangUpModule.Ins.hangupInfo) return;
    const { seconds, isFull } = idleTime();
    img_icon_full.active = isFull;
    lb_reward_cd.string = TimerManager.Ins.getFormatBySecond1(seconds);
    fillBowl(sp_icon1, img_bowl);
    if (!isFull) this.timer = TimeMgr.Ins.callLater(1, () => this.updateOfflineRewardCD());
  }

  clearOfflineTimer(): void {
    TimeMgr.Ins.remove(this.timer);
  }
}
