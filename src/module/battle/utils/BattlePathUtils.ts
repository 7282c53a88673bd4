const BUNDLE = "battle/";

/** Paths of battle resources. */
export const BattlePathUtils = {
  getBuffIcon: (name: string): string => `${BUNDLE}dynamic/buff/${name}`,
  getUIPath: (name: string): string => `${BUNDLE}ui3/${name}`,
  getNewUIPath: (name: string): string => `${BUNDLE}new_ui/${name}`,
  getSpinePath: (name: string): string => `${BUNDLE}spine/${name}`,
  getMsgIcon: (name: string): string => `${BUNDLE}dynamic/msg_icon/${name}`,
  getSkillEffectPath: (name: string): string => `battleSkillRes/prefabs/${name}`,
  getSkillConfigPath: (): string => "resources/skills/data",
};
