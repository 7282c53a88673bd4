import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { FishTankModule } from "@/module/fish_tank/FishTankModule";
import { ModuleIds } from "../ModuleIds";
import * as FishTankProto from "../proto/FishTankProto";
import { proxy } from "../proxy";

/** Whether a reply is an error. Shows it to the player. */
function isError(command: number, err = 0): boolean {
  if (err > 0) SocketMgr.Ins.showError(ModuleIds.FishTank, command, err);
  return err > 0;
}

/** Numbers of the replies. */
const COMMANDS = { info: 9, takeOut: 11 };

export class FishTankProxy extends proxy(
  "FishTank",
  FishTankProto,
  {
    FishTankUpGradeRResponse: ({ fishTankClientInfo }) => FishTankModule.Ins.updateFishTankClientInfo(fishTankClientInfo),

    PutInFishTankRResponse: ({ fishTankClientInfo }) => FishTankModule.Ins.updateFishTankClientInfo(fishTankClientInfo),

    GetFishTankClientInfoRResponse({ err, fishTankClientInfo }) {
      if (!isError(COMMANDS.info, err)) FishTankModule.Ins.fishTankClientInfo = fishTankClientInfo;
    },

    TakeOutFishTankRResponse({ err, fishTankClientInfo }) {
      if (isError(COMMANDS.takeOut, err)) return;
      FishTankModule.Ins.updateFishTankClientInfo(fishTankClientInfo);
      PopMgr.Ins.show(i18n("卸下成功"));
    },
  },
  { receiveErr: ["GetFishTankClientInfoR", "TakeOutFishTankR"] },
) {}
