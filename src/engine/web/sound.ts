import type { SoundClip } from '../resources';
import type { SoundOutput, Voice } from '../sound';

const context = new AudioContext();
const FADE_SECONDS = 0.05;

/** Decodes a sound in the first of its formats that this browser knows. */
export async function decodeSound(clip: SoundClip): Promise<AudioBuffer> {
  let failure: unknown;
  for (const url of clip.urls) {
    try {
      const answer = await fetch(url);
      if (!answer.ok) throw new Error(`${url}: the server answers ${answer.status}`);
      return await context.decodeAudioData(await answer.arrayBuffer());
    } catch (error) {
      failure = error;
    }
  }
  throw failure;
}

/** Browsers keep silent until the player's first touch: loops begin then, short effects are left out. */
export const webSound: SoundOutput = {
  play(clip, loop, volume) {
    if (context.state !== 'running' && !loop) return { stop() {}, setVolume() {} };
    return start(clip, loop, volume);
  },
  resume: () => void context.resume(),
};

function start(clip: SoundClip, loop: boolean, volume: number): Voice {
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

for (const event of ['pointerdown', 'pointerup', 'keydown']) {
  window.addEventListener(event, () => context.state === 'running' || webSound.resume(), { capture: true });
}
