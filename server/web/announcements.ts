import type { Language } from "../languages";
import announcements from "./announcements.json";

/** Title, picture and text of each announcement. */
type Announcements = Record<"title" | "img" | "content", string[]> & { editTime: number };

/** A new `editTime` shows an announcement again to those who have seen the last one. */
export function announcement(kind: keyof typeof announcements, language: Language): { code: number; data: Announcements } {
  const { editTime, [language]: entries } = announcements[kind];
  const data: Announcements = { title: [], img: [], content: [], editTime };
  for (const [title = "", img = "", content = ""] of entries) {
    data.title.push(title);
    data.img.push(img);
    data.content.push(content);
  }
  return { code: 200, data };
}
