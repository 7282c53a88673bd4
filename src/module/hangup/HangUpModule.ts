import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { unlockPorts } from "@/core/manager/UnlockMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import type { ChallengeInfo_HangUpSystem_S2C } from "@/proxy/proto/HangUpSystemProto";

export enum HangUpModuleEventType {
  /** The hub looks again at all its entry buttons. */
  UpdateBtns = 0,
  ChallengeInfoUpdate = 6,
  /** The hub looks again at the buttons of events and offers. */
  updateActBtn = 17,
}

/** The idle stages. */
@MVCRegister
export class HangUpModule extends BaseModule {
  static get Ins(): HangUpModule {
    return ins(HangUpModule);
  }

  /** None before the server has told. */
  challengeInfo: ChallengeInfo_HangUpSystem_S2C | undefined;

  get sectionId(): number {
    return this.challengeInfo?.sectionId ?? 0;
  }

  override onLoginData({ challengeInfo }: LoginData): void {
    if (challengeInfo) this.updateChallengeInfo(challengeInfo);
  }

  updateChallengeInfo(info: ChallengeInfo_HangUpSystem_S2C): void {
    if (SocketMgr.Ins.contained) return;
    const before = this.sectionId;
    this.challengeInfo = info;
    if (this.sectionId !== before) NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.ChallengeLevel, before);
    SDKMgr.Ins.SaveOpenContextData();
    this.dispatchEvent(HangUpModuleEventType.ChallengeInfoUpdate);
    this.dispatchEvent(HangUpModuleEventType.UpdateBtns);
  }
}

unlockPorts.section.fill(() => HangUpModule.Ins.sectionId);
recordPorts.section.fill(() => HangUpModule.Ins.sectionId);
