import type { Prefab } from '@/engine';
import { TextButton } from '@/ui';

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
