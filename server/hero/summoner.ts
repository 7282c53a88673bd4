import type { Fill } from "@/extension/socket/fields";
import type { Summoner_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { Player } from "../Player";
import { records } from "../records";

export const summoner = records("Summoner", () => ({
  level: 1, sectionLevel: 0, dermaCode: 0, vehicleCode: 0, destinyNum: 0, skills: [] as number[],
}));

export const summonerInfo = (player: Player): Fill<Summoner_GameDef_S2C> => ({ ...summoner(player) });
