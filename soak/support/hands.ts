import { LoginStageType } from "@/core/agent/LoginStageType";
import type { Point } from "@/engine/geometry";
import { TouchDispatcher } from "@/engine/Touch";
import { canStart, isInGame, pressStart } from "../../test/support/screens";
import type { StillWorld } from "./StillWorld";

/** From the login screen, or wherever the link broke, into the game. */
export async function enter(game: StillWorld): Promise<void> {
  await game.until(() => {
    if (canStart(LoginStageType.DoLoginSucc, LoginStageType.StartLoginFaild)) pressStart();
    return isInGame();
  });
}

export function touch(from: Point, to = from): void {
  const { Ins } = TouchDispatcher;
  Ins.input("start", from.x, from.y);
  for (let i = 1; i <= 4; i++) Ins.input("move", from.x + ((to.x - from.x) * i) / 4, from.y + ((to.y - from.y) * i) / 4);
  Ins.input("end", to.x, to.y);
}
