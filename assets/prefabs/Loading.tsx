import { Loading } from '@/core/ui/Loading';
import { Animation, type Clip, Label, link, Sprite } from '@/engine';
import { Caption, Cover, Spinner } from '@/ui';

/** Three dots that appear one after the other. */
const DOTS = ['1', '2', '3'];
const dots: Clip = {
  seconds: 1.6,
  loop: true,
  tracks: Object.fromEntries(
    DOTS.map((name, index) => [
      name,
      {
        opacity: [
          [0, 0],
          [0.3 * index, 0],
          [0.3 * index + 0.2, 255],
          [1.4, 255],
          [1.6, 0],
        ],
      },
    ]),
  ),
};

export default (
  <node name="Loading" active={false}>
    <Loading
      spinner={link('LoadAnimation')}
      content={link('Content')}
      progress={link('Progress')}
      dots={link('dian')}
      time={link('Time')}
      cover={link('Mask')}
    />
    <Cover name="Mask" />
    <node name="LoadAnimation">
      <node name="midleback" y={-4} width={600} height={328}>
        <Sprite frame="common/toast" />
      </node>
      <Spinner y={48} />
      <Caption name="Time" y={48} look="number" size={36} />
      <node name="Content" y={-76} width={540}>
        <Label look="number" overflow="wrap" />
        <Caption name="Progress" y={-48} look="number" />
      </node>
      <node name="dian" y={-124}>
        <Animation clips={{ dots }} defaultClip="dots" playOnLoad />
        {DOTS.map((name, index) => (
          <Caption name={name} x={(index - 1) * 24} look="number" text="•" />
        ))}
      </node>
    </node>
  </node>
);
