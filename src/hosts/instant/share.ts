/// <reference types="facebook-instant-games" />

/** What a share shows, and what the game is told that is opened by it. */
export interface InstantShare {
  /** A JPEG data address. */
  image: string;
  text: string;
  shareData: string;
}

const locales = ['en_US', 'es_LA', 'zh_CN', 'zh_HK', 'zh_TW'];

type Intent = 'INVITE' | 'REQUEST' | 'CHALLENGE' | 'SHARE';

/** Who is in a conversation already stays there. */
const intoConversation = (coming: Promise<void>): Promise<void> =>
  coming.catch((error) => {
    if (error.code !== 'SAME_CONTEXT') throw error;
  });

/** Ways to tell others of the game in the Instant Games host. They fail when the player thinks better of it. */
export const instantShare = {
  /** The host asks the player whom to tell. */
  share: ({ image, text, shareData }: InstantShare, intent: Intent): Promise<unknown> =>
    FBInstant.shareAsync({ intent, image, text, data: { shareData } }),

  /** The player chooses a conversation, in which he is from now on. */
  chooseConversation: (): Promise<void> => intoConversation(FBInstant.context.chooseAsync()),

  /** Begins a conversation with a player, by his id there. */
  talkTo: (playerId: string): Promise<void> => intoConversation(FBInstant.context.createAsync(playerId)),

  /** Posts into the player's conversation. */
  post: ({ image, text, shareData }: InstantShare): Promise<unknown> =>
    FBInstant.updateAsync({
      action: 'CUSTOM',
      image,
      text: { default: text, localizations: Object.fromEntries(locales.map((locale) => [locale, text])) },
      template: 'default_template',
      data: { shareData },
      strategy: 'IMMEDIATE',
      notification: 'NO_PUSH',
    }),
};
