import type { GoodsStyle } from '@/core/config/GoodsModel';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { FlyCionCtrl } from '@/core/widgets/FlyCionCtrl';
import {
  call,
  delay,
  easeBack,
  easeIn,
  instantiate,
  moveTo,
  type Prefab,
  Sprite,
  scaleTo,
  sequence,
  together,
  world,
} from '@/engine';
import { textOf } from '@/text';
import { setIcon } from './showGoods';

/** Coins that fly as one. */
const HANDFUL = 200;
const ABOVE_THE_REST = 100;
/** Size that is left of a thing when it goes into the backpack. */
const IN_BACKPACK = 0.35;

const goods = () => DataModelManager.getModel('GoodsModel');

/** Something that the player has won. */
export interface Won {
  id: number;
  count: number;
}

export const isSkin = (id: GoodsStyle['id']) => goods().isGoodsType(id, GoodsCfgId.Skin);

/** What a skin is called as a prize, with its days; empty for all else. */
export function skinTitle({ id, count }: Won): string {
  const style = goods().CountGetStyle(id, count);
  return style?.awardName && isSkin(style.id) ? textOf(style.awardName, { num: count }) : '';
}

/** Puts a skin on; does nothing with all else. */
export function wear({ id }: Won): void {
  if (isSkin(id)) MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [id, false]);
}

/** Shows what was won. False, and `seen` is not called, for goods that this version does not know. */
export function showWon(won: Won, seen: () => void): boolean {
  if (!goods().CountGetStyle(won.id, won.count)) return false;
  UIManager.getInstance().ShowWindow(
    windowID.WindowID_ReceiveAward,
    [won.id, won.count, skinTitle(won), seen],
    null,
    undefined,
    false,
  );
  return true;
}

/** Shows several things, each when the one before has been seen. */
export function showInTurn([first, ...others]: readonly Won[], seen: () => void = () => {}): void {
  if (!first) {
    seen();
    return;
  }
  const next = () => showInTurn(others, seen);
  if (!showWon(first, next)) next();
}

/** Coins fly to the lobby's counter, all else into the backpack. Where that is not on screen it is done at once. */
export function flyWon({ id, count }: Won, done: () => void = () => {}): void {
  const isCoins = goods().isGoodsType(id, GoodsCfgId.Gold);
  const target = world.canvas?.findDeep(isCoins ? 'CoinIconSpr' : '_BtnBackpack');
  const style = goods().CountGetStyle(id, count);
  if (!target || !style) done();
  else if (isCoins) {
    const parts = Math.ceil(count / HANDFUL);
    FlyCionCtrl.getInstance().playMoveCion(count / parts, parts, { x: 0, y: 0 }, target, done);
  } else flyThing(style, target.toWorld(), done);
}

const thing = (
  <node name="DaoJuFly" width={200} height={200} scale={0}>
    <Sprite />
  </node>
) as Prefab;

function flyThing(style: GoodsStyle, to: { x: number; y: number }, done: () => void): void {
  const { canvas } = world;
  if (!canvas) return;
  const node = instantiate(thing);
  canvas.addChild(node, ABOVE_THE_REST);
  setIcon(node.getComponent(Sprite), style);
  const { x, y } = canvas.toLocal(to.x, to.y);
  node.runAction(
    sequence(
      scaleTo(0.3, 1, 1, easeBack),
      delay(0.2),
      together(moveTo(0.5, x, y, easeIn), scaleTo(0.5, IN_BACKPACK)),
      call(() => {
        node.destroy();
        done();
      }),
    ),
  );
}
