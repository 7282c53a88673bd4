import { HeroLO } from "@/config/hero";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { command, number } from "../gm/command";
import { give } from "../gm/orders";

/** Those that players can have: the table holds enemies, too. */
const heroesOf = (star: number): HeroLO[] =>
  HeroLO.store.getValues().getArray().filter(({ initStar, isVoidHero, isShow }) => initStar === star && !isVoidHero && isShow);

command("allNStartHero", { star: number }, ({ star }) => give(heroesOf(star).map(({ code }) => [Entity.EEntityTypeHero, code, 1])));
