/** How the battles of one type are presented; a feature changes what it needs. */
export class BattleModuleConfig {
  /** Seconds after which the result closes by itself; 0 for never. */
  autoNext = 0;
  /** Of the battles that wait, only the newest is shown. */
  keepOnlyOne = true;
  /** Battles of older groups than the newest one's aren't shown. */
  keepOnlyOneGroup = true;
  /** The shell opens on the layer of ordinary screens. */
  isModal = false;
  frameClass = "BattleFrame";
  viewPrefab = "battle/prefabs/view/battle_view";
  bgPath = "battle/bg/common_bg_zjmcj1";
  /** After a loss the result tells how to grow stronger. */
  showStrongWay = true;
  name: string | undefined;
  /** Opens the feature's own main screen. */
  jumpFun: (() => void) | undefined;
  /** Shows the battle in place of the default shell. */
  openView: (() => void) | undefined;
  closeView: (() => void) | undefined;
  /** Shows the result in place of the default view. Returns true if the feature ends the battle itself, later. */
  openResultView: ((uuid: string) => boolean | void) | undefined;
  /** Whether the default result view offers the next stage. */
  isResultShowNextBattleBtn: ((uuid: string) => boolean) | undefined;
  resultClickNextBattleBtnHandle: ((uuid: string) => void) | undefined;
}
