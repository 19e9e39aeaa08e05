import { Button, type Prefab, Sprite } from '@/engine';
import { SignInItem } from '@/rewards/signIn/SignInItem';
import { SignInPanel } from '@/rewards/signIn/SignInPanel';
import { SharePictures } from '@/social/invite/SharePictures';
import { Caption, Card, CloseButton, TextButton, WindowFrame } from '@/ui';

const WIDTH = 660;
const HEIGHT = 988;
const GAP = 12;
const CELL = { width: 182, height: 204 };
const INSIDE = 3 * CELL.width + 2 * GAP;
/** Middle of the first row. */
const FIRST_ROW = 224;
const CHECK = 72;

interface DaySettings {
  name: string;
  x?: number;
  y: number;
  width: number;
  height: number;
  /** Texts stand beside the picture, and not above and below it. */
  isWide?: boolean;
}

function Day({ name, x = 0, y, width, height, isWide = false }: DaySettings): Prefab {
  const picture = isWide ? 168 : 100;
  const room = isWide ? 170 : width - 24;
  const aside = isWide ? 182 : 0;
  const edge = isWide ? 0 : height / 2 - 32;
  return (
    <node name={name} x={x} y={y} width={width} height={height}>
      <SignInItem />
      <Button />
      <Card name="Ground" width={width} height={height} />
      <Card name="_TodayLight" own width={width} height={height} active={false} />
      <Caption
        name="_Day"
        x={-aside}
        y={edge}
        width={room}
        height={40}
        look="head"
        size={isWide ? 34 : 26}
        text=""
      />
      <node name="_Picture" y={2} width={picture} height={picture}>
        <Sprite />
      </node>
      <Caption
        name="_Amount"
        x={aside}
        y={-edge}
        width={room}
        height={44}
        look="head"
        size={isWide ? 38 : 28}
        text=""
      />
      <node name="_SignInMask" width={width} height={height} active={false}>
        <node name="Veil" width={width} height={height} opacity={190}>
          <Sprite frame="common/card" />
        </node>
        <node name="Check" y={isWide ? 0 : 8} width={CHECK} height={CHECK}>
          <Sprite frame="common/check" />
        </node>
        <Caption
          name="Collected"
          x={aside}
          y={-edge}
          width={room}
          height={38}
          look="head"
          size={25}
          dataID="NewUserText.NewPlayerBonus_Collected"
        />
      </node>
    </node>
  );
}

const week = Array.from({ length: 6 }, (_, index) => ({
  name: `Day${index + 1}`,
  x: ((index % 3) - 1) * (CELL.width + GAP),
  y: FIRST_ROW - Math.floor(index / 3) * (CELL.height + GAP),
}));

export default (
  <node name="SignInPanel" zIndex={2}>
    <SignInPanel />
    <WindowFrame width={WIDTH} height={HEIGHT} title="DailyBonus.Lobby_Bonus_title" close={false}>
      <Caption
        name="Detail"
        y={356}
        width={INSIDE}
        height={40}
        look="body"
        dataID="DailyBonus.Lobby_Bonus_detail"
      />
      {week.map((place) => (
        <Day {...place} {...CELL} />
      ))}
      <Day name="Day7" y={-206} width={INSIDE} height={200} isWide />
      <TextButton
        name="_BtnCollect"
        y={-374}
        width={300}
        colour="green"
        dataID="DailyBonus.Lobby_Bonus_collect"
      />
      <node name="_AdBtnNode" y={-374} active={false}>
        <TextButton name="_BtnNoThanks" x={-152} width={256} colour="blue" dataID="AdsText.Btn_No_Thanks" />
        <TextButton
          name="_BtnShowAd"
          x={134}
          width={300}
          colour="green"
          indent={48}
          dataID="AdsText.Btn_Double_Reward"
        >
          <node name="Video" x={-108} y={4} width={52} height={52}>
            <Sprite frame="common/sign_video" />
          </node>
        </TextButton>
      </node>
      <CloseButton name="_CloseBtn" x={WIDTH / 2 - 22} y={HEIGHT / 2 - 22} />
      <SharePictures />
    </WindowFrame>
  </node>
);
