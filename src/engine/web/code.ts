import { download } from './download';

/** Files of code that have been asked for. */
const known = new Map<string, Promise<void>>();

/**
 * Loads code that comes later: a window, a scene, a kind of match. Some browsers never ask again for a script that has
 * once failed to come. So its files are fetched first, as often as it takes, and the browser then finds them at hand.
 */
export async function loadCode<Code>(
  run: () => Promise<Code>,
  files: readonly string[] = [],
  from: string,
): Promise<Code> {
  await Promise.all(files.map((file) => fetchCode(new URL(file, from).href)));
  return run();
}

function fetchCode(address: string): Promise<void> {
  const coming = known.get(address) ?? download(address).then(() => {});
  known.set(address, coming);
  return coming;
}
