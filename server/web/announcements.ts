import announcements from "./announcements.json";

/** In Chinese or English. A new `editTime` shows an announcement again to those who have seen the last one. */
export function announcement(kind: keyof typeof announcements, language = ""): object {
  const { editTime, cn, en } = announcements[kind];
  const entries = ["cn", "tw"].includes(language) ? cn : en;
  const [title, img, content] = [0, 1, 2].map((field) => entries.map((entry) => entry[field]));
  return { code: 200, data: { title, img, content, editTime } };
}
