import { fetchFile } from './download';

/** Files of code that have come. */
const arrived = new Map<string, Promise<void>>();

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
  const known = arrived.get(address);
  if (known) return known;
  const coming = fetchFile(address).then(async (answer) => void (await answer.arrayBuffer()));
  arrived.set(address, coming);
  coming.catch(() => arrived.delete(address));
  return coming;
}
