import type { Prefab } from '@/engine';
import { PictureButton, TextButton } from '@/ui';

/** Starts the match that has been set up. */
export function StartButton(): Prefab {
  return (
    <TextButton
      name="_BtnStart"
      y={-480}
      colour="green"
      width={400}
      textSize={42}
      dataID="label_text.Button_Common_Start"
    />
  );
}

/** Beside it, the way to the tutorial of power games and its gift. */
export function PowerGiftButton(): Prefab {
  return (
    <PictureButton
      name="_BtnNewGift"
      x={252}
      y={-470}
      width={110}
      height={130}
      frame="lobby/gift"
      active={false}
    />
  );
}
