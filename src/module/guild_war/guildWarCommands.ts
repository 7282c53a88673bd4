import { command } from "../gm/command";
import { order } from "../gm/orders";

/** Sign up all members of the player's guild, and let the guild fight without the requirements. */
for (const name of ["enrollGuildPlayer", "forceEnrollGuild"] as const) command(name, {}, () => order(name));
