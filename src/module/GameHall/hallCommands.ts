import { openScreen } from "../common/openScreen";
import { command, numberOr } from "../gm/command";

command("lineEditor", { level: numberOr(1) }, ({ level }) => openScreen("LineEditor", level));
command("goatEditor", { level: numberOr(1) }, ({ level }) => openScreen("GoatEditor", level));
command("pipeEditor", { level: numberOr(1) }, ({ level }) => openScreen("PipeEditor", level));
