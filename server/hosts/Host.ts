/** Comes at once, or when somebody else has been asked. */
export type Answer<Value> = Value | Promise<Value>;

/** Goes on with an answer as soon as it is there. */
export const withAnswer = <Value, Result>(
  answer: Answer<Value>,
  goOn: (value: Value) => Answer<Result>,
): Answer<Result> => (answer instanceof Promise ? answer.then(goOn) : goOn(answer));

/** A player as his host knows him. What it does not tell stays as it was. */
export interface HostPlayer {
  /** What he logs in with. Who begins to do so with "facebook" gets the coins that the game promises for it. */
  kind: 'guest' | 'facebook' | 'google' | 'instant';
  name?: string;
  /** The address of his picture, on one of the setting's `portraitHosts`. */
  photo?: string;
}

/** A payment. It is delivered once, by its id. */
export interface PaidOrder {
  id: string;
  productId: string;
}

/**
 * What a host of the game knows of its players. The servers believe nobody else: who proves nothing here stays outside.
 * It may ask others, and fail; then the player tries again.
 */
export interface Host {
  /** Who has been given this token when he logged in there; nothing when it is not his, or holds no more. */
  whoIs(openid: string, token: string): Answer<HostPlayer | undefined>;
  /** What a player has paid for, by the receipt that he shows; nothing when it is not his, or not paid. */
  paidOrder(openid: string, receipt: string): Answer<PaidOrder | undefined>;
  /** The open ids of his friends there. Without it the game itself names them, and both have to. */
  friendsOf?(openid: string): Answer<readonly string[]>;
}
