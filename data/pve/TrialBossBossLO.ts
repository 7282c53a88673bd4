import { creepCode } from "../hangup/enemies";

/** Those who guard the last chapters stay away; each day a different one comes. */
export default Array.from({ length: 7 }, (_, i) => {
  const code = i + 1;
  const chapter = `background/chapter_${code}`;
  return {
    code, weekNum: code, creep1: [creepCode(2200 + code), 40, 120, 2, 1], bossAvatar: `head_${2200 + code}`, ext_background: chapter,
    battle_background: chapter,
  };
});
