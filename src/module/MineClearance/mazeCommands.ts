import { command, number } from "../gm/command";
import { GMModule } from "../gm/GMModule";

command("passMine", { layer: number }, ({ layer }) =>
  GMModule.Ins.send("test", "MakeTestOper", { cmd: "setAbyssMazeLayer", extra: String(layer) }),
);
command("resetMine", {}, () => GMModule.Ins.send("test", "MakeTestOper", { cmd: "resetAbyssMaze" }));
