import { ToSee } from '@/core/ui/ToSee';
import {
  Animation,
  Button,
  type Clip,
  easeBack,
  easeInOut,
  Label,
  link,
  type Prefab,
  ProgressBar,
  Sprite,
} from '@/engine';
import { AddFriend } from '@/match/result/AddFriend';
import { Champions } from '@/match/result/Champions';
import { ExperienceInfo } from '@/match/result/ExperienceInfo';
import { ResultFrame } from '@/match/result/frame';
import { GameOverPanel } from '@/match/result/GameOverPanel';
import { LevelProgressPanel } from '@/match/result/LevelProgressPanel';
import { ResultRow, ROW } from '@/match/result/ResultRow';
import { Row } from '@/match/result/rows';
import { ShareCard } from '@/match/result/ShareCard';
import { VideoOffer } from '@/match/result/VideoOffer';
import { Caption, type CaptionSettings, OnEdge, Progress, Ribbon, RoundButton, TextButton } from '@/ui';

const PLACES = [0, 1, 2, 3];

interface HeadingSettings {
  name: string;
  title: string;
  text?: string;
  ribbon?: string;
  ground?: CaptionSettings['ground'];
}

/** A title with a few words below it. */
function Heading({ name, title, text, ribbon, ground }: HeadingSettings): Prefab {
  const height = text ? 44 : 12;
  return (
    <node name={name} width={ROW.width} height={height} active={false}>
      {text && (
        <Caption name="Words" y={4} look="head" size={28} width={ROW.width} height={height} dataID={text}>
          <ToSee />
        </Caption>
      )}
      <OnEdge height={height}>
        <Ribbon width={460} title={title} frame={ribbon} ground={ground}>
          <ToSee />
        </Ribbon>
      </OnEdge>
    </node>
  );
}

/** The button beside the other players of an online match. */
function FriendButton(): Prefab {
  return (
    <RoundButton name="showPlayerInfo" x={246} width={68} touchMargin={11} colour="blue" active={false}>
      <AddFriend picture={link('sprite', Sprite)} tipAnchor={link('_AddFriendTips')} />
      <node name="sprite" y={3} width={42} height={42}>
        <Sprite frame="common/sign_user_plus" />
      </node>
      <node name="_AddFriendTips" width={68} height={68} />
    </RoundButton>
  );
}

/** The experience that the match has brought. */
function Level(): Prefab {
  return (
    <node name="LevelProgressPanel" width={ROW.width} height={48} active={false}>
      <LevelProgressPanel
        bar={link('Progress', ProgressBar)}
        levelLabel={link('Level', Label)}
        scoreLabel={link('Score', Label)}
      />
      <node x={-225} width={126} height={40}>
        <Sprite frame="common/level_yellow" />
        <Caption name="Level" y={1} width={106} height={32} look="number" size={25} />
      </node>
      <Progress name="Progress" x={34} width={372} colour="yellow">
        <Caption name="Score" y={1} width={360} height={32} look="label" size={25} />
      </Progress>
      <Experience />
    </node>
  );
}

interface GainSettings {
  y: number;
  frame: string;
  /** Names of the labels. */
  count?: string;
  points: string;
}

function Gain({ y, frame, count, points }: GainSettings): Prefab {
  return (
    <node y={y}>
      <node x={-170} width={44} height={44}>
        <Sprite frame={frame} />
      </node>
      {count && <Caption name={count} x={-100} width={70} height={36} look="number" size={28} />}
      <Caption name={points} x={80} width={220} height={36} look="number" size={28} />
    </node>
  );
}

/** What the experience was given for; it lies over the rows of the players. */
function Experience(): Prefab {
  return (
    <node name="Experience">
      <ExperienceInfo />
      <RoundButton name="_TotalExpPanelOn" x={258} width={52} touchMargin={19} colour="purple" sign="info" />
      <node name="_TotalExpInfo" y={166} width={460} height={250} active={false}>
        <node name="_TotalExpPanelOff" width={4000} height={4000}>
          <Button />
        </node>
        <node name="Ground" width={460} height={250}>
          <Sprite frame="common/tooltip" />
        </node>
        <node name="_NormalExp">
          <Gain y={84} frame="result/captured" count="_PickNumLab" points="_PickExpLab" />
          <Gain y={30} frame="common/sign_home" count="_ArrivedNumLab" points="_ArrivedExpLab" />
          <Gain y={-24} frame="result/crown" points="_WinExpLab" />
          <Caption name="_TotalExpLab" y={-84} width={400} height={44} look="title" size={34} />
        </node>
        <Caption
          name="_NoGetExp"
          width={400}
          height={160}
          overflow="wrap"
          look="number"
          size={28}
          dataID="GameTxpText.GameNoGetExp"
        />
      </node>
    </node>
  );
}

