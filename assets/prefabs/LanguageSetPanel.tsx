import { Layout, type Prefab } from '@/engine';
import { LanguagePanel } from '@/lobby/settings/LanguagePanel';
import { languages } from '@/lobby/settings/languages';
import { Chip, PopupFrame } from '@/ui';

const WIDTH = 500;
const ROW = { width: 400, height: 76 };
const GAP = 12;

const item: Prefab = (
  <Chip
    name="LanItem"
    {...ROW}
    group="language"
    touchMargin={6}
    label="LanLabel"
    text=""
    caption={{ size: 32, height: 48 }}
  />
);

export default (
  <node name="LanguageSetPanel">
    <LanguagePanel item={item} />
    <node name="_LanguageType" active={false}>
      <PopupFrame width={WIDTH} height={languages.length * (ROW.height + GAP) + 104}>
        <node name="_ItemGrid" width={ROW.width}>
          <Layout gap={GAP} />
        </node>
      </PopupFrame>
    </node>
  </node>
);
