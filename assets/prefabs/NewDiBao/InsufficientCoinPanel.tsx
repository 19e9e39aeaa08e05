import { type Prefab, Sprite } from '@/engine';
import { InsufficientCoinPanel } from '@/lobby/coins/InsufficientCoinPanel';
import { Terms } from '@/lobby/shop/Terms';
import { Caption, Card, CloseButton, PopupFrame, PRIZE, TextButton } from '@/ui';

const WIDTH = 660;
const HEIGHT = 860;
const INSIDE = 560;
const PACK = { width: 268, height: 330 };

function Pack({ number, x, colour }: { number: string; x: number; colour: 'blue' | 'green' }): Prefab {
  return (
    <Card name={`InsufficientCoinSpr${number}`} x={x} {...PACK}>
      <node name="Picture" y={66} width={160} height={160}>
        <Sprite />
      </node>
      <Caption name="Amount" y={-42} width={236} height={48} look="number" size={38} color={PRIZE} text="" />
      <TextButton
        name={`_Buy${number}`}
        y={-112}
        width={228}
        height={80}
        colour={colour}
        label={`_Price${number}`}
        textSize={32}
        text=""
      />
    </Card>
  );
}

export default (
  <node name="InsufficientCoinPanel" zIndex={2}>
    <InsufficientCoinPanel />
    <PopupFrame width={WIDTH} height={HEIGHT}>
      <CloseButton name="btn_Close" x={WIDTH / 2 - 18} y={HEIGHT / 2 - 18} />
      <Caption
        name="_Tile"
        y={312}
        width={INSIDE - 60}
        height={88}
        overflow="wrap"
        look="head"
        size={34}
        text=""
      />
      <Caption name="_UnderTile" y={240} width={INSIDE} height={40} size={28} text="" />
      <node name="_itemContent" y={36}>
        <Pack number="01" x={-142} colour="blue" />
        <Pack number="02" x={142} colour="green" />
      </node>
      <Terms name="Terms" y={-170} width={INSIDE} height={60} />
      <Caption
        name="Recommended"
        y={-240}
        width={INSIDE}
        height={40}
        look="head"
        size={28}
        dataID="InsufficientCoin.goScene"
      />
      <TextButton name="_GoBtn" y={-312} width={300} colour="yellow" dataID="AlertText.Store_buy_go" />
    </PopupFrame>
  </node>
);
