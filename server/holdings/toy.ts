import { HeroArtifactLO } from "@/config/heroArtifact";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ErrorCode, refuse } from "../errors";
import type { Holding } from "../Holding";
import { addTo, type Piece } from "../pieces";
import { randomUUID } from "../random";
import { row } from "../tables";

export type Toy = Piece;

declare module "../Player" {
  interface Holdings {
    toys?: Toy[];
  }
}

/** The toys of a code that nobody wears. */
export const stackOf = (toys: Toy[], code: number): Toy | undefined => toys.find((toy) => toy.code === code && !toy.heroUuid);

/** Puts so many into their stack, which begins with them. */
export const stack = (toys: Toy[], code: number, num: number): Toy => addTo(toys, stackOf(toys, code), { code, num });

/** Takes one out of its stack for a hero to wear. */
export function wear(toys: Toy[], toy: Toy, heroUuid: string): void {
  toy.num--;
  toys.push({ ...toy, uuid: randomUUID(), num: 1, heroUuid });
}

export default {
  type: Entity.EEntityTypeHeroArtifact,
  list: "heroArtifacts",
  give(holdings, code, num) {
    row(HeroArtifactLO, code);
    const { uuid } = stack((holdings.toys ??= []), code, num);
    return [{ uuid, code, num }];
  },
  take(holdings, code, num) {
    const toys = holdings.toys ?? [];
    const held = stackOf(toys, code);
    if (!held || held.num < num) refuse(ErrorCode.LackItem);
    held.num -= num;
    holdings.toys = toys.filter((toy) => toy.num);
    return [{ uuid: held.uuid, num }];
  },
} satisfies Holding;
