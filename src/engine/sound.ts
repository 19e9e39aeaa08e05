import { clock } from '@/base/clock';
import type { SoundClip } from './resources';

/** A clip that is being heard. */
export interface Voice {
  stop(): void;
  setVolume(volume: number): void;
}

/** What makes the sounds heard; without one everything runs silently, with the same ids and positions. */
export interface SoundOutput {
  play(clip: SoundClip, loop: boolean, volume: number): Voice;
  /** Goes on after the system has suspended the output. */
  resume(): void;
}

interface Playing {
  clip: SoundClip;
  loop: boolean;
  since: number;
  voice: Voice | undefined;
}

let output: SoundOutput | undefined;
let lastId = 0;
const effects = new Map<number, Playing>();
let music: Playing | null = null;
let musicVolume = 1;

export function setSoundOutput(next: SoundOutput | undefined): void {
  output = next;
}

function begin(clip: SoundClip, loop: boolean, volume: number): Playing {
  return { clip, loop, since: clock.elapsed(), voice: output?.play(clip, loop, volume) };
}

/** Seconds since the beginning of the clip, or -1 when it has ended. */
function position({ clip, loop, since }: Playing): number {
  const gone = (clock.elapsed() - since) / 1000;
  if (loop) return clip.seconds > 0 ? gone % clip.seconds : 0;
  return gone < clip.seconds ? gone : -1;
}

/** Effects by id, and one channel of music. */
export const sound = {
  /** Plays an effect and gives its id. */
  playEffect(clip: SoundClip, loop = false, volume = 1): number {
    for (const [id, playing] of effects) if (position(playing) < 0) effects.delete(id);
    effects.set(++lastId, begin(clip, loop, volume));
    return lastId;
  },

  stopEffect(id: number): void {
    effects.get(id)?.voice?.stop();
    effects.delete(id);
  },

  /** Seconds since the effect's beginning; 0 when it no longer plays. */
  getCurrentTime(id: number): number {
    const playing = effects.get(id);
    return playing ? Math.max(0, position(playing)) : 0;
  },

  isPlaying(id: number): boolean {
    const playing = effects.get(id);
    return playing !== undefined && position(playing) >= 0;
  },

  /** Replaces the music. Asked for before the player's first touch, it starts at that touch. */
  playMusic(clip: SoundClip, loop = true): void {
    music?.voice?.stop();
    music = begin(clip, loop, musicVolume);
  },

  stopMusic(): void {
    music?.voice?.stop();
    music = null;
  },

  /** The clip of the music channel, heard or muted. */
  get music(): SoundClip | null {
    return music && position(music) >= 0 ? music.clip : null;
  },

  /** 0 mutes the music, which runs on. */
  get musicVolume(): number {
    return musicVolume;
  },
  set musicVolume(volume: number) {
    musicVolume = volume;
    music?.voice?.setVolume(volume);
  },

  resume(): void {
    output?.resume();
  },
};
