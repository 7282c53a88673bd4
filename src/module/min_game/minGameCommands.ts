import { openScreen } from "../common/openScreen";
import { command } from "../gm/command";

command("flyBird", {}, () => openScreen("MGFlyBirdView"));
