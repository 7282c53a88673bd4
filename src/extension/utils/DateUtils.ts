const PARTS: Record<string, (date: Date) => number> = {
  y: (date) => date.getFullYear(),
  M: (date) => date.getMonth() + 1,
  d: (date) => date.getDate(),
  h: (date) => date.getHours(),
  m: (date) => date.getMinutes(),
  s: (date) => date.getSeconds(),
};

export const DateUtils = {
  /** Formats milliseconds by the device's calendar, as in "yyyy-MM-dd hh:mm:ss"; single letters give no leading zeros. */
  formatTime(time: number, pattern: string): string {
    const date = new Date(time);
    return pattern.replace(/([yMdhms])\1*/g, (part) => String(PARTS[part[0]!]!(date)).padStart(part.length, "0"));
  },
};
