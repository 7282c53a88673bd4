import { AudioClip } from "@/engine/assets";
import { type Tween, tween } from "@/engine/Tween";
import { audio } from "@/platform/audio";
import { RefClass } from "../basecore/ClassUtils";
import { Listener } from "../eventListener/Listener";
import { type IPoolInstance, PoolMgr } from "../pool/PoolMgr";
import { ResourceManager } from "../resources/ResourceManager";
import { AudioEventType } from "./AudioEventType";

/** Plays one clip. */
@RefClass
export class AudioPlayer extends Listener implements IPoolInstance {
  /** Set for a focus voice, which lowers the music and silences sounds. */
  lowOtherVolume = false;

  private _path = "";
  private _isLoop = false;
  /** Meant to play: a clip that is still loading starts only if this holds when it arrives. */
  private _isPlaying = false;
  private _audioId = -1;
  private _loadId = 0;
  private _volume = 1;
  private _fadeTime = 0;
  private _clip: AudioClip | undefined;
  private _fadeTween: Tween<AudioPlayer> | undefined;

  get isPlaying(): boolean {
    return this._isPlaying;
  }

  get isLoaded(): boolean {
    return !!this._clip;
  }

  get path(): string {
    return this._path;
  }

  get volume(): number {
    return this._volume;
  }

  set volume(value: number) {
    this._volume = value;
    audio.now.setVolume(this._audioId, value);
  }

  /** The same as `volume`, under the name that fades use. */
  get fadeVolume(): number {
    return this._volume;
  }

  set fadeVolume(value: number) {
    this.volume = value;
  }

  playPath(path: string, volume: number, loop: boolean, fadeTime = 0): void {
    this._path = path;
    this._isLoop = loop;
    this._fadeTime = fadeTime;
    this._isPlaying = true;
    this.volume = volume;
    this._loadId = ResourceManager.sInstance.load(path, AudioClip, (error, clip) => {
      this._loadId = 0;
      if (error) return this.dispatchEvent(AudioEventType.LoadFailed);
      this._clip = clip!;
      ResourceManager.sInstance.cacheAsset(clip!);
      this.dispatchEvent(AudioEventType.LoadComplete);
      if (this._isPlaying) this.start();
    });
  }

  /** Ends the playback; `resume` plays the clip from its beginning. */
  stop(): void {
    this._isPlaying = false;
    audio.now.stop(this._audioId);
    this._audioId = -1;
  }

  pause(): void {
    this._isPlaying = false;
    audio.now.pause(this._audioId);
  }

  resume(): void {
    if (this._isPlaying) return;
    this._isPlaying = true;
    if (this._audioId >= 0) audio.now.resume(this._audioId);
    else if (this._clip) this.start();
  }

  stopLoad(): void {
    ResourceManager.sInstance.stopLoad(this._loadId);
    this._loadId = 0;
  }

  fadeTo(duration: number, target: number, recoverWhenDone = false): void {
    this.clearFade();
    if (this._volume === target) return this.onFadeDone(recoverWhenDone);
    this._fadeTween = tween<AudioPlayer>(this)
      .to(duration, { fadeVolume: target })
      .call(() => this.onFadeDone(recoverWhenDone))
      .start();
  }

  fadein(): void {
    const volume = this._volume;
    this.volume = 0;
    this.fadeTo(this._fadeTime, volume);
  }

  fadeout(recoverWhenDone = true): void {
    this.fadeTo(this._fadeTime, 0, recoverWhenDone);
  }

  clearFade(): void {
    this._fadeTween?.stop();
    this._fadeTween = undefined;
  }

  impl(): void {}

  recover(): void {
    this.clearFade();
    this.clearListeners();
    this.stopLoad();
    this.stop();
    if (this._clip) ResourceManager.sInstance.uncacheAsset(this._clip);
    this._clip = undefined;
    this._path = "";
    this._isLoop = this.lowOtherVolume = false;
  }

  private start(): void {
    // A fade under way already leads to the right volume.
    if (this._fadeTime && !this._fadeTween) this.fadein();
    this._audioId = audio.now.play(this._clip!.sound, this._volume, this._isLoop, () => {
      this._audioId = -1;
      this._isPlaying = false;
      this.dispatchEvent(AudioEventType.Finished);
    });
    this.dispatchEvent(AudioEventType.Start);
  }

  private onFadeDone(recoverWhenDone: boolean): void {
    this._fadeTween = undefined;
    this.dispatchEvent(AudioEventType.FadeDone);
    if (recoverWhenDone) PoolMgr.Ins.recover(this);
  }
}
