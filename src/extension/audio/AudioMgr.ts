import { Phase, Stage } from "@/engine/Stage";
import { audio } from "@/platform/audio";
import { RefClass } from "../basecore/ClassUtils";
import { List } from "../basecore/List";
import { retryPause } from "../basecore/retryPause";
import { ins } from "../basecore/state";
import { Listener } from "../eventListener/Listener";
import { PoolMgr } from "../pool/PoolMgr";
import { LoadUtils } from "../resources/LoadUtils";
import { TimeMgr } from "../time/TimeMgr";
import { AudioEventType } from "./AudioEventType";
import { AudioPlayer } from "./AudioPlayer";

export interface AudioSettings {
  bgmEnabled: boolean;
  soundEnabled: boolean;
  bgmVolume: number;
  soundVolume: number;
  /** Folder of the voice files; empty for `voices` in the sounds' folder. */
  voiceDir: string;
}

/** How long after its first failed load the music is tried again. */
const RETRY_SECONDS = 5;
/** Folder of the voices that are the same in all languages. */
const SHARED_VOICES = "voices/";
const clamp = (volume: number): number => Math.min(Math.max(volume, 0), 1);

/** Plays one piece of music over and over, and sounds and voices once. Names are those of files in their folders. */
@RefClass
export class AudioMgr extends Listener {
  static get Ins(): AudioMgr {
    return ins(AudioMgr);
  }

  /** The music's volume while a focus voice speaks, unless the music is set lower. */
  bgmVolumeWhenPlayVoice = 0.3;

  private _bgmRootPath = "";
  private _soundRootPath = "";
  private _voiceRootPath = "";
  private _defaultBgmPath = "";
  private _bgmPath = "";
  private _bgmVolume = 1;
  private _soundVolume = 1;
  private _voiceVolume = 1;
  private _bgmEnabled = true;
  private _soundEnabled = true;
  /** How long it takes to lower the music for a focus voice, and to raise it again. */
  private _bgmVolumeWhenPlayVoiceFadeTime = 0.5;
  /** How long music takes to fade in or out. */
  private readonly _fadeTime = 1.5;
  private _retryBgmTimer = 0;
  /** Failed loads of the current music. */
  private bgmFailures = 0;
  private _isInit = false;
  private _bgmPlayer: AudioPlayer | undefined;
  private readonly _soundStore = new List<AudioPlayer>();
  private readonly _voiceStore = new List<AudioPlayer>();
  private isBgmLowered = false;

  constructor() {
    super();
    Stage.Ins.on(Phase.Update, (dt) => audio.now.step(dt));
  }

  init(bgmRoot: string, soundRoot: string, settings: AudioSettings): void {
    this._isInit = true;
    this.bgmEnabled = settings.bgmEnabled;
    this.soundEnabled = settings.soundEnabled;
    this.bgmVolume = settings.bgmVolume;
    this.soundVolume = settings.soundVolume;
    if (bgmRoot) this._bgmRootPath = LoadUtils.folderPathFilter(bgmRoot);
    if (!soundRoot) return;
    this._soundRootPath = LoadUtils.folderPathFilter(`${soundRoot}/common/`);
    this._voiceRootPath = LoadUtils.folderPathFilter(settings.voiceDir || `${soundRoot}/voices/`);
  }

  dispose(): void {
    audio.now.stopAll();
  }

  getBgmPath(name: string): string {
    return this._bgmRootPath + name;
  }

  getSoundPath(name: string): string {
    return this._soundRootPath + name;
  }

  getVoicePath(name: string): string {
    return this._voiceRootPath + name;
  }

  // Music

  setDefaultBgm(name: string): void {
    this._defaultBgmPath = name;
  }

  playBgm(name: string): void {
    if (name !== this._bgmPath) this.bgmFailures = 0;
    this._bgmPath = name;
    if (!this._isInit || !this._bgmEnabled) return;
    this.cancelRetry();
    const path = this.getBgmPath(name);
    if (this._bgmPlayer?.path === path) return this._bgmPlayer.resume();
    this.dropBgm();
    const player = PoolMgr.Ins.impl(AudioPlayer);
    this._bgmPlayer = player;
    player.addListener(AudioEventType.LoadFailed, this.onBgmFailed, this);
    player.playPath(path, this.bgmLevel, true, this._fadeTime);
  }

  /** Stops the music, or goes back to the default one. */
  stopBgm(toDefault = false): void {
    if (toDefault && this._defaultBgmPath) return this.playBgm(this._defaultBgmPath);
    this.cancelRetry();
    this._bgmPlayer?.stop();
  }

  pauseBgm(): void {
    this.cancelRetry();
    this._bgmPlayer?.pause();
  }

  resumeBgm(): void {
    if (this._bgmPlayer && this._bgmEnabled) this._bgmPlayer.resume();
    else if (this._bgmPath) this.playBgm(this._bgmPath);
  }

  get bgmEnabled(): boolean {
    return this._bgmEnabled;
  }

  /** Switching it on again plays the music asked for last. */
  set bgmEnabled(value: boolean) {
    if (this._bgmEnabled === value) return;
    this._bgmEnabled = value;
    if (!value) this.pauseBgm();
    else if (this._bgmPath) this.playBgm(this._bgmPath);
    this.dispatchEvent(AudioEventType.BgmEnableUpdate);
  }

