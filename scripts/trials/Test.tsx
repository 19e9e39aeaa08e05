import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Component, type GameNode, instantiate, world } from '@/engine';
import { CHATSVR_CHANNEL_TYPE, CHATSVR_MSG_TYPE, CNotifyChatMsg } from '@/protocol/lobby/chat';
import { selectTable, tableOfLanguage } from '@/text';
import { TextButton } from '@/ui';

const ABOVE_WINDOW = 2;

/** Fills the lobby's chat with made-up messages, one for each touch: to see how it looks and how fast it is. */
class Test extends Component {
  private count = 0;

  override onLoad(): void {
    selectTable(tableOfLanguage(ConstDefine.LanguageType.English));
    UIManager.getInstance().ShowWindow(windowID.WindowID_MainChatPanel, [2, 0]);
    const button = this.node.findDeep('Button') as GameNode;
    this.node.zIndex = ABOVE_WINDOW;
    button.on('click', () => this.onBtnClicked());
  }

  private onBtnClicked(): void {
    const { count } = this;
    const notice = new CNotifyChatMsg().fill({
      UserInfo: { Uin: count, Nick: String(count), BubbleID: 1 },
      Message: {
        MessageContent: btoa(`Hello World = ${count}`),
        ChannelType: CHATSVR_CHANNEL_TYPE.E_CHATSVR_CHANNEL_TYPE_WORLD,
        MessageType: CHATSVR_MSG_TYPE.E_CHATSVR_MSG_TYPE_TEXT,
      },
    });
    DataModelManager.getModel('MainChatModel').updateWorldChatData(notice);
    this.count++;
  }
}

const trial = (
  <node name="Test">
    <Test />
    <TextButton name="Button" y={-440} width={200} height={72} colour="purple" textSize={28} text="Hello" />
  </node>
);
world.scene?.findDeep('Canvas')?.addChild(instantiate(trial));
