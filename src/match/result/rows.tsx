import { ToSee } from '@/core/ui/ToSee';
import { Label, link, type NodeSettings, type Prefab, Sprite } from '@/engine';
import { Caption } from '@/ui';
import { NAME_WIDTH, ResultRow, ROW, VERDICT_X } from './ResultRow';

/** A player with his place, his portrait, and what he has done. */
export function Row({ children, ...node }: NodeSettings & { children?: unknown }): Prefab {
  const half = (ROW.height + ROW.gap) / 2;
  return (
    <node width={ROW.width} height={ROW.height} active={false} {...node}>
      <ResultRow
        card={link('Card', Sprite)}
        medal={link('rankingIcon', Sprite)}
        portrait={link('img', Sprite)}
        frame={link('Frame', Sprite)}
        nickName={link('nickName', Label)}
        pickNum={link('pickNum', Label)}
        beKickedNum={link('beKickedNum', Label)}
        ranking={link('ranking', Label)}
        money={link('money', Label)}
        coin={link('img_interim_coin')}
        verdict={link('Verdict')}
        pair={link('Pair')}
        teamFlag={link('Flag', Sprite)}
        teamLetter={link('Letter', Sprite)}
      />
      <node name="Card" width={ROW.width} height={ROW.height}>
        <Sprite frame="common/card" />
      </node>
      <node name="rankingIcon" x={-244} y={2} width={66} height={75}>
        <Sprite frame="common/medal_1" />
      </node>
      <node name="playerImg" x={-162} y={2}>
        <node name="img" width={66} height={66}>
          <Sprite frame="match/img_avatar_guest" />
        </node>
        <node name="Frame" width={84} height={84}>
          <Sprite frame="common/frame_blue" />
        </node>
      </node>
      <Caption
        name="nickName"
        x={-106}
        y={19}
        anchorX={0}
        width={NAME_WIDTH}
        height={40}
        look="head"
        size={29}
        align="left"
      >
        <ToSee />
      </Caption>
      <node name="ExpInfoNode" x={-90} y={-20}>
        <Count x={0} frame="result/captured" label="pickNum" />
        <Count x={88} frame="result/lost" label="beKickedNum" />
      </node>
      <node name="Verdict" x={VERDICT_X}>
        <Caption name="ranking" width={132} height={44} look="head" size={30}>
          <ToSee />
        </Caption>
        <node name="img_interim_coin" x={-50} width={44} height={44}>
          <Sprite frame="lobby/coin" />
        </node>
        <Caption name="money" x={22} width={98} height={40} look="head" size={28}>
          <ToSee />
        </Caption>
      </node>
      <node name="Pair" x={-244} y={half} active={false}>
        <node name="Flag" width={66} height={84}>
          <Sprite frame="match/img_team_bg1_playing" />
        </node>
        <node name="Letter" y={8} width={46} height={46}>
          <Sprite frame="match/img_team_a_playing" />
        </node>
      </node>
      {children as Prefab}
    </node>
  );
}

function Count({ x, frame, label }: { x: number; frame: string; label: string }): Prefab {
  return (
    <>
      <node x={x} width={32} height={32}>
        <Sprite frame={frame} />
      </node>
      <Caption
        name={label}
        x={x + 22}
        anchorX={0}
        width={40}
        height={32}
        look="small"
        size={25}
        align="left"
      />
    </>
  );
}
