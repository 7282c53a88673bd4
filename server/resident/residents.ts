import { HangUpCreepLO, HangUpLO } from "@/config/hangup";
import { HeroLO } from "@/config/hero";
import { HOUR } from "@/rules/serverZone";
import { SLOTS } from "../hero/heroes";
import { inLanguage, type Language, LANGUAGES } from "../languages";
import { changeHoldings, newPlayer, type Player } from "../Player";
import { row, rows } from "../tables";
import names from "./residentNames.json";
import smallTalk from "./smallTalk.json";

/** Species of heroes; residents have all. */
const SPECIES = 10;
const FIRST_STAGE = 5;
const LAST_STAGE = 59;
/** From day `fromDay` on, the strongest resident rises by `stages` a day, up to `end`. */
const GROWTH = { fromDay: 10, stages: 3, end: 159 };
/** Stages for each star of a hero. */
const STAGES_A_STAR = 4;
/** Each four stages beyond this one bring the next title. Residents with a title also wear a skin. */
const STAGE_OF_TITLES = 22;
const TITLES = 10;
/** Number of avatars, taken from the heroes. */
const FACES = 12;

/** What residents say, by language. A line of the file has its translations, and an emoji at the end. */
const WORDS = LANGUAGES.map((_, index) => {
  const withEmoji = (line: readonly string[]): string => `${line[index]!} ${line.at(-1)!}`.trim();
  return {
    says: smallTalk.says.map(withEmoji),
    answers: smallTalk.answers.map(withEmoji),
    letters: smallTalk.letters.map((line) => line[index]!),
  };
});

/** Lines for a reader's language; text without Chinese gets English. */
export function wordsOf(text: string, language: Language): (typeof WORDS)[0] {
  if (!/\p{Script=Han}/u.test(text)) return inLanguage(WORDS, "en");
  return inLanguage(WORDS, language === "tw" ? "tw" : "cn");
}

/** A resident's name by language. */
export const namesOf = ({ playerId, serverId }: Pick<Player, "playerId" | "serverId">): string[] =>
  names[(serverId - 1) % names.length]![playerId - serverId * 100]!;

/** Times of the residents' last visible actions. */
const lastActions = new WeakMap<Player, number>();
export const markActive = (resident: Player, now: number): void => void lastActions.set(resident, now);
/** Seconds for which a resident stays online after an action. */
const STAY = 180;

/** When a resident was last online; 0 if they are, or have just acted. */
export function lastOnline(resident: Player, now: number): number {
  const { playerId } = resident;
  // Each third of a cycle they are online.
  const cycle = (1 + (playerId % 7) * 3) * HOUR;
  const cycleDt = now - ((now + playerId * 1999) % cycle);
  const offlineDt = Math.max(cycleDt + cycle / 3, (lastActions.get(resident) ?? 0) + STAY);
  return offlineDt > now ? 0 : offlineDt;
}

/** Returns those who are online, or everybody if nobody is. */
export function onlineOrAll(people: Player[], now: number): Player[] {
  const onlinePeople = people.filter((person) => !lastOnline(person, now));
  return onlinePeople.length ? onlinePeople : people;
}

/** Returns a resident's stage on a day. The strongest keep rising, or else active players would soon have no rivals ahead. */
function stageOn(day: number, place: number, { length }: readonly unknown[]): number {
  const last = Math.min(LAST_STAGE + GROWTH.stages * Math.max(day - GROWTH.fromDay, 0), GROWTH.end);
  return FIRST_STAGE + Math.round((place * (last - FIRST_STAGE)) / (length - 1));
}

/** Returns a section as hard as the resident is strong. Several later ones are equally hard; residents are spread over them. */
function sectionOf({ playerId }: Player, level: number): number {
  const sections = rows(HangUpLO).all.filter(({ round }) => row(HangUpCreepLO, round!.get(0)!).level === level);
  return sections[playerId % sections.length]?.id ?? level;
}

/** Updates a resident for a day of their server. */
export function updateResident(resident: Player, day: number): void {
  const { playerId, serverId, records } = resident;
  const place = playerId - serverId * 100;
  // Same stage, but another look and style on other servers.
  const kind = place + (serverId - 1) * 4;
  const stage = stageOn(day, place, names[(serverId - 1) % names.length]!);
  // Their results in other modes follow from this. Beyond the last stage it grows slowly.
  const record = Math.min(stage, LAST_STAGE) + Math.floor(Math.max(stage - LAST_STAGE, 0) / 5);
  const sectionLevel = Math.ceil(stage / 10) - 1;
  const heroes = Array.from({ length: SPECIES }, (_, species) => ({
    uuid: `${playerId}-${species}`,
    code: 41000001 + ((kind + species * 3) % SPECIES) * 100 + Math.floor(stage / STAGES_A_STAR),
    level: stage,
    sectionLevel,
    pos: SLOTS[species],
  }));
  for (const { code } of heroes) if (!rows(HeroLO).has(code)) throw new Error(`${resident.name} has no hero ${code}`);
  const title = Math.min(Math.floor((stage - STAGE_OF_TITLES) / 4), TITLES);
  const titles = title > 0 ? [{ uuid: "title", code: title, expiredDt: 0 }] : [];
  changeHoldings(resident, { level: stage, heroes, titles });
  const fieldsByFamily = {
    PlayerInfo: { avatar: `head_${1001 + (kind % FACES)}`, named: true, loginDays: stage },
    HangUpSystem: { sectionId: sectionOf(resident, record) + 1, record },
    Summoner: { level: stage, sectionLevel, dermaCode: title > 0 ? 100001 + (kind % 5) : 0 },
    SummonerTitle: { worn: Math.max(title, 0) },
  };
  for (const [family, fields] of Object.entries(fieldsByFamily)) {
    records[family] ??= {};
    Object.assign(records[family], fields);
  }
}

/** Returns a server's simulated players. They fill the chat, ranks and arenas, and are new at each start. */
export const residents = (serverId: number, now: number, day: number): Player[] =>
  names[(serverId - 1) % names.length]!.map((translations, index) => {
    const resident = { ...newPlayer(serverId * 100 + index, serverId, now), name: inLanguage(translations, "en") };
    updateResident(resident, day);
    return resident;
  });
