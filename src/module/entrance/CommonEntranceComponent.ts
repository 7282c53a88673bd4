import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GrayEffect } from "@/extension/components/GrayEffect";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import type { Node } from "@/engine/Node";
import { NoticeMgr } from "../notice/NoticeMgr";
import type { EntranceConfig, EntranceOpenInfo } from "./EntranceConfigInterface";

interface Line {
  text?: string;
  /** Length of a countdown that replaces the text. */
  seconds?: number;
  /** Text before the countdown. */
  prefix?: string;
  format(remainingSeconds: number): string;
}

/** The card of a game mode. */
@RefClass
export class CommonEntranceComponent extends BaseComponent<EntranceConfig> {
  img_bg: GameSprite | null = null;
  name_lb: GameLabel | null = null;
  tip1_lb: GameLabel | null = null;
  tip2_lb: GameLabel | null = null;
  rp: Node | null = null;
  private info: EntranceOpenInfo = { isOpen: false };
  private noticeType = 0;

  override onEnable(): void {
    this.onPress(this, this.onTap);
    this.updateWhenDataChange();
  }

  override onDisable(): void {
    NoticeMgr.Ins.removeNoticeListener(this.noticeType, this.rp!);
  }

  override setData(): void {
    this.updateWhenDataChange();
  }

  updateWhenDataChange(): void {
    const { data, img_bg, name_lb, tip1_lb, tip2_lb } = this;
    this.unscheduleAllCallbacks();
    if (!data || !this.enabledInHierarchy) return;
    // The card may have been that of another mode.
    NoticeMgr.Ins.removeNoticeListener(this.noticeType, this.rp!);
    this.noticeType = data.noticeType;
    NoticeMgr.Ins.addNoticeListener(data.noticeType, this.rp!, { x: 130, y: 186 });
    img_bg!.source = data.bg;
    name_lb!.string = i18n(data.playName);

    const info = data.getOpenInfo();
    this.info = info;
    img_bg!.getComponent(GrayEffect)!.enabled = !info.isOpen;
    name_lb!.getComponent(GrayEffect)!.enabled = !info.isOpen;
    tip1_lb!.node.color = info.tip1Color ?? 0xffffff;
    tip2_lb!.node.color = info.tip2Color ?? 0xffffff;
    tip2_lb!.node.active = info.isOpen || !!info.forceShowTips2;
    const stage = UnlockMgr.Ins.stageOf(data.moduleId);
    const isLocked = Number.isFinite(stage) && !UnlockMgr.Ins.checkPass(data.moduleId).allow;
    // The small cards have no room for more.
    const tip1 = isLocked ? i18n`${stage}关解锁` : info.tip1;
    this.write(tip1_lb!, {
      text: tip1, seconds: info.nextStageDt, prefix: info.nextStageDtPR,
      format: (remainingSeconds) => TimerManager.Ins.getFormatBySecond3(remainingSeconds),
    });
    this.write(tip2_lb!, {
      text: info.tip2, seconds: info.tips2Dt, prefix: info.tipsPreStr,
      format: (remainingSeconds) => TimerManager.Ins.getFormatBySecond2(remainingSeconds),
    });
  }

  /** Writes a text, or runs a countdown and updates the card at its end. */
  private write(label: GameLabel, { text = "", seconds = 0, prefix = "", format }: Line): void {
    label.string = text;
    if (!(seconds > 0)) return;
    const end = TimerManager.Ins.getServerTime() + Math.ceil(seconds);
    const tick = (): void => {
      const remainingSeconds = end - TimerManager.Ins.getServerTime();
      if (remainingSeconds > 0) label.string = prefix + format(remainingSeconds);
      else this.updateWhenDataChange();
    };
    tick();
    this.schedule(tick, 1);
  }

  private onTap(): void {
    if (this.info.isOpen || this.info.isForceOpen) this.data.clickFun();
    else if (UnlockMgr.Ins.checkPass(this.data.moduleId, true).allow) PopMgr.Ins.show(this.tip1_lb!.string);
  }
}
