import { Layout, link, Mask, ScrollView } from '@/engine';
import { LoadGamesList } from '@/lobby/local/LoadGamesList';
import { savedGameCard } from '@/lobby/local/SavedGameCard';
import { WindowFrame } from '@/ui';

export default (
  <node name="LoadGamesList">
    <LoadGamesList loadGamesItem={savedGameCard} contentNode={link('content')} />
    <WindowFrame width={660} height={960} title="label_text.Title_Load_Game">
      <node name="LoadScrollView" y={-24} width={592} height={796}>
        <Mask />
        <ScrollView content={link('content')} />
        <node name="content" y={398} anchorY={1} width={592}>
          <Layout gap={12} padding={6} />
        </node>
      </node>
    </WindowFrame>
  </node>
);
