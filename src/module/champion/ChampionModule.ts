import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { NodeRecordEventType } from "@/core/nodeRecord/NodeRecordEventType";
import { NodeRecordMgr } from "@/core/nodeRecord/NodeRecordMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { ins } from "@/extension/basecore/state";
import type { ChampionInfo_Champion_S2C as ChampionInfo } from "@/proxy/proto/ChampionProto";

/** The climb of the tower of glory. */
@MVCRegister
export class ChampionModule extends BaseModule {
  static get Ins(): ChampionModule {
    return ins(ChampionModule);
  }

  championInfo: ChampionInfo | undefined;

  /** The report tells the floor that was passed, so it comes first. */
  updateInfo(info: ChampionInfo | undefined): void {
    if (info && info.id !== (this.championInfo?.id ?? 0)) NodeRecordMgr.Ins.dispatchEvent(NodeRecordEventType.Tower);
    this.championInfo = info;
  }
}

recordPorts.towerFloor.fill(() => ChampionModule.Ins.championInfo?.id ?? 0);
