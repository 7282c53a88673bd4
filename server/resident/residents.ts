import { HeroLO } from "@/config/hero";
import { grown, SLOTS } from "../hero/heroes";
import { newPlayer, type Player } from "../Player";
import { rows } from "../tables";
import names from "./residentNames.json";
import smallTalk from "./smallTalk.json";

/** Everybody has all of them. */
const SPECIES = 10;
const [FIRST_STAGE, LAST_STAGE] = [5, 59];
/** A star more for so many stages. */
const STAGES_A_STAR = 4;
/** Beyond it they wear titles and skins. */
const STAGE_OF_TITLES = 22;
/** Their pictures are those of the heroes. */
const FACES = 12;
const HOUR = 3600;

/** What they say, and what they answer to somebody who writes like this. */
export const wordsOf = (text: string): (typeof smallTalk)["cn"] => smallTalk[/\p{Script=Han}/u.test(text) ? "cn" : "en"];

export const isChinese = (language = ""): boolean => /^(cn|tw)$/.test(language);

/** In Chinese and in English. */
export const namesOf = ({ playerId, serverId }: Pick<Player, "playerId" | "serverId">): string[] =>
  names[(serverId - 1) % names.length]![playerId - serverId * 100]!;

/** When they last did something that others see. */
const acted = new WeakMap<Player, number>();
export const showUp = (resident: Player, now: number): void => void acted.set(resident, now);
/** So long they stay afterwards. */
const STAY = 600;

/** They come and go, each at their own hours: when they were last there, 0 while they are. Who acts is there, too. */
export function lastThere(resident: Player, now: number): number {
  const { playerId } = resident;
  const cycle = (1 + (playerId % 7) * 3) * HOUR;
  const since = (now + playerId * 1999) % cycle;
  const left = Math.max(now - since + cycle / 3, (acted.get(resident) ?? 0) + STAY);
  return since < cycle / 3 || left > now ? 0 : left;
}

/** The players without accounts: they fill a server's chat, ranks and arenas, and begin anew with it. */
export const residents = (serverId: number, now: number): Player[] =>
  names[(serverId - 1) % names.length]!.map(([, name = ""], i, { length }) => {
    const player = newPlayer(serverId * 100 + i, serverId, now);
    // Who is as far on another server looks and fights otherwise.
    const kind = i + (serverId - 1) * 4;
    const stage = FIRST_STAGE + Math.round((i * (LAST_STAGE - FIRST_STAGE)) / (length - 1));
    const sectionLevel = Math.ceil(stage / 10) - 1;
    const heroes = Array.from({ length: SPECIES }, (_, place) => ({
      uuid: `${player.playerId}-${place}`,
      code: 41000001 + ((kind + place * 3) % SPECIES) * 100 + Math.floor(stage / STAGES_A_STAR),
      level: stage,
      sectionLevel,
      pos: SLOTS[place],
    }));
    const title = Math.floor((stage - STAGE_OF_TITLES) / 4);
    const titles = title > 0 ? [{ uuid: "title", code: title, expiredDt: 0 }] : [];
    const dermaCode = title > 0 ? 100001 + (kind % 5) : 0;
    for (const { code } of heroes) if (!rows(HeroLO).has(code)) throw new Error(`${name} has no hero ${code}`);
    const resident = {
      ...player,
      name,
      holdings: { ...player.holdings, level: stage, heroes, titles },
      records: {
        PlayerInfo: { avatar: `head_${1001 + (kind % FACES)}`, named: true, loginDays: stage },
        HangUpSystem: { sectionId: stage + 1, record: stage },
        Summoner: { level: stage, sectionLevel, dermaCode },
        SummonerTitle: { worn: Math.max(title, 0) },
      },
    };
    grown.set(resident, undefined);
    return resident;
  });
