import { LoopScrow } from '@/core/widgets/LoopScrow';
import { instantiate, Label, world } from '@/engine';
import { Caption, List } from '@/ui';
import { type Figure, medianOf } from '../figures';
import { timeFrames } from '../moving/nodes';

const ROWS = 10_000;

/** What a frame needs while a long list scrolls, with nothing drawn. */
export default async function measureList(): Promise<Figure[]> {
  const row = <Caption name="Row" width={600} height={110} />;
  const view = instantiate(<List row={row} pitch={120} width={620} height={1100} />);
  world.root.addChild(view);
  const list = view.getComponent(LoopScrow) as LoopScrow;
  list.initData(ROWS, (_slot, index, cell) => {
    (cell.getComponent(Label) as Label).text = `Player ${index}`;
  });
  let turns = 0;
  const value = await medianOf(9, () => {
    list.scrollTo(turns++ % 2 === 0 ? ROWS : 0, 5);
    return timeFrames((dt) => world.frame(dt));
  });
  view.destroy();
  return [{ name: `ms of a frame while a list of ${ROWS} rows scrolls, headless`, value }];
}