  get bgmVolume(): number {
    return this._bgmVolume;
  }

  set bgmVolume(value: number) {
    const volume = clamp(value);
    if (this._bgmVolume === volume) return;
    this._bgmVolume = volume;
    // The quieter the music is, the less there is to fade.
    this._bgmVolumeWhenPlayVoiceFadeTime = 0.2 * volume;
    this._bgmPlayer?.clearFade();
    if (this._bgmPlayer) this._bgmPlayer.volume = this.bgmLevel;
    this.dispatchEvent(AudioEventType.BgmVolumeUpdate);
  }

  // Sounds and voices

  playSound(name: string): void {
    if (!this._isInit || !this._soundEnabled || this.hasFocusVoice()) return;
    this.playOnce(this._soundStore, this.getSoundPath(name), this._soundVolume);
  }

  /** A focus voice silences the sounds and lowers the music while it speaks. */
  playVoice(name: string, stopOthers = true, focus = false): void {
    if (!this._isInit || !this._soundEnabled) return;
    if (stopOthers) this.stopVoice();
    if (focus) this.stopSound();
    this.playOnce(this._voiceStore, this.getVoicePath(name), this._voiceVolume, { focus, fallbackPath: SHARED_VOICES + name });
  }

  hasFocusVoice(): boolean {
    return this._voiceStore.some((player) => player.lowOtherVolume);
  }

  stopSound(): void {
    this.stopList(this._soundStore);
  }

  stopVoice(): void {
    this.stopList(this._voiceStore);
  }

  stopAllSound(): void {
    this.stopSound();
    this.stopVoice();
  }

  get soundEnabled(): boolean {
    return this._soundEnabled;
  }

  set soundEnabled(value: boolean) {
    if (this._soundEnabled === value) return;
    this._soundEnabled = value;
    if (!value) this.stopAllSound();
    this.dispatchEvent(AudioEventType.SoundEnableupdate);
  }

  get soundVolume(): number {
    return this._soundVolume;
  }

  set soundVolume(value: number) {
    const volume = clamp(value);
    if (this._soundVolume === volume) return;
    this._soundVolume = volume;
    this.dispatchEvent(AudioEventType.SoundVolumeUpdate);
  }

  // Everything

  stopAll(): void {
    this.stopBgm();
    this.stopAllSound();
  }

  pauseAll(): void {
    this.stopAllSound();
    this.pauseBgm();
  }

  resumeAll(): void {
    this.resumeBgm();
  }

  /** Asks for a short vibration of the device. */
  vibrateShort(): void {
    this.dispatchEvent(AudioEventType.VibrateShort);
  }

  private get bgmLevel(): number {
    return this.hasFocusVoice() ? Math.min(this.bgmVolumeWhenPlayVoice, this._bgmVolume) : this._bgmVolume;
  }

  private onBgmFailed(): void {
    const wasPlaying = this._bgmPlayer!.isPlaying;
    this.dropBgm();
    this.bgmFailures++;
    const pause = retryPause(this.bgmFailures, RETRY_SECONDS);
    if (wasPlaying) this._retryBgmTimer = TimeMgr.Ins.callLater(pause, () => this.playBgm(this._bgmPath));
  }

  private cancelRetry(): void {
    TimeMgr.Ins.remove(this._retryBgmTimer);
    this._retryBgmTimer = 0;
  }

  /** Fades the music out, or drops it at once when it isn't playing. */
  private dropBgm(): void {
    const player = this._bgmPlayer;
    this._bgmPlayer = undefined;
    if (player?.isLoaded && player.isPlaying) player.fadeout();
    else if (player) PoolMgr.Ins.recover(player);
  }

  /** Plays `fallbackPath` if the other file can't be loaded. */
  private playOnce(store: List<AudioPlayer>, path: string, volume: number, { focus = false, fallbackPath = "" } = {}): void {
    const player = PoolMgr.Ins.impl(AudioPlayer);
    const finish = () => {
      store.remove(player);
      PoolMgr.Ins.recover(player);
      this.updateBgmLevel();
    };
    player.addListener(AudioEventType.Finished, finish);
    player.addListener(AudioEventType.LoadFailed, () => {
      if (!fallbackPath || player.path === fallbackPath) finish();
      else player.playPath(fallbackPath, volume, false);
    });
    player.lowOtherVolume = focus;
    store.add(player);
    player.playPath(path, volume, false);
    this.updateBgmLevel();
  }

  private stopList(store: List<AudioPlayer>): void {
    for (let player = store.pop(); player; player = store.pop()) PoolMgr.Ins.recover(player);
    this.updateBgmLevel();
  }

  /** Lowers the music when a focus voice begins and raises it when the last one has ended. */
  private updateBgmLevel(): void {
    const isLowered = this.hasFocusVoice();
    if (isLowered === this.isBgmLowered) return;
    this.isBgmLowered = isLowered;
    this._bgmPlayer?.fadeTo(this._bgmVolumeWhenPlayVoiceFadeTime, this.bgmLevel);
  }
}
