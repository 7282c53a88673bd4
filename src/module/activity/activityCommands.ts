import { command, number } from "../gm/command";
import { order } from "../gm/orders";

command("refreshLanternRiddleData", { code: number }, ({ code }) => void order("refreshLanternRiddleData", { code }));