const inviting: Record<string, Clip> = {
  appear: {
    seconds: 0.4,
    tracks: {
      '': {
        scale: [
          [0, 0],
          [0.4, 1, easeBack],
        ],
      },
    },
  },
  pulse: {
    seconds: 1.6,
    loop: true,
    tracks: {
      '': {
        scale: [
          [0, 1],
          [0.8, 1.06, easeInOut],
          [1.6, 1, easeInOut],
        ],
      },
    },
  },
};

/** Coins for a video. Its parts go into the player's own row. */
function Video(): Prefab {
  return (
    <node name="Video">
      <VideoOffer />
      <node name="_GameOverAdNode" active={false}>
        <TextButton
          name="_BtnOverWatchedAd"
          width={176}
          height={54}
          colour="blue"
          label="_AdRewaredText"
          textSize={27}
          indent={36}
          text=""
        >
          <Animation clips={inviting} defaultClip="appear" />
          <node name="Video" x={-58} y={3} width={38} height={38}>
            <Sprite frame="common/sign_video" />
          </node>
        </TextButton>
      </node>
      <Caption
        name="_AdGetRewardText"
        width={130}
        height={40}
        look="number"
        size={28}
        color={0x0c7a38}
        active={false}
      />
    </node>
  );
}

/** What a winner sends to his friends. */
function Card(): Prefab {
  return (
    <node name="ShareUI" width={600} height={600} active={false}>
      <ShareCard nickName={link('name', Label)} WinnerHead={link('WinnerHead', Sprite)} />
      <Sprite frame="common/tile_purple" />
      <node width={570} height={570} opacity={120}>
        <Sprite frame="common/rays" />
      </node>
      <node name="WinnerHead" y={70} width={210} height={210}>
        <Sprite frame="match/img_avatar_guest" />
      </node>
      <node y={70} width={270} height={270}>
        <Sprite frame="common/frame_yellow" />
      </node>
      <node y={226} rotation={4} width={130} height={130}>
        <Sprite frame="result/crown" />
      </node>
      <Ribbon y={-100} width={520} titleName="name" />
      <node y={-212} width={190} height={96}>
        <Sprite frame="image/logo" />
      </node>
    </node>
  );
}

export default (
  <node name="GameOver" zIndex={1}>
    <GameOverPanel
      rows={PLACES.map((place) => link(`Player${place}`, ResultRow))}
      friends={PLACES.map((place) =>
        link(`ShowAnimation/Frame/Panel/Content/Player${place}/showPlayerInfo`, AddFriend),
      )}
      champions={link('WinNode', Champions)}
      party={link('FX_dapiaodai', Animation)}
      UIGameWin={link('UIGameWin')}
      UIGameLose={link('UIGameLose')}
      UIGameOpen={link('UIGameOpen')}
      deplayBtn={link('_deplayBtn')}
      quitBtn={link('_quitBtn')}
      shareBtn={link('_shareBtn')}
      level={link('LevelProgressPanel', LevelProgressPanel)}
      ShareUI={link('ShareUI', ShareCard)}
      video={link('Video', VideoOffer)}
    />
    <Card />
    <Video />
    <ResultFrame
      below={
        <node name="btn_Close" width={480} height={92}>
          <Button />
          <Caption look="label" size={26} width={460} height={40} dataID="GameTxpText.CloseTips" />
        </node>
      }
    >
      <Heading
        name="UIGameWin"
        title="label_text.Game_EndTitle_Win"
        text="Common.Game_EndOrder_Congratulations"
      />
      <Heading
        name="UIGameLose"
        title="label_text.Game_EndTitle_Lose"
        text="GameOver.Lost_Comfort"
        ribbon="result/ribbon_calm"
        ground="blue"
      />
      <Heading name="UIGameOpen" title="label_text.local_Result_title" />
      {PLACES.map((place) => (
        <Row name={`Player${place}`}>
          <FriendButton />
        </Row>
      ))}
      <Level />
      <node name="Buttons" height={112}>
        <TextButton
          name="_quitBtn"
          y={-8}
          width={224}
          colour="blue"
          dataID="label_text.Button_Common_Return"
        />
        <TextButton
          name="_deplayBtn"
          y={-8}
          width={224}
          colour="green"
          dataID="label_text.Button_Common_Restart"
        />
        <RoundButton name="_shareBtn" x={236} y={-4} colour="purple" sign="share" active={false} />
      </node>
    </ResultFrame>
  </node>
);
