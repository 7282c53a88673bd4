import { command } from "../gm/command";
import { order } from "../gm/orders";

/** All members of the player's guild enrol; the guild fights without meeting the conditions. */
for (const name of ["enrollGuildPlayer", "forceEnrollGuild"] as const) command(name, {}, () => order(name));
