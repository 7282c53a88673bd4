import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { addHero } from "../hero/heroes";
import type { Holding } from "../Holding";

export default {
  type: Entity.EEntityTypeHero,
  list: "heros",
  /** Always one, as `knownHeroesToChips` exchanges further ones. */
  give: ({ heroes }, code) => [addHero(heroes, code)],
} satisfies Holding;
