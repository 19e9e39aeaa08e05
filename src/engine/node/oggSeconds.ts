const PAGE = 'OggS';
const VORBIS_HEAD = '\x01vorbis';
const OPUS_HEAD = 'OpusHead';
const OPUS_RATE = 48000; // whatever the recording had

/** How long an Ogg file plays: the last page counts the samples, the first names their rate. */
export function oggSeconds(data: Buffer): number {
  const samples = () => Number(data.readBigInt64LE(data.lastIndexOf(PAGE) + 6));
  const vorbis = data.indexOf(VORBIS_HEAD, 0, 'latin1');
  if (vorbis > 0) return samples() / data.readUInt32LE(vorbis + 12);
  const opus = data.indexOf(OPUS_HEAD);
  if (opus > 0) return (samples() - data.readUInt16LE(opus + 10)) / OPUS_RATE;
  throw new Error('this is no Ogg file with Vorbis or Opus sound');
}
