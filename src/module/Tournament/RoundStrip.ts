import { HangUpCompetitionLO } from "@/config/hangup";
import { ease } from "@/engine/ease";
import type { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { GameSprite } from "@/extension/game/GameSprite";
import { HangupPathUtils } from "../hangup/HangupPathUtils";
import { HangupRoundTypeIcon } from "../hangup/HangUpStage";
import { TournamentModule } from "./TournamentModule";

/** Places of the icons: the one leaving, the previous round, the current one, the next one, and one waiting. */
const PLACES = [
  { x: -250, y: 10, scale: 0.3, opacity: 0 },
  { x: -143, y: 10, scale: 0.7, opacity: 255 },
  { x: 0, y: 16, scale: 1, opacity: 255 },
  { x: 143, y: 10, scale: 0.7, opacity: 255 },
  { x: 250, y: 10, scale: 0.3, opacity: 0 },
] as const;
const SLIDE_SECONDS = 0.3;

/** Shows the rounds around the current one. They always slide by one place, however many rounds have passed. */
export class RoundStrip {
  /** Section and round in the middle; 0 before the first one. */
  private shownKey = 0;
  /** From left to right. */
  private icons: Node[] = [];

  init(root: Node): void {
    this.icons = [...root.children];
  }

  show(section: number, round: number): void {
    const key = 10 * section + round;
    if (key === this.shownKey) return;
    if (this.shownKey) {
      this.icons.forEach((icon, i) => {
        this.draw(icon, section, round, i - 2);
        stopTweens(icon);
        Object.assign(icon, PLACES[i + 1]);
        const move = tween(icon).to(SLIDE_SECONDS, { ...PLACES[i] }, { ease: ease.outSine });
        // The first icon comes back from the other side.
        if (i === 0) move.set({ ...PLACES[4] }).call(() => this.draw(icon, section, round, 2));
        move.start();
      });
      const [firstIcon, ...otherIcons] = this.icons as [Node, ...Node[]];
      this.icons = [...otherIcons, firstIcon];
    } else {
      this.icons.forEach((icon, i) => {
        Object.assign(icon, PLACES[i + 1]);
        this.draw(icon, section, round, i - 1);
      });
    }
    this.shownKey = key;
  }

  stop(): void {
    for (const icon of this.icons) stopTweens(icon);
  }

  private draw(icon: Node, section: number, round: number, offset: number): void {
    const name = iconAt(section, round, offset);
    icon.getComponent(GameSprite)!.source = name && HangupPathUtils.getUIPath(name);
  }
}

/** Returns the icon of the round at an offset from the current one; empty after the very last round. */
export function iconAt(section: number, round: number, offset: number): string {
  if (offset < 0) return "common_icon_ytg";
  const race = TournamentModule.Ins;
  const lastRound = HangUpCompetitionLO.get(section)?.round?.length ?? 0;
  const shownRound = round + offset;
  if (shownRound > lastRound) {
    const hasNextSection = !!HangUpCompetitionLO.get(section + 1);
    return hasNextSection ? HangupRoundTypeIcon[race.getRoundType(section + 1, shownRound - lastRound)] : "";
  }
  const encounterId = [race.PredictionCurId, race.PredictionNextId][offset];
  return encounterId ? "jbs_img_xiyi" : HangupRoundTypeIcon[race.getRoundType(section, shownRound)];
}
