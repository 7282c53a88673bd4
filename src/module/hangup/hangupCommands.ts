import { command } from "../gm/command";
import { orderCommand } from "../gm/orders";
import { HangUpModule } from "./HangUpModule";

orderCommand("HangUpSkipLayer");
command("autoTorch", {}, () => HangUpModule.Ins.autoTorch());
