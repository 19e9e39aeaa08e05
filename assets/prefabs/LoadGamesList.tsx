import { EdgeAlign, Layout, link, Mask, ScrollView, Sprite } from '@/engine';
import { LoadGamesList } from '@/lobby/local/LoadGamesList';
import { savedGameCard } from '@/lobby/local/SavedGameCard';
import { CloseButton, FitHeight, Popping, Ribbon } from '@/ui';

const WIDTH = 660;
/** Room of the panel above and below the list. */
const ABOVE = 106;
const BELOW = 58;

export default (
  <node name="LoadGamesList" zIndex={3}>
    <LoadGamesList loadGamesItem={savedGameCard} contentNode={link('content')} />
    <Popping width={WIDTH} height={960}>
      <node name="Panel" width={WIDTH}>
        <Sprite frame="common/panel" />
        <FitHeight content={link('LoadScrollView')} margin={ABOVE + BELOW} />
        <node name="Edge">
          <EdgeAlign top={0} />
          <Ribbon y={-20} width={480} title="label_text.Title_Load_Game" />
          <CloseButton name="btn_Close" x={WIDTH / 2 - 22} y={-22} />
        </node>
        <node name="LoadScrollView" width={592}>
          <EdgeAlign top={ABOVE} />
          <FitHeight content={link('content')} most={796} />
          <Mask />
          <ScrollView content={link('content')} />
          <node name="content" anchorY={1} width={592}>
            <EdgeAlign top={0} />
            <Layout gap={12} padding={6} />
          </node>
        </node>
      </node>
    </Popping>
  </node>
);
