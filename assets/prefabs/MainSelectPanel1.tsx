import {
  Animation,
  Button,
  EdgeAlign,
  Layout,
  link,
  Mask,
  type Prefab,
  ScrollView,
  Sprite,
  TouchBlocker,
} from '@/engine';
import { ActivityBar } from '@/lobby/main/ActivityBar';
import { BottomBar, Bubble } from '@/lobby/main/BottomBar';
import { entering } from '@/lobby/main/entering';
import { Hints } from '@/lobby/main/Hints';
import { MainSelectPanel1 } from '@/lobby/main/MainSelectPanel1';
import { LARGE_TILE, LargeTile, SmallTile, TileBubble } from '@/lobby/main/ModeTile';
import { FOOT_ROOM, OfferColumn, TAIL } from '@/lobby/main/OfferColumn';
import { BAR } from '@/lobby/main/placeBars';
import { TopBar } from '@/lobby/main/TopBar';
import { Background, Caption, PictureButton, RoundButton, Spread } from '@/ui';

/** Between two large tiles. */
const ROW_GAP = 18;

/** Between the bars: the ways to play. */
function Middle(): Prefab {
  return (
    <node name="Middle">
      <EdgeAlign left={0} right={0} top={BAR.top} bottom={BAR.bottom} />
      <Spread least={12} spare={link('Logo')} />
      <node name="Logo" width={240} height={144}>
        <Sprite frame="image/logo" />
      </node>
      <node name="Large" height={2 * LARGE_TILE.height + ROW_GAP}>
        <node name="Tiles">
          <node name="_Inent1" width={LARGE_TILE.width}>
            <Layout gap={ROW_GAP} />
          </node>
          <Offline />
        </node>
        <Offers />
        <node name="_InviteSky" x={238} y={LARGE_TILE.height + 50} />
        <Bubble name="_InviteHint" label="_InviteLabel" width={228} />
      </node>
      <node name="Small" height={262}>
        <node name="_Inent2" width={680} height={300}>
          <ScrollView content={link('_Inent2Content')} horizontal vertical={false} />
          <node name="_Inent2Content" height={262}>
            <Layout direction="horizontal" gap={16} />
          </node>
        </node>
        <Online />
      </node>
      <node name="Notes" height={64}>
        <node name="_Notes">
          <OfflineMark />
        </node>
      </node>
    </node>
  );
}

/** What needs no servers comes first and large for a player without them. */
function Offline(): Prefab {
  const place = (LARGE_TILE.height + ROW_GAP) / 2;
  return (
    <node name="_Offline">
      <LargeTile
        name="_BtnLocal"
        y={place}
        colour="blue"
        picture="tile_classic"
        dataID="label_text.Scene_local_Title"
      >
        <TileBubble name="_offlineBubbleLab0" />
      </LargeTile>
      <LargeTile
        name="_BtnComputer"
        y={-place}
        colour="orange"
        picture="tile_computer"
        late
        dataID="label_text.Scene_Computer_Title"
        titleSize={60}
      >
        <TileBubble name="_computerBubbleLab0" />
      </LargeTile>
    </node>
  );
}

/** What he could play with them. */
function Online(): Prefab {
  return (
    <node name="_Online">
      <SmallTile
        name="_BtnOnline"
        x={-232}
        colour="red"
        picture="tile_online"
        late
        dataID="label_text.Scene_Online_Title"
      >
        <TileBubble name="_onlineBubbleLab0" />
      </SmallTile>
      <SmallTile name="_BtnMiniMap" colour="green" picture="tile_small" dataID="label_text.Lobby_mini" />
      <SmallTile
        name="_BtnOnlineFriends"
        x={232}
        colour="purple"
        picture="tile_friends"
        dataID="label_text.Scene_Friend_Title"
      >
        <TileBubble name="_friendBubbleLab0" />
      </SmallTile>
    </node>
  );
}

function OfflineMark(): Prefab {
  return (
    <node name="_OfflineMark" width={260} height={56}>
      <Sprite frame="common/strip" />
      <node name="Icon" x={-98} width={40} height={40}>
        <Sprite frame="common/sign_globe" />
      </node>
      <Caption
        name="Text"
        x={20}
        width={180}
        height={44}
        look="number"
        size={25}
        dataID="FriendSystem.Friend_list_offline"
      />
    </node>
  );
}

const ICON = { width: 110, height: 114 };

/** What an icon that opens a page looks like before its picture has come. */
const webIcon: Prefab = (
  <node {...ICON}>
    <Button />
    <node name="_Icon" width={92} height={92}>
      <Sprite />
    </node>
  </node>
);

/** Offers beside the large tiles. */
function Offers(): Prefab {
  const height = 2 * LARGE_TILE.height + ROW_GAP;
  return (
    <node name="Offers" x={298} width={ICON.width + 12} height={height}>
      <OfferColumn />
      <node name="_View" y={height / 2} anchorY={1} width={ICON.width + 36} height={height}>
        <ScrollView content={link('_Column')} />
        <Mask />
        <node name="_Column" anchorY={1} width={ICON.width}>
          <ActivityBar webIcon={webIcon} />
          <Layout gap={2} />
          <PictureButton
            name="_BtnFreeCoin"
            {...ICON}
            frame="lobby/gift"
            dataID="label_text.MainScenes_Invite"
            active={false}
          />
          <PictureButton
            name="BtnFacebook"
            {...ICON}
            frame="lobby/thumb"
            dataID="label_text.Button_Common_Facebook"
            active={false}
          />
          <node name="_Right" width={ICON.width}>
            <Layout gap={2} />
          </node>
          <node name={FOOT_ROOM} height={TAIL} />
        </node>
      </node>
      <RoundButton name="_BtnMore" y={52 - height / 2} width={72} colour="purple" active={false}>
        <node name="_MoreSign" y={3} width={44} height={44}>
          <Sprite frame="common/sign_down" />
        </node>
      </RoundButton>
    </node>
  );
}

export default (
  <node name="MainSelectPanel1">
    <MainSelectPanel1 />
    <Hints />
    <node name="ShowAnimation">
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <Animation clips={{ entering }} defaultClip="entering" />
      <Middle />
      <TopBar />
      <BottomBar />
    </node>
    <node name="_EuropeanBG" active={false}>
      <EdgeAlign left={0} right={0} top={0} bottom={0} />
      <TouchBlocker />
      <Background picture="login" />
    </node>
  </node>
);
