import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ins, lasting } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { type SentRequest, Outcome } from "@/extension/socket/SentRequest";

/** A result as it's saved. What the figures mean is up to the kind. */
type Result = readonly [kind: string, game: number, ...figures: (number | string)[]];
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type SendResult = (game: number, ...figures: any[]) => SentRequest;

const senders = lasting(new Map<string, SendResult>());

/** Registers how results of a kind are sent: `registerResult("hall", (type, level, seconds) => …)`. The server counts each once. */
export function registerResult(kind: string, send: SendResult): void {
  senders.set(kind, send);
}

/** Devices save the results under the name of this class, so it must stay. */
class Kept {
  results: Result[] = [];
}

/** Results of games played on the client. Each is kept until the server has answered, even if the connection is lost. */
@MVCRegister
export class GameResults extends BaseModule {
  static get Ins(): GameResults {
    return ins(GameResults);
  }

  private readonly pendingResults = new Set<Result>();

  private get saved(): Kept {
    return this.cacheData(Kept);
  }

  report(...result: Result): void {
    this.saved.results.push(result);
    this.saveCacheData();
    this.send(result);
  }

  /** Whether a game's last result is still unanswered. */
  isWaiting(kind: string, game: number): boolean {
    return this.saved.results.some(([savedKind, savedGame]) => savedKind === kind && savedGame === game);
  }

  /** Like `isWaiting`, but also sends the result again and tells the player. */
  resendIfWaiting(kind: string, game: number): boolean {
    if (!this.isWaiting(kind, game)) return false;
    this.askData();
    PopMgr.Ins.show(i18n("上一局的成绩还在路上"));
    return true;
  }

  override askData(): void {
    for (const result of this.saved.results) if (!this.pendingResults.has(result)) this.send(result);
  }

  private send(result: Result): void {
    const [kind, game, ...figures] = result;
    this.pendingResults.add(result);
    senders.get(kind)!(game, ...figures).whenEnded((outcome) => {
      this.pendingResults.delete(result);
      if (outcome !== Outcome.Reply && outcome !== Outcome.Refused) return;
      this.saved.results = this.saved.results.filter((savedResult) => savedResult !== result);
      this.saveCacheData();
    });
  }
}
