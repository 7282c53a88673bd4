import { RuneLO } from "@/config/equip";
import * as RuneProto from "@/proxy/proto/RuneProto";
import { isPlaceOpen, typeOfPlace } from "@/rules/runes";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { ownHero } from "../heroes";
import { type Rune, runeRecord, stack } from "../holdings/rune";
import type { Holdings, Player } from "../Player";
import { randomUUID } from "../random";
import { row, rows } from "../tables";
import { challengeInfo } from "./hangUpSystem";

const ownRune = (runes: readonly Rune[], uuid: string | undefined): Rune =>
  runes.find((rune) => rune.uuid === uuid) ?? refuse(ErrorCode.Missing);

/** Changes a player's runes and gives the records of those that it touches. */
function change(player: Player, act: (runes: Rune[]) => Rune[]): { runeList: ReturnType<typeof runeRecord>[] } {
  const runes = structuredClone(player.holdings.runes ?? []) as Rune[];
  const touched = new Set(act(runes));
  const left = runes.filter(({ num }) => num > 0);
  Object.assign(player, { holdings: { ...player.holdings, runes: left } satisfies Player["holdings"] as Holdings });
  return { runeList: [...touched].map(runeRecord) };
}

function takeOff(runes: Rune[], rune: Rune): Rune[] {
  rune.num = 0;
  return [rune, stack(runes, rune.code, 1, rune.chosen)];
}

export default family("Rune", RuneProto, {
  GetRuneInfo: (_message, { player }) => ({ runeList: (player.holdings.runes ?? []).map((rune) => runeRecord(rune as Rune)) }),

  /** What the position held before goes back. */
  PutOnRune({ uuid, heroUuid, pos = 0 }, { player }) {
    const hero = ownHero(player, heroUuid);
    if (!isPlaceOpen(pos, challengeInfo(player).sectionId ?? 0, rows)) refuse(ErrorCode.NotReached);
    return change(player, (runes) => {
      const rune = ownRune(runes, uuid);
      if (rune.heroUuid || row(RuneLO, rune.code).type !== typeOfPlace(pos)) refuse(ErrorCode.BadRequest);
      const before = runes.find((one) => one.heroUuid === hero.uuid && one.pos === pos);
      const worn = { ...rune, uuid: randomUUID(), num: 1, heroUuid: hero.uuid, pos };
      rune.num--;
      runes.push(worn);
      return [rune, worn, ...(before ? takeOff(runes, before) : [])];
    });
  },

  PutDownRune: ({ uuids = [] }, { player }) =>
    change(player, (runes) =>
      [...uuids].flatMap((uuid) => {
        const rune = ownRune(runes, uuid);
        return rune.heroUuid && rune.num ? takeOff(runes, rune) : refuse(ErrorCode.BadRequest);
      }),
    ),
});
