import { Listener } from "@/extension/eventListener/Listener";

/** The life of a feature controller. */
export interface IMoudle {
  /** Once, before any server data. */
  onLoad(): void;
  /** The player's data are there: register jumps, red dots and listeners, ask for the feature's data. */
  onEnterGame(): void;
  /** A reconnect, or a new day. */
  onUpdateData(newDay: boolean): void;
  /** Undoes `onEnterGame` and forgets the player's data. */
  onExitGame(): void;
}

/** Base of the feature controllers. */
export class BaseModule extends Listener implements IMoudle {
  onLoad(): void {}
  onEnterGame(): void {}
  onUpdateData(_newDay: boolean): void {}
  onExitGame(): void {}
}
