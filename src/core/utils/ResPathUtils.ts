const ROOT = "resources/";

/** Paths of assets that code refers to. */
export const ResPathUtils = {
  ViewPrefabPath: "prefabs/view/",
  BgmPath: "audio/bgm/",
  SoundPath: "audio/sound/",

  getPrefabPath: (name: string): string => `${ROOT}prefabs/${name}`,
  getConfigPath: (name: string): string => `${ROOT}config/${name}`,
  geDataPath: (name: string): string => `${ROOT}data/${name}`,
  getFontPath: (name: string): string => `${ROOT}fonts/${name}`,
  getShaderPath: (name: string): string => `${ROOT}shaders/${name}`,
  getSkillPath: (name: string): string => `${ROOT}skills/${name}`,
  getMaterialPath: (name: string): string => `${ROOT}materials/${name}`,
  getTexturePath: (name: string): string => `${ROOT}ui/${name}`,
  getBgmPath: (name: string): string => `${ROOT}audio/bgm/${name}`,
  getSoundPath: (name: string): string => `${ROOT}audio/sound/${name}`,
  getCommonTexturePath: (name: string): string => `${ROOT}new_ui/common/${name}`,
  getStoriesPathPath: (name: string): string => `${ROOT}stories/${name}`,
  getModelPath: (name: string): string => `model/${name}`,
  /** Returns the path of a model's skeleton, or "" without a model. */
  getSkeletonPath: (model = ""): string => model && ResPathUtils.getModelPath(`${model}/${model}`),
  /** Returns the background of a choice in the settings. */
  getChoicePath: (isChosen: boolean): string => `player/new_ui/common_btn_kjanniu${isChosen ? "01" : "02"}`,
  getActivityEntranceIconPath: (name: string): string => `ext_ui/activity/entranceIcon/${name}`,
  /** Some configuration columns already name the folder. */
  getShuzhiPath: (name: string): string => (name.startsWith("shuzhi/") ? name : `shuzhi/${name}`),
};
