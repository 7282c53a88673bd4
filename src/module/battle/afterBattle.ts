import { UIMgr } from "@/core/manager/UIMgr";
import { Stage } from "@/engine/Stage";
import { ins } from "@/extension/basecore/state";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType } from "@/extension/view/ViewEnums";

/** A screen, or a part of one. */
interface Screen {
  undo(step: () => void): void;
}

/** Seconds after a reply within which its battle is in sight, unless it's lost. */
const ARRIVAL_SECONDS = 3;
/** They cover all others, or tell the end themselves. */
const BATTLE_SCREENS = ["BattleShellView", "TrialBossBattleShellView", "BattleResultView"];

/** Requests for battles that aren't in sight yet, and what waits for that. */
class ComingBattles {
  readonly requests = new Set<SentRequest>();
  readonly waiting = new Set<() => void>();

  constructor() {
    UIMgr.Ins.addListener(UIEventType.OpenAnimationDone, (_event, [name]) => {
      if (BATTLE_SCREENS.includes(name)) this.end(...this.requests);
    });
  }

  end(...requests: SentRequest[]): void {
    for (const request of requests) this.requests.delete(request);
    if (this.requests.size) return;
    const acts = [...this.waiting];
    this.waiting.clear();
    for (const act of acts) Stage.Ins.guard(act);
  }
}

/** Called with each request for a battle whose end shows on other screens, too. */
export function awaitBattle(request: SentRequest): SentRequest {
  const coming = ins(ComingBattles);
  coming.requests.add(request);
  return request.whenEnded((outcome) => {
    if (outcome === Outcome.Reply) TimeMgr.Ins.callLater(ARRIVAL_SECONDS, () => coming.end(request));
    else coming.end(request);
  });
}

/**
 * For a screen's listeners: returns `draw`, which then waits until a battle that was asked for covers the screen. The server decides it at
 * once, and what it has changed would give away its end.
 */
export function afterBattle<S extends Screen>(screen: S, draw: (this: S) => void): () => void {
  const { requests, waiting } = ins(ComingBattles);
  const act = (): void => draw.call(screen);
  screen.undo(() => waiting.delete(act));
  return () => {
    if (requests.size) waiting.add(act);
    else act();
  };
}
