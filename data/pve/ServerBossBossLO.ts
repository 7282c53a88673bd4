import { creepCode } from "../hangup/enemies";

/** Those who guard the last chapters take turns, a week each. */
export default Array.from({ length: 5 }, (_, i) => {
  const chapter = 8 + i;
  const avatar = 2200 + chapter;
  const background = `background/chapter_${chapter}`;
  return {
    code: i + 1, creep1: [creepCode(avatar), 45, 300, 2, 1], bossAvatar: `head_${avatar}`, ext_background: background, battle_background: background,
  };
});
