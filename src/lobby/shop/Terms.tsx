import { type NodeSettings, type Prefab, RichText } from '@/engine';

/** What a purchase for money is subject to. Its link calls `handler` of the window. */
export function Terms({ width = 388, height = 84, ...node }: NodeSettings): Prefab {
  return (
    <node {...node} width={width} height={height}>
      <RichText
        look="body"
        size={20}
        overflow="wrap"
        text={
          'A purchase gives you the right to use the item in the game. Terms apply, read them <u><color=#535BBF click="handler">here</color></u>.'
        }
      />
    </node>
  );
}
