import { command, text } from "../gm/command";
import { order } from "../gm/orders";

command("hangUpCompetitionTestEncounter", { id: text }, (extra) => order("hangUpCompetitionTestEncounter", extra));
