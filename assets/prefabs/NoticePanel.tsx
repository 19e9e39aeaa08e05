import { Button, Sprite, WebPage } from '@/engine';
import { NoticePanel } from '@/lobby/notice/NoticePanel';
import { Caption, CloseButton, ScrollArea, Spinner, TextButton, WindowFrame } from '@/ui';

const FRAME = { width: 660, height: 900 };
/** Room for a notice within the frame. */
const BOX = { width: 568, height: 720 };
const TEXT = BOX.width - 16;
/** The button below a text. */
const BOTTOM = 130;

export default (
  <node name="NoticePanel" zIndex={4}>
    <NoticePanel />
    <WindowFrame {...FRAME} title="label_text.Notice_Panel_Title" close={false}>
      <node name="Content" y={-24}>
        <node name="Type_Text">
          <ScrollArea
            name="Content"
            y={BOTTOM / 2}
            width={BOX.width}
            height={BOX.height - BOTTOM}
            gap={20}
            padding={12}
          >
            <Caption name="Lab_Title" width={TEXT} overflow="wrap" look="head" size={34} />
            <Caption name="Lab_Content" width={TEXT} overflow="wrap" align="left" size={30} />
          </ScrollArea>
          <node name="_TextBottom" y={(BOTTOM - BOX.height) / 2 - 4}>
            <TextButton name="_BtnGoTo" width={300} colour="green" dataID="TaskPanel.Task_Play" />
          </node>
        </node>
        <node name="Type_Picture" active={false}>
          <node name="_BtnPicture" {...BOX}>
            <Button />
            <node name="Spr_NoticePic" {...BOX}>
              <Sprite />
            </node>
          </node>
        </node>
        <node name="Type_Webview" active={false}>
          <node name="webview" {...BOX}>
            <WebPage />
          </node>
        </node>
      </node>
      <node name="LoadingMask" y={-24} active={false}>
        <Spinner />
      </node>
      <CloseButton name="btnClose" x={FRAME.width / 2 - 22} y={FRAME.height / 2 - 22} />
    </WindowFrame>
  </node>
);
