import { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { Label, link, Sprite } from '@/engine';
import { Caption } from '@/ui';

const line = { width: 170, height: 40 };

export default (
  <node name="CoinsInfo" width={420} height={112}>
    <Sprite frame="common/card" />
    <CoinsInfo
      Win={link('Win', Label)}
      WinCoins={link('WinCoins', Label)}
      Entry={link('Entry', Label)}
      EntryCoins={link('EntryCoins', Label)}
    />
    <Caption name="Win" {...line} x={-105} y={24} align="left" />
    <Caption name="WinCoins" {...line} x={105} y={24} look="head" align="right" />
    <Caption name="Entry" {...line} x={-105} y={-20} align="left" />
    <Caption name="EntryCoins" {...line} x={105} y={-20} look="head" align="right" />
  </node>
);
