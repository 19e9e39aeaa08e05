import { OfflineSelectPanel } from '@/lobby/setup/OfflineSelectPanel';
import { PANEL, SpreadInTall } from '@/lobby/setup/SpreadInTall';
import { FitWindow, Tab, TabBar } from '@/ui';

const tab = { width: 286, group: 'games' };

export default (
  <node name="OfflineSelectPanel" zIndex={2 /* in front of the windows that it switches between */}>
    <OfflineSelectPanel />
    <node name="Tabs">
      <FitWindow />
      <SpreadInTall />
      <node name="Edge" y={PANEL.middle + PANEL.height / 2}>
        <TabBar y={-148} width={592}>
          <Tab name="_Local" x={-146} {...tab} isChecked dataID="label_text.Scene_local_Title" />
          <Tab name="_Computer" x={146} {...tab} dataID="label_text.Scene_Computer_Title" />
        </TabBar>
      </node>
    </node>
  </node>
);
