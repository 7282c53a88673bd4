const BUNDLE = "hangup";

/** Paths in the bundle of the idle stages. */
export const HangupPathUtils = {
  getPath: (path: string): string => `${BUNDLE}/${path}`,
  getUIPath: (path: string): string => `${BUNDLE}/new_ui/${path}`,
  getSpinePath: (name: string): string => `${BUNDLE}/new_spine/${name}/${name}`,
};
