import { matchEffects } from '@/core/const/AudioEffectName';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type ListEntry, ResourceManager } from '@/core/res/ResourceManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { THEME_DEFAULT_SKIN_ID } from '@/core/session/PersonalInfoModel';
import { type AssetKind, resources, type SpriteFrame } from '@/engine';
import { loadRooms } from '../online/rooms';
import { powerPrefabs } from '../power/rules/powerPrefabs';

/** The theme that the player has put on. */
const theme = () => DataModelManager.getModel('PersonalInfoModel').skins.theme || THEME_DEFAULT_SKIN_ID;

/**
 * Board, die and seats, who teaches in a tutorial, and items where they are taught or cost a stake: friends choose in
 * their room whether they play with them.
 */
function neededPrefabs(): string[] {
  const { gamePanelName, playerManagerName, mode } = DataModelManager.getModel('GameInfoModel');
  const { way, items } = mode;
  const needed = [`prefabs/${gamePanelName}`, `prefabs/${playerManagerName}`];
  const isTaught = way === 'tutorial';
  if (isTaught) needed.push(items ? 'prefabs/NewHandGuide' : 'prefabs/TeamDirection');
  if (way === 'friends' || (items && (isTaught || way === 'online'))) needed.push(...powerPrefabs);
  return needed;
}

/** Each stands for its sheet: what is said and felt at the table, and what its players reach. */
const LATER_PICTURES = ['bubbles/bg_bubble_default', 'emoji/bang', 'match/img_ranking_1_playing'];

type Thing = [path: string, kind: AssetKind];

/** Loads what a match shows first, so that the board never stands there without its picture. */
export class PreloadGameResModel extends DataModelBase {
  /** The board's picture in the match that is being entered. */
  checkboardName = '';
  /** The background of the theme in use; empty when the theme has none. */
  backgroundName = '';
  /** The frame around the board on a Christmas background, and the place of all frames. */
  readonly christmasFrame = { posY: -25, height: 780, name: 'img_christmas_frame' };

  /**
   * Loads what the match shows that `GameInfoModel` describes. Pictures that stay away come later; `finished` waits for
   * what nobody could play without, and gets an error when that never comes.
   */
  load(finished: (error?: Error) => void): void {
    this.loadList(this.chooseEntries(), () => {
      const { way } = DataModelManager.getModel('GameInfoModel').mode;
      const needed = neededPrefabs();
      const loadNext = (): void => {
        const path = needed.pop();
        if (path) resources.load(path, 'prefab', (error) => (error ? finished(error) : loadNext()));
        else if (way === 'online' || way === 'friends') loadRooms(finished);
        else finished();
      };
      loadNext();
    });
  }

  /** Has a match on the board of the last one ready while the player is in the lobby. */
  prefetch(): Promise<void> {
    const prefab = (path: string): Thing => [path, 'prefab'];
    const sound = (name: string): Thing => [`sound/effect/${name}`, 'sound'];
    return resources.prefetch([
      ...['scenes/MainGamePlay', 'prefabs/GameStart', 'prefabs/PromptBoxPanel'].map(prefab),
      ...this.chooseEntries().map(
        (entry): Thing => (typeof entry === 'string' ? [entry, 'spriteFrame'] : [entry.name, entry.type]),
      ),
      ...[...matchEffects.start, ...matchEffects.end].map(sound),
      ...['prefabs/ClassicGuide', 'prefabs/LocalGameOver', 'prefabs/AlertLeaveLocalGamePanel'].map(prefab),
      ...LATER_PICTURES.map((name): Thing => [name, 'spriteFrame']),
    ]);
  }

  private chooseEntries(): ListEntry[] {
    const match = DataModelManager.getModel('GameInfoModel');
    this.checkboardName = match.checkboardName;
    this.backgroundName = this.getBackgroundName();
    return [
      `checkboard/${this.checkboardName}`,
      `checkboard/${this.checkboardName}_base`,
      `match/${match.grooveUrl.at(-1)}`, // the colours of the larger boards have a sheet of their own
      ...neededPrefabs().map((name): ListEntry => ({ name, type: 'prefab' })),
      { name: 'prefabs/Tips', type: 'prefab' },
      { name: 'prefabs/Loading', type: 'prefab' },
      ...this.backgroundPictures(),
    ];
  }

  /** Loads another theme's background during a match. */
  loadBackGround(animationName: string, finished: () => void): void {
    this.backgroundName = backgroundOf(animationName);
    this.loadList(this.backgroundPictures(), finished);
  }

  /** The background of the player's theme; empty when the theme has none. */
  getBackgroundName(): string {
    const style = DataModelManager.getModel('GoodsModel').getGoodsStyle(GoodsCfgId.Skin, theme());
    return style?.animationName ? backgroundOf(style.animationName) : '';
  }

  getCheckboardSpriteFrame(): SpriteFrame | null {
    return ResourceManager.getInstance().getPrefab(this.checkboardName);
  }

  getBackgroundSpriteFrame(): SpriteFrame | null {
    if (!this.backgroundName) return null;
    return ResourceManager.getInstance().getPrefab(ScreenAdapter.backgroundPath(this.backgroundName));
  }

  private backgroundPictures(): string[] {
    if (!this.backgroundName) return [];
    const background = ScreenAdapter.backgroundPath(`background/${this.backgroundName}`);
    return this.boardFrame ? [background, `background/${this.boardFrame}`] : [background];
  }

  /** The picture of the frame around the board; empty with the default theme, which has none. */
  get boardFrame(): string {
    if (theme() === THEME_DEFAULT_SKIN_ID) return '';
    return /christmas/i.test(this.backgroundName) ? this.christmasFrame.name : 'img_board_frame';
  }

  private loadList(entries: ListEntry[], finished: () => void): void {
    const manager = ResourceManager.getInstance();
    manager.setLoadPrefabNames(entries, finished, 'spriteFrame');
    manager.loadPrefab();
  }
}

const backgroundOf = (animationName: string) => `bg_background_${animationName}_playing`;

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    PreloadGameResModel: PreloadGameResModel;
  }
}
DataModelManager.register('PreloadGameResModel', PreloadGameResModel);

SceneManager.beforeScene(SceneManager.Game_Scene_Name, (ready) =>
  DataModelManager.getModel('PreloadGameResModel').load(ready),
);
