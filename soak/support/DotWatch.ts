import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";

/** Milliseconds after which a dot has to show what its own question says. */
const DELAY = 7000;

/** Finds red dots that stay dark or lit although their own question says otherwise. */
export class DotWatch {
  /** When each dot that is wrong now was first seen so. */
  private wrongSince = new Map<number, number>();

  look(): string[] {
    const now = Date.now();
    const wrong = [...NoticeMgr.Ins["keys"]].filter(([, { check, checkResult }]) => check && !check() !== !checkResult);
    this.wrongSince = new Map(wrong.map(([key]) => [key, this.wrongSince.get(key) ?? now]));
    const stale = [...this.wrongSince].filter(([, since]) => now - since >= DELAY);
    return stale.map(([key]) => `the dot ${nameOf(key)} has been wrong for seconds`);
  }
}

const nameOf = (key: number): string => Object.entries(NoticeType).find(([, value]) => value === key)?.[0] ?? NoticeType.getName(key);
