import { HeroLO } from "@/config/hero";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { existingInstance, ins } from "@/extension/basecore/state";
import { Listener } from "@/extension/eventListener/Listener";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import { recordEvents, recordPorts, report, type ReportedHero } from "./recordEvents";

/** Receives events from features, and reports them. */
export class NodeRecordMgr extends Listener {
  static get Ins(): NodeRecordMgr {
    if (!existingInstance(NodeRecordMgr)) ins(NodeRecordMgr).init();
    return ins(NodeRecordMgr);
  }

  /** Number of owned heroes by colour. */
  private readonly _haveHeroColo = new Dictionary<Color, number>();

  /** Reports the first hero of a colour, but none if two come at once. The reply's heroes may already be among the player's or not. */
  fristCharacterHandle(reply?: { heros?: Iterable<ReportedHero> }): void {
    const counts = this._haveHeroColo;
    const colorOf = (code = 0): Color => HeroLO.get(code)?.color ?? 0;
    const count = (color: Color): void => counts.add(color, (counts.getValue(color) ?? 0) + 1);
    counts.clear();
    const gained = [...(reply?.heros ?? [])];
    const heroes = new Map([...recordPorts.heroes(), ...gained].map((hero) => [hero.uuid, hero]));
    for (const { code } of heroes.values()) count(colorOf(code));
    for (const { code } of gained) {
      const color = colorOf(code);
      if (counts.getValue(color) === 1) {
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
    for (const RecordEvent of recordEvents) new RecordEvent().init(this);
  }
}
