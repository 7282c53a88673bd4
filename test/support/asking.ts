import { basename } from "node:path";
import type { IServerData } from "@/core/agent/ServerData";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { attempt } from "../../server/attempt";
import type { Family } from "../../server/Family";
import { changeHero } from "../../server/hero/heroes";
import type { Player } from "../../server/Player";
import type { Session } from "../../server/Session";
import { World } from "../../server/World";
import { unknownFields } from "./knownFields";

export type Amounts = Record<string, number>;
export type Message = object | ((demo: Player) => object);

const families = import.meta.glob<Family>("../../server/families/*.ts", { eager: true, import: "default" });

export const [DIAMOND, GOLD, BONE, CHOICE] = [1, 2, 30000001, 30000303];
export const [SHIBA, HUSKY, DOBERMAN, GENERAL, JACK] = [41000008, 41000111, 41000439, 41000840, 41000940];
const VOID = 41001000;
export const [FANG, FINE_FANG] = [70000101, 70000103];
export const [LAMP, BALL, HOURGLASS, SCROLL] = [80000001, 80000002, 80000004, 80000101];
export const [DEMO, FRIEND] = [100000, 126];

/** Opens a server world without any connections. */
export function openWorld(): World {
  const world = new World();
  world.open([{ s_id: 1 }] as IServerData[]);
  return world;
}

/** Returns how many of each thing a player holds. */
function heldBy({ holdings: { money, items, toys = [], runes = [], magicals = [] } }: Player): Amounts {
  const held: Amounts = { ...money, ...items };
  for (const { code, num } of [...toys, ...runes, ...magicals]) held[code] = (held[code] ?? 0) + num;
  return held;
}

/** Sends a request as the demo account. Returns the changes to what it holds. */
export function ask(world: World, request: string, message: Message = {}): Amounts {
  const { demo } = world;
  const [family, name] = request.split(".") as [string, string];
  const { handlers, commands } = families[`../../server/families/${family}.ts`]!;
  const fields = message instanceof Function ? (message(demo) as object) : message;
  const before = heldBy(demo);
  const reply = attempt(() => handlers[name]!(fields, { player: demo, world, push() {} } as unknown as Session));
  const { cls } = commands[commands.findIndex((command) => command.name === name) + 1]!;
  const unknown = unknownFields(cls, reply ?? {});
  if (unknown.length) throw new Error(`clients don't know ${unknown.join(" and ")}`);
  const after = heldBy(demo);
  const changes = Object.keys({ ...before, ...after }).map((code) => [code, (after[code] ?? 0) - (before[code] ?? 0)] as const);
  return Object.fromEntries(changes.filter(([, change]) => change));
}

/** All requests that only ask, as `ask` takes them. */
export const questions = Object.entries(families).flatMap(([path, { commands, handlers }]) =>
  commands.filter(({ cls, name }) => cls.isQuestion && handlers[name]).map(({ name }) => `${basename(path, ".ts")}.${name}`),
);

/** Returns the fields that name a hero. */
export const withHero = (wanted: number, more: object = {}) => ({ holdings }: Player): object => {
  const { uuid } = holdings.heroes.find(({ code }) => code === wanted)!;
  return { uuid, heroUuid: uuid, ...more };
};

/** Returns the uuid of a toy, rune or treasure, either unused or worn. */
export const uuidOf = ({ holdings: { toys = [], runes = [], magicals = [] } }: Player, wanted: number, isWorn = false): string =>
  [...toys, ...runes, ...magicals].find(({ code, heroUuid }) => code === wanted && !!heroUuid === isWorn)!.uuid;

export const setRecord = ({ records }: Player, family: string, record: object): void =>
  void Object.assign((records[family] ??= {}), record);
/** Changes a record of the player before the request. */
export const having = (family: string, record: object, message: Message = {}) => (demo: Player): object => {
  setRecord(demo, family, record);
  return message instanceof Function ? (message(demo) as object) : message;
};

export const combine = (...runes: [code: number, isWorn?: boolean][]) => (demo: Player): object =>
  ({ code: runes[0]![0] + 1, chosenAttr: 1, costs: runes.map((rune) => uuidOf(demo, ...rune)) });

export const takeApart = (num: number, ...rune: [code: number, isWorn?: boolean]) => (demo: Player): object =>
  ({ info: { type: Entity.EEntityTypeRune, list: [{ uuid: uuidOf(demo, ...rune), num }] } });

/** Binds the void hero to a partner. Returns the fields that name it. */
export function withBoundVoidHero(demo: Player): object {
  const [partner, ...others] = demo.holdings.heroes;
  const { uuid: voidHeroUuid } = others.find(({ code }) => code === VOID)!;
  changeHero(demo, voidHeroUuid, { boundHeroUuid: partner!.uuid });
  return { voidHeroUuid };
}

/** A message with the uuid of a toy, rune or treasure. */
export const withUuid = (wanted: number, isWorn?: boolean, more?: (demo: Player) => object) => (demo: Player): object =>
  ({ uuid: uuidOf(demo, wanted, isWorn), ...more?.(demo) });
export const asMaterial = (...material: [code: number, isWorn?: boolean]) => (demo: Player): object =>
  ({ pos: 1, uuidInfo: [{ uuid: uuidOf(demo, ...material), num: 1 }] });

/** The first opponent that the arena offers. */
export const rival = ({ records }: Player) => ({ playerId: (records.ServerArena as { offered: number[] } | undefined)?.offered[0] });
