// Writes a sound in the two formats that browsers play between them.
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { convert } from '../sounds/studio/ffmpeg.mjs';
import { RATE } from '../sounds/studio/rate.mjs';

const FORMATS = { ogg: ['-c:a', 'libvorbis', '-q:a', '2', '-f', 'ogg'], mp3: ['-c:a', 'libmp3lame', '-q:a', '6', '-f', 'mp3'] };

/** Writes `path`.ogg and `path`.mp3 from one or two tracks. */
export function writeSound(path, tracks) {
  mkdirSync(dirname(path), { recursive: true });
  const woven = new Float32Array(tracks[0].length * tracks.length);
  for (const [channel, track] of tracks.entries()) track.forEach((value, i) => { woven[i * tracks.length + channel] = value; });
  const input = ['-f', 'f32le', '-ar', `${RATE}`, '-ac', `${tracks.length}`, '-i', '-', '-map_metadata', '-1', '-fflags', '+bitexact', '-flags:a', '+bitexact'];
  // Into files of its own: only there ffmpeg can tell how much silence an MP3 begins and ends with, which browsers then leave out.
  for (const [ending, codec] of Object.entries(FORMATS)) convert(Buffer.from(woven.buffer), ...input, ...codec, '-y', `${path}.${ending}`);
}
