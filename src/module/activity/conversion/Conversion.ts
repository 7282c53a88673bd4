import type { BaseView } from "@/core/view/BaseView";
import { ease } from "@/engine/ease";
import type { Point } from "@/engine/geometry";
import type { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import type { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { Outcome } from "@/extension/socket/SentRequest";
import type { AnyRule } from "@/rules/activity";
import { HeroModule } from "../../hero/HeroModule";
import type { ActivityPage } from "../base/ActivityPage";

/** Pixels by which the dogs' paths are bent, so that they don't collide. */
const BEND = 60;

/** Runs a conversion on a page: two dogs swap places, the request is sent, then the new heroes are celebrated. */
export class Conversion {
  /** Set from the tap until the server has sent the new heroes or refused. */
  isBusy = false;
  private isSent = false;
  private celebrate = (): void => {};
  private isDue = (): boolean => true;
  private readonly places: readonly Point[];

  constructor(
    private readonly page: BaseView & ActivityPage<AnyRule>,
    private readonly burst: GameSpine,
    private readonly dogs: readonly [Node, Node],
  ) {
    this.places = dogs.map(({ x, y }) => ({ x, y }));
  }

  /** Starts the animation. Returns a function that stops it; then nothing is sent, nor if `isDue` has become false. */
  begin(args: object, celebrate: () => void, isDue = (): boolean => true): () => void {
    this.isBusy = true;
    this.celebrate = celebrate;
    this.isDue = isDue;
    this.dogs.forEach((dog, i) => {
      const from = this.places[i]!;
      const to = this.places[1 - i]!;
      tween(dog)
        .to(0.35, { x: (from.x + to.x) / 2, y: from.y + (i ? -BEND : BEND) }, { ease: ease.inCubic })
        .to(0.35, to, { ease: ease.outCubic })
        .start();
    });
    const stop = showOnce(this.burst, "ui_fwjh_hc", () => this.send(args));
    return () => {
      stop();
      this.end();
    };
  }

  private send(args: object): void {
    const request = this.isDue() ? this.page.operate(args, (reward) => reward.show()) : undefined;
    // Set before the reply, since the server may send the new heroes first.
    this.isSent = HeroModule.Ins.isClearHeroHistory = !!request;
    const fail = (): void => {
      HeroModule.Ins.isClearHeroHistory = false;
      if (!this.isBusy) return;
      this.end();
      this.page.draw();
    };
    if (!request) return fail();
    request.whenEnded((outcome) => {
      if (outcome !== Outcome.Reply) fail();
    });
  }

  /** To be called when the server has sent heroes. Returns whether that ended the conversion. */
  done(celebrate = this.celebrate): boolean {
    if (!this.isSent) return false;
    this.end();
    celebrate();
    return true;
  }

  private end(): void {
    this.isBusy = this.isSent = false;
    this.dogs.forEach((dog, i) => {
      stopTweens(dog);
      Object.assign(dog, this.places[i]);
    });
  }
}
