import { HOUR, levels, LOST, STAGES, WON } from "./ladder";

/** From here on a lost battle costs a star, though never a stage. */
const LOSES_FROM = 3;

export default levels.map(({ stage, stars }, i) => {
  const isLast = levels[i + 1]?.stage !== stage;
  const perHour = Math.ceil((stage - 1) / 2.5);
  return {
    code: i + 1, stage, stars, strName: STAGES[stage - 1],
    successRewards: WON, failRewards: LOST,
    promotioTimes: isLast && stage < STAGES.length ? 3 : 0,
    lastCode: stage >= LOSES_FROM && levels[i - 1]?.stage === stage ? i : 0,
    hangUpRewards: HOUR, hangUpCd: perHour && 3600 / perHour, hangUpMaxDuration: perHour && 12 * 3600,
    battleBg: `pws_img_st${Math.ceil(stage / 2)}`, stageEffect: `ui_paiweisaidw0${stage}`,
  };
});
