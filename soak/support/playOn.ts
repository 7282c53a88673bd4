import type { Hand } from "./Hand";
import { enter, tapOrDrag } from "./actions";
import type { StillWorld } from "./StillWorld";

/** Enters the game and lets a hand play it second by second, with taps on enemies in between. */
export async function playOn(game: StillWorld, hand: Hand, from: number, to: number, note: (second: number) => void): Promise<void> {
  await enter(game);
  for (let second = from; second < to; second++) {
    hand.act(second);
    for (let quarter = 0; quarter < 4; quarter++) {
      if (hand.isFighting) tapOrDrag({ x: 150, y: 40 });
      await game.step(0.25);
    }
    note(second);
  }
}
