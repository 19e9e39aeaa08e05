import { execFileSync } from 'node:child_process';
import { chmodSync } from 'node:fs';
import ffmpeg from '@ffmpeg-installer/ffmpeg';

chmodSync(ffmpeg.path, 0o755); // npm may hold back the install script that does it

/** Runs ffmpeg on bytes and gives its output. */
export const convert = (input, ...options) => execFileSync(ffmpeg.path, ['-v', 'error', ...options], { input, maxBuffer: 1e9 });
