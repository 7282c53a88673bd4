import { command, number } from "../gm/command";
import { GMModule } from "../gm/GMModule";
import { MineClearanceModule } from "./MineClearanceModule";

function order(cmd: string, extra?: string): void {
  GMModule.Ins.send("test", "MakeTestOper", { cmd, extra });
  // The reply doesn't contain the new state of the maze.
  MineClearanceModule.Ins.askData();
}

command("passMine", { layer: number }, ({ layer }) => order("setAbyssMazeLayer", String(layer)));
command("resetMine", {}, () => order("resetAbyssMaze"));
