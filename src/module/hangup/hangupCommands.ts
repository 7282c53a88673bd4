import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleModule } from "../battle/BattleModule";
import { GMBattleSpeed } from "../battle/battleSpeed";
import { command, number } from "../gm/command";
import { orderCommand } from "../gm/orders";
import { HangUpModule } from "./HangUpModule";

orderCommand("HangUpSkipLayer");
command("autoTorch", {}, () => HangUpModule.Ins.autoTorch());
command("setHangupSpeed", { factor: number }, ({ factor }) =>
  BattleModule.Ins.getRuntime(BattleType.EBattleTypeHangUpSystem)?.frame?.setLocalSpeedMul(factor),
);
command("setBattleSpeed", { factor: number }, ({ factor }) => {
  GMBattleSpeed.value = factor;
  HangUpModule.Ins.sendBattleTorchCmd();
});
