import { nameFrom } from '@/base/names';
import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { tell } from '@/core/ui/tell';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { EditBox, type GameNode, instantiate, type Prefab, registerComponent, Sprite } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

const { HeadKeyArray } = ConstDefine;
const [GUEST] = HeadKeyArray;

const profile = () => DataModelManager.getModel('PersonalInfoModel');

/** Where the player chooses his portrait and his name. Nothing is sent before he saves. */
export class HeadSelect extends UIBaseWindow {
  /** The prefab of a portrait, and where they stand. */
  headItem!: Prefab;
  contentNode!: GameNode;

  _Banner!: GameNode;
  _EditBox!: GameNode;

  /** The portrait that is chosen now. */
  private curHead = '';
  /** The cells, by the portraits that they stand for. */
  private readonly cells = new Map<string, GameNode>();

  override ShowWindow(): void {
    super.ShowWindow();
    const { NickName, Profile } = profile();
    if (this.nameBox) this.nameBox.text = NickName;
    this.makeCells();
    this.choose(Profile);
  }

  private get nameBox(): EditBox | null {
    return this._EditBox.getComponent(EditBox);
  }

  private makeCells(): void {
    if (this.cells.size > 0) return;
    for (const name of HeadKeyArray) {
      const portrait = name === GUEST ? guestPortrait() : name;
      const cell = instantiate(this.headItem);
      this.contentNode.addChild(cell);
      this.cells.set(portrait, cell);
      showPortrait(cell, portrait);
      cell.on(
        'click',
        () => {
          clack();
          this.choose(portrait);
        },
        this,
      );
    }
  }

  private choose(portrait: string): void {
    this.curHead = portrait;
    showPortrait(this._Banner, portrait);
    for (const [name, cell] of this.cells) {
      const mark = cell.getChildByName('Mark');
      if (mark) mark.active = name === portrait;
    }
  }

  _onBtnSaveTouchEnd(): void {
    const name = nameFrom(this.nameBox?.text ?? '');
    if (name && name !== profile().NickName) saveName(name);
    this.saveHead();
  }

  private saveHead(): void {
    const { curHead } = this;
    if (!curHead) return;
    const before = profile().Profile;
    profile().Profile = curHead;
    // Without a chosen portrait the servers show that of the login platform.
    const CustomProfile = curHead.includes('img_avatar_') ? curHead : '';
    MirvoFacade.getHallManager().updateNickAndProfile({ CustomProfile }, (_result, answer) => {
      if (answer?.Result !== 0) {
        profile().Profile = before;
        tell(textOf('AlertText.Modify_HeadIcon_Fail'));
        return;
      }
      profile().Profile = curHead; // the answer to an earlier question may have brought the old one back
      MirvoFacade.setMirvoPlayerName('', curHead);
      this.close();
      tellChange();
    });
  }
}

/** The first portrait is the one of the login platform, where the player has one there. */
function guestPortrait(): string {
  const { PlatProfile } = profile();
  return PlatProfile.includes('http') ? PlatProfile : GUEST;
}

function saveName(name: string): void {
  MirvoFacade.getHallManager().updateNickAndProfile({ CustomNick: name }, (_result, answer) => {
    if (answer?.Result !== 0) return;
    const { CustomNick } = answer;
    profile().NickName = CustomNick;
    MirvoFacade.setMirvoPlayerName(CustomNick, '');
    tellChange();
  });
}

function tellChange(): void {
  const { NickName, Profile } = profile();
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePersonalData, [NickName, Profile]);
}

function showPortrait(node: GameNode, portrait: string): void {
  const sprite = node.getComponentInChildren(Sprite);
  if (sprite) HeadAtlasModel.setPlayerHead(sprite, portrait);
}

registerComponent('HeadSelect', HeadSelect);
