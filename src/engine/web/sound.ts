import type { SoundClip } from '../resources';
import type { SoundOutput, Voice } from '../sound';
import { download } from './download';

const FADE_SECONDS = 0.05;

let context: AudioContext | null = null;

/** The page stands still until the device has opened its output. */
function output(): AudioContext {
  context ??= new AudioContext();
  return context;
}

/** Older iPhones do not know Ogg, the first format of every sound. */
const playsOgg = document.createElement('audio').canPlayType('audio/ogg; codecs="vorbis"') !== '';

/** Decodes a sound in the first of its formats that this browser knows. */
export async function decodeSound(clip: SoundClip): Promise<AudioBuffer> {
  let failure: unknown;
  for (const url of playsOgg ? clip.urls : [...clip.urls].reverse()) {
    try {
      return await output().decodeAudioData(await download(url));
    } catch (error) {
      failure = error;
    }
  }
  throw failure;
}

/** Browsers keep silent until the player's first touch: loops begin then, short effects are left out. */
export const webSound: SoundOutput = {
  play(clip, loop, volume) {
    if (output().state !== 'running' && !loop) return { stop() {}, setVolume() {} };
    return start(clip, loop, volume);
  },
  resume: () => void output().resume(),
};

function start(clip: SoundClip, loop: boolean, volume: number): Voice {
  const context = output();
  const source = context.createBufferSource();
  source.buffer = clip.data as AudioBuffer;
  source.loop = loop;
  const gain = context.createGain();
  gain.gain.value = volume;
  source.connect(gain).connect(context.destination);
  source.start();
  return {
    stop: () => source.stop(),
    setVolume: (next) => gain.gain.setTargetAtTime(next, context.currentTime, FADE_SECONDS),
  };
}

/** Nobody hears a page in the background, and the device would work on for it. */
document.addEventListener('visibilitychange', () => {
  void (document.hidden ? context?.suspend() : context?.resume());
});

for (const event of ['pointerdown', 'pointerup', 'keydown']) {
  window.addEventListener(event, () => output().state === 'running' || webSound.resume(), { capture: true });
}
