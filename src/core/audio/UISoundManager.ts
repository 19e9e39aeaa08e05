import { clock, onTouchHandled, type SoundClip, sound } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type AudioEffect, AudioEffectName } from '../const/AudioEffectName';
import { DataModelManager } from '../model/DataModelManager';
import { ResourceLoader } from '../res/ResourceLoader';
import { LocalManager } from '../storage/LocalManager';

/** The latest play of a sound. */
interface Played {
  _clip: SoundClip;
  _soundId: number;
}

/** Seconds within which a sound that is asked for again is the same one: several at once are only louder. */
const SAME_MOMENT = 0.03;

/** Ms after which an effect that has only now come belongs to nothing any more. */
const LATEST = 2000;

const effectPath = (name: AudioEffect) => `sound/effect/${name}`;

/** Plays every sound of the game: short effects, and one track of music that is muted rather than stopped. */
export class UISoundManager {
  private static instance?: UISoundManager;

  static getInstance(): UISoundManager {
    UISoundManager.instance ??= new UISoundManager();
    return UISoundManager.instance;
  }

  private readonly soundUrl = new Map<string, Played>();
  /** Path of the track that was started last. */
  private _currMusic = '';
  private muted = false;
  /** Counts what `playMusic` was asked for: a track that arrives late must not replace a newer one. */
  private musicRequests = 0;

  canPlayEffect(): boolean {
    return LocalManager.allowSound && !isInBackground();
  }

  canPlayMusic(): boolean {
    return LocalManager.allowMusic && !isInBackground();
  }

  playEffect(name: AudioEffect, loop = false): void {
    if (this.canPlayEffect()) this.playSound(effectPath(name), loop);
  }

  /** Plays any sound by its path. */
  playSound(path: string, loop = false): void {
    const asked = clock.elapsed();
    ResourceLoader.loadRes(path, 'sound', (_error, clip) => {
      if (!clip || clock.elapsed() - asked > LATEST) return;
      const last = this.soundUrl.get(path)?._soundId ?? -1;
      if (sound.isPlaying(last) && sound.getCurrentTime(last) < SAME_MOMENT) return;
      this.soundUrl.set(path, { _clip: clip, _soundId: sound.playEffect(clip, loop) });
    });
  }

  /** The latest play of an effect. */
  getSoundParams(name: AudioEffect): Played | null {
    return this.soundUrl.get(effectPath(name)) ?? null;
  }

  stopEffect(name: AudioEffect): void {
    const played = this.getSoundParams(name);
    if (played) sound.stopEffect(played._soundId);
  }

  /** Starts a track, or makes it heard again where it is when it already runs. */
  playMusic(name: string, loop = true): void {
    const path = `sound/${name}`;
    const request = ++this.musicRequests;
    this.resumeMusic();
    if (path === this._currMusic && this.isMusicPlaying()) return;
    if (!this.canPlayMusic()) return;
    MirvoFacade.getLogger().info(`playMusic ${path}`);
    ResourceLoader.loadRes(path, 'sound', (_error, clip) => {
      if (!clip || request !== this.musicRequests) return;
      sound.musicVolume = this.muted || !this.canPlayMusic() ? 0 : 1;
      sound.playMusic(clip, loop);
      this._currMusic = path;
    });
  }

  /** Lets the latest track go on; without one, `name` begins. */
  continueMusic(name: string): void {
    this.playMusic(this._currMusic.replace('sound/', '') || name);
  }

  /** Mutes the music; a track that is still being loaded starts muted. */
  stopMusic(): void {
    MirvoFacade.getLogger().info(`stopMusic ${this._currMusic}`);
    this.pauseMusic();
  }

  pauseMusic(): void {
    this.muted = true;
    sound.musicVolume = 0;
  }

  resumeMusic(): void {
    if (!this.canPlayMusic()) return;
    this.muted = false;
    sound.musicVolume = 1;
  }

  /** The volume of the music: 0 when nothing is heard. */
  isMusicPlaying(): number {
    return sound.musicVolume;
  }
}

function isInBackground(): boolean {
  return DataModelManager.getModel('SessionModel').isInBackground;
}

// Every touch that something has handled clicks, unless its handler says false.
onTouchHandled((_touch, result) => {
  if (result !== false) UISoundManager.getInstance().playEffect(AudioEffectName.Effect_comm_click);
});
