import { HeroArtifactLO } from "@/config/heroArtifact";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C, HeroArtifactBaptizeAttr_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { ErrorCode, refuse } from "../errors";
import { addToStack, type Piece } from "../hero/pieces";
import type { Holding } from "../Holding";
import { randomUUID } from "../random";
import { row } from "../tables";

export type Entry = Fill<HeroArtifactBaptizeAttr_GameDef_S2C>;

export interface Toy extends Piece {
  /** Entries from re-rolls by slot, if any. */
  entries?: Record<number, Entry>;
  /** Its transformation, and the toys used for it. */
  level?: number;
  sectionLevel?: number;
  eaten?: readonly Triple[];
}

declare module "../Player" {
  interface Holdings {
    toys?: Toy[];
  }
}

/** Unchanged since it was made, worn or not. */
export const isNew = ({ entries, level, sectionLevel }: Toy): boolean => !entries && !level && !sectionLevel;

/** A toy as clients get it. */
export const toyRecord = ({ entries, eaten: _eaten, ...toy }: Toy): Fill<HeroArtifact_GameDef_S2C> => ({
  ...toy,
  baptizeAttr: Dictionary.ofRecord(entries),
  isInit: isNew({ entries, ...toy }),
});

/** Whether it belongs on a stack: not worn and unchanged. */
export const isPlain = (toy: Toy): boolean => !toy.heroUuid && isNew(toy);

export const stackOf = (toys: Toy[], code: number): Toy | undefined => toys.find((toy) => toy.num && toy.code === code && isPlain(toy));

/** Changes one toy, which may leave or join a stack. Returns its new record. */
export function changeToy(toys: Toy[], toy: Toy, change: Partial<Toy>): Toy {
  const changed = { ...toy, ...change, num: 1 };
  const stack = isPlain(changed) ? stackOf(toys.filter((other) => other !== toy), changed.code) : undefined;
  if (toy.num === 1 && !stack) return Object.assign(toy, change);
  toy.num--;
  if (stack) {
    stack.num++;
    return stack;
  }
  const single = { ...changed, uuid: randomUUID() };
  toys.push(single);
  return single;
}

export default {
  type: Entity.EEntityTypeHeroArtifact,
  list: "heroArtifacts",
  give(holdings, code, num) {
    row(HeroArtifactLO, code);
    holdings.toys ??= [];
    const { uuid } = addToStack(holdings.toys, stackOf(holdings.toys, code), { code, num });
    return [{ uuid, code, num }];
  },
  take(holdings, code, num) {
    const toys = holdings.toys ?? [];
    const stack = stackOf(toys, code);
    if (!stack || stack.num < num) refuse(ErrorCode.LackItem);
    stack.num -= num;
    holdings.toys = toys.filter((toy) => toy.num);
    return [{ uuid: stack.uuid, num }];
  },
} satisfies Holding;
