/** Events of `AudioMgr` and of its players. */
export enum AudioEventType {
  BgmEnableUpdate = 0,
  SoundEnableupdate = 1,
  BgmVolumeUpdate = 2,
  VoiceVolumeUpdate = 3,
  SoundVolumeUpdate = 4,
  Start = 5,
  Finished = 6,
  FadeDone = 7,
  LoadComplete = 8,
  LoadFailed = 9,
  VibrateShort = 10,
}
