import { resources, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { time, turns, wait } from '../../../tests/harness';

/** What a match is put together from, and what leads into one; all of it comes after the lobby. */
const PARTS = [
  'scenes/MainGamePlay',
  'prefabs/GamePanel',
  'prefabs/PlayerManager',
  'prefabs/FiveGamePanel',
  'prefabs/SixGamePanel',
  'prefabs/SixPlayerManager',
  'prefabs/MiniGamePanel',
  'prefabs/UndoNode',
  'prefabs/GameOver',
  'prefabs/LocalGameOver',
  'prefabs/SelectPanel/OnlineSelectPanel',
  'prefabs/FriendPanel',
  'prefabs/FriendInvitePanel',
  'prefabs/InviteTeamUpPanel',
];

const source = nodeAssets();
/** A file that is still on its way, and what lets it arrive. */
let late: { path: string; arrival: Promise<void>; arrive: () => void } | undefined;

/** Reading a file takes real time, of which the game's clock knows nothing. */
const beingRead = new Set<Promise<unknown>>();

resources.open({
  ...source,
  async loadModule(name) {
    files.onAsked(name);
    if (name === late?.path) await late.arrival;
    const reading = source.loadModule(name);
    beingRead.add(reading);
    return reading.finally(() => beingRead.delete(reading));
  },
});

/** What is loaded stays for the run, and a run is long: to be waited for, a file has to be forgotten. */
const loaded = (resources as object as { assets: Map<string, unknown> }).assets;

export const files = {
  /** Hears of each file that the game asks for. */
  onAsked: (_path: string): void => {},
  parts: PARTS.filter((path) => resources.hasPrefab(path)),
  get areThere(): boolean {
    return late === undefined;
  },
  /** The device has not got this one yet, and the line does not bring it. */
  hold(path: string): void {
    let arrive = () => {};
    const arrival = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    late = { path, arrival, arrive };
    loaded.delete(`prefab:${path}`);
  },
  /** The device has none of them any more. */
  forget(): void {
    for (const key of [...loaded.keys()]) if (key.startsWith('prefab:')) loaded.delete(key);
  },
  /** All come. */
  async bring(): Promise<void> {
    late?.arrive();
    late = undefined;
    await settle();
  },
};

/** All that is being read reaches who waits for it. */
async function settle(): Promise<void> {
  for (let turn = 0; turn < 5; turn++) {
    await new Promise((resolve) => setImmediate(resolve));
    await Promise.allSettled(beingRead);
  }
}

/** Lets the game run for so many seconds of its own time, also while a file does not come. */
export async function play(seconds: number, frame: number): Promise<void> {
  if (files.areThere) {
    await wait(seconds, frame);
    return;
  }
  for (let gone = 0; gone < seconds; gone += frame) {
    await settle(); // all others are there before the next frame
    if (turns.next) await turns.next();
    time.advance(frame * 1000);
    world.frame(frame);
  }
}
