import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

/** The ranked season. */
@MVCRegister
export class QualifyingModule extends BaseModule {
  static get Ins(): QualifyingModule {
    return ins(QualifyingModule);
  }

  /** With the challenges left and the battles fought, the levels before them as JSON. */
  info: { cBattleTimes: number; battleRecordL?: { attackKeyStr: string; defenceKeyStr: string }[] } | undefined;
  readonly isShowEntrance: boolean = true;

  override onEnterGame(): void {
    if (this.isShowEntrance) NoticeMgr.Ins.setChildType(NoticeType.CampaignMenu, NoticeType.Qualifying);
  }
}
