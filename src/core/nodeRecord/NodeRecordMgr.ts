import { HeroLO } from "@/config/hero";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins, peek } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import { recordEvents, recordPorts, report } from "./recordEvents";

/** Features raise what happened here; what is reported of it is not their business. */
export class NodeRecordMgr extends Listener {
  static get Ins(): NodeRecordMgr {
    if (!peek(NodeRecordMgr)) ins(NodeRecordMgr).init();
    return ins(NodeRecordMgr);
  }

  /** How many heroes of a colour the player owns. */
  private readonly _haveHeroColo = new Dictionary<Color, number>();

  /** The heroes of a reply are in the player's hands already: a colour's only one is the first. */
  fristCharacterHandle(reply?: { heros?: Iterable<{ code?: number }> }): void {
    const owned = this._haveHeroColo;
    const colorOf = (code = 0): Color => HeroLO.get(code)?.color ?? 0;
    const count = (color: Color): void => owned.add(color, (owned.getValue(color) ?? 0) + 1);
    owned.clear();
    for (const { code } of recordPorts.heroes()) count(colorOf(code));
    for (const { code } of reply?.heros ?? []) {
      const color = colorOf(code);
      if (owned.getValue(color) === 1) {
        if (color === Color.EColorTypePurple) report("first_character_purple");
        else if (color === Color.EColorTypeOrange) report("first_character_orange");
        else if (color === Color.EColorTypeRed) {
          report("first_character_red");
          recordPorts.askRating();
        }
      }
      count(color);
    }
  }

  private init(): void {
    for (const RecordEvent of recordEvents) new RecordEvent().init();
  }
}
