import type { Language } from "../languages";
import announcements from "./announcements.json";

type Shown = Record<"title" | "img" | "content", string[]> & { editTime: number };

/** A new `editTime` shows an announcement again to those who have seen the last one. */
export function announcement(kind: keyof typeof announcements, language: Language): { code: number; data: Shown } {
  const { editTime, [language]: entries } = announcements[kind];
  const [title, img, content] = [0, 1, 2].map((field) => entries.map((entry) => entry[field]!)) as [string[], string[], string[]];
  return { code: 200, data: { title, img, content, editTime } };
}
