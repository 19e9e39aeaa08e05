import {
  Animation,
  Component,
  call,
  delay,
  easeIn,
  over,
  type Point,
  registerComponent,
  sequence,
} from '@/engine';

const FLIGHT_SECONDS = 0.5;
/** How far the way bends to the side, as a part of its length. */
const BEND = 0.2;

/** A coin that flies in an arc, shows that it has arrived and goes. */
export class FlyingCoin extends Component {
  /** Called once: on arrival, or when the coin's scene ends before. */
  landed: (arrived: boolean) => void = () => {};
  /** Called after the coin has shown its arrival. */
  gone: () => void = () => {};

  private flying = true;

  fly(wait: number, end: Point): void {
    this.node.runAction(
      sequence(
        delay(wait),
        arcTo(FLIGHT_SECONDS, end),
        call(() => this.arrive()),
      ),
    );
  }

  override onDestroy(): void {
    if (this.flying) this.landed(false);
  }

  private arrive(): void {
    this.flying = false;
    this.landed(true);
    const animation = this.getComponent(Animation);
    animation?.once('finished', () => {
      this.gone();
      this.node.destroy();
    });
    animation?.play('cion');
  }
}

function arcTo(seconds: number, end: Point) {
  return over(
    seconds,
    (node) => {
      const { x, y } = node;
      const [dx, dy] = [end.x - x, end.y - y];
      return (part) => {
        const aside = BEND * Math.sin(Math.PI * part);
        node.setPosition(x + dx * part - dy * aside, y + dy * part + dx * aside);
      };
    },
    easeIn,
  );
}

registerComponent('FlyingCoin', FlyingCoin);
