import { TimeMgr } from "@/extension/time/TimeMgr";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";

/** Seconds of play after which a dot has to show what its own question, or one of those below it, says. */
const DELAY = 7;

/** Finds red dots that stay dark or lit although the questions say otherwise. */
export class DotWatch {
  /** When each dot that is wrong now was first seen so. A restart of the client makes new ones. */
  private wrongSince = new Map<object, number>();

  look(): string[] {
    const now = TimeMgr.Ins.timestamp;
    const dots = [...NoticeMgr.Ins["keys"]];
    const asking = new Set(dots.flatMap(([, dot]) => (dot.check?.() ? dot : [])));
    const isDue = (dot: (typeof dots)[number][1]): boolean => asking.has(dot) || [...dot.children].some(isDue);
    const wrong = dots.filter(([key, dot]) => isDue(dot) !== NoticeMgr.Ins.isNoticeShow(key));
    this.wrongSince = new Map(wrong.map(([, dot]) => [dot, this.wrongSince.get(dot) ?? now]));
    const stale = wrong.filter(([, dot]) => now - this.wrongSince.get(dot)! >= DELAY);
    return stale.map(([key]) => `the dot ${nameOf(key)} has been wrong for seconds`);
  }
}

const nameOf = (key: number): string => Object.entries(NoticeType).find(([, value]) => value === key)?.[0] ?? NoticeType.getName(key);
