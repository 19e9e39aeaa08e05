import { type Prefab, Sprite } from '@/engine';
import { LevelUpPanel } from '@/match/share/LevelUpPanel';
import { Caption, CloseButton, Popping, Rays, Ribbon, TextButton } from '@/ui';

/** A star with the new level on it. */
function Star({ size, label }: { size: number; label: string }): Prefab {
  return (
    <node name="Star" width={size} height={size}>
      <Sprite frame="large/star" />
      <Caption
        name={label}
        y={-size * 0.03}
        width={size * 0.5}
        height={size * 0.36}
        look="title"
        ground="yellow"
        size={size * 0.27}
        text="1"
      />
    </node>
  );
}

/** What is sent to friends. */
function SharePicture(): Prefab {
  return (
    <node name="_SharePic" width={600} height={600} active={false}>
      <Sprite frame="common/tile_purple" />
      <node width={570} height={570} opacity={120}>
        <Sprite frame="common/rays" />
      </node>
      <node y={50}>
        <Star size={320} label="_Level" />
      </node>
      <Ribbon y={-130} width={500} title="label_text.LevelUp_Panel" />
      <node y={-228} width={170} height={86}>
        <Sprite frame="image/logo" />
      </node>
    </node>
  );
}

export default (
  <node name="LevelUpPanel" zIndex={3}>
    <LevelUpPanel />
    <SharePicture />
    <Popping night width={680} height={860}>
      <Rays y={100} width={720} height={720} />
      <CloseButton name="btn_Close" x={290} y={390} />
      <Ribbon y={330} width={500} title="label_text.LevelUp_Panel" />
      <node name="NewLevel" y={100} width={330} height={330}>
        <Sprite frame="large/star" />
        <Caption
          name="_LevelUpLab"
          y={-8}
          width={190}
          height={100}
          look="title"
          ground="yellow"
          size={64}
          text=""
        />
      </node>
      <Caption
        name="Congratulations"
        y={-120}
        width={620}
        height={70}
        look="title"
        size={46}
        dataID="Common.Game_EndOrder_Congratulations"
      />
      <Caption
        name="_ShareTips"
        y={-184}
        width={600}
        height={44}
        look="number"
        size={28}
        dataID="label_text.ShareGame_EXP"
        active={false}
      />
      <TextButton
        name="_BtnReturn"
        x={-146}
        y={-272}
        width={264}
        colour="blue"
        dataID="label_text.Button_Common_Return"
      />
      <TextButton
        name="_BtnShare"
        x={146}
        y={-272}
        width={264}
        colour="green"
        dataID="label_text.Button_Common_Share"
      />
    </Popping>
  </node>
);
