import { isFromHere } from '../gateway/origin';
import type { Servers } from '../Servers';

/** Lets tests on this machine make faults and choose dice, when the settings allow it. */
export function serveSwitches({ web, hall, game, settings }: Servers): void {
  if (!settings.testSwitches) return;
  const serve = (path: string, work: (order: Record<string, unknown>) => void) =>
    web.serve('POST', `/test/${path}`, ({ request, object }) => {
      if (!isFromHere(request)) return { result: -1 };
      work(object);
      return { result: 0 };
    });

  // Messages that get no answer, and ms by which all others are late.
  serve('hall', ({ silent = [], delay = 0 }) => {
    hall.switches.silent = new Set((silent as unknown[]).map(Number));
    hall.switches.delay = Number(delay);
  });

  // Faces that seats roll next: {"dice": {"0": [6, 1]}}
  serve('tables', ({ dice = {}, delay = 0 }) => {
    game.house.switches.dice = dice as Record<number, number[]>;
    game.house.switches.delay = Number(delay);
  });

  // A broken network
  serve('drop', ({ uin }) => {
    hall.drop(Number(uin));
    game.drop(Number(uin));
  });
}
