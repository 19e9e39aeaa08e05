import { OfflineSelectPanel } from '@/lobby/setup/OfflineSelectPanel';
import { HEAD_Y } from '@/lobby/setup/SetupFrame';
import { SpreadInTall } from '@/lobby/setup/SpreadInTall';
import { FitWindow, Tab, TabBar } from '@/ui';

const tab = { width: 212, group: 'games' };

export default (
  <node name="OfflineSelectPanel">
    <OfflineSelectPanel />
    <node name="Tabs">
      <FitWindow />
      <SpreadInTall />
      <TabBar y={HEAD_Y - 31} width={432}>
        <Tab name="_Local" x={-108} {...tab} isChecked dataID="label_text.Scene_local_Title" />
        <Tab name="_Computer" x={108} {...tab} dataID="label_text.Scene_Computer_Title" />
      </TabBar>
    </node>
  </node>
);
