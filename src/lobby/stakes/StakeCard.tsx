import { Layout, type Prefab, Sprite } from '@/engine';
import { BuyCoin } from '@/shop/BuyCoin';
import { Caption, Card, Counter, RoundButton } from '@/ui';

const WIDTH = 592;
/** The coins on the table, from behind. */
const PILE = [
  { x: -50, size: 84 },
  { x: 50, size: 84 },
  { x: 0, size: 112 },
];

/** What is played for: what the winner gets, what it costs, and the way to higher and lower stakes. */
export function StakeCard({ y }: { y: number }): Prefab {
  return (
    <Card name="Stake" y={y} width={WIDTH} height={292}>
      {PILE.map(({ x, size }) => (
        <node name="Coin" x={x} y={58} width={size} height={size}>
          <Sprite frame="lobby/coin" />
        </node>
      ))}
      <node name="Win" y={-19} height={64}>
        <Layout direction="horizontal" gap={12} asRead />
        <Caption name="Caption" look="head" size={30} dataID="label_text.Common_Choose_Win" />
        <Caption name="_WinGold" look="title" size={54} ground="yellow" color={0xffd34d} text="0" />
      </node>
      <node name="Entry" y={-76} height={48}>
        <Sprite frame="common/toast" />
        <Layout direction="horizontal" gap={10} padding={28} asRead />
        <Caption name="Caption" look="number" size={24} dataID="label_text.Common_Choose_Entry" />
        <Caption name="_EntryGold" look="number" size={30} text="0" />
      </node>
      <Caption
        name="_EntryGoldEngouh"
        y={-116}
        width={WIDTH - 48}
        height={34}
        look="body"
        size={23}
        color={0xd92b2b}
        dataID="NewDiBao.Before_Game_GoldEnough"
        active={false}
      />
      <Caption
        name="_KickPrice"
        y={-116}
        width={WIDTH - 48}
        height={34}
        look="body"
        size={23}
        text=""
        active={false}
      />
      <RoundButton name="_BtnJian" x={-228} y={-8} colour="purple" sign="minus" />
      <RoundButton name="_BtnJia" x={228} y={-8} colour="purple" sign="plus" />
      <node name="_TagText" x={150} y={134} width={280} height={52} active={false}>
        <Sprite frame="common/tag_hot" />
        <Caption name="Text" y={4} width={244} height={36} look="label" ground="red" />
      </node>
    </Card>
  );
}

/** The player's coins; the plus leads to more. */
export function CoinRow({ y, children }: { y: number; children?: unknown }): Prefab {
  return (
    <node name="Balance" y={y} height={60}>
      <Layout direction="horizontal" gap={36} />
      <Counter name="_CoinInfoBtn" kind="coin" label="_Coinlab" width={216} plus="AddCoinSpr">
        <BuyCoin />
      </Counter>
      {children as Prefab}
    </node>
  );
}
