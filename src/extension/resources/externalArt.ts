const PREFIXES = ["ext_ui/", "voices/", "shuzhi/", "heroBust/", "fashion/", "model/", "model_bs/", "fairylandHero/", "userProto"];

/** Whether a path leads to art outside the game's own bundles. */
export const isExternalArt = (path: string): boolean => PREFIXES.some((prefix) => path.startsWith(prefix));
