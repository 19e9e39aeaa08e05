import type { CanLoginReply } from '@/hall/webServices';
import { ofLanguage, textOf } from '@/text';

export const AnnouncementType = {
  ENUM_ANNOUNCEMENT_TYPE_INVALID: 0,
  ENUM_ANNOUNCEMENT_TYPE_COMMON: 1,
  /** Invites the player to choose a portrait; it has no reward. */
  ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR: 2,
  ENUM_ANNOUNCEMENT_TYPE_SERVER_LAUNCH: 3,
  /** The game is closed: shown in place of the login. */
  ENUM_ANNOUNCEMENT_TYPE_STOP_SERVICE: 999,
} as const;

export const PopUpType = {
  ENUM_POPUP_TYPE_INVALID: 0,
  ENUM_POPUP_TYPE_EVERY_LOGIN: 1,
  /** So many times a day. */
  ENUM_POPUP_TYPE_EVERY_DAY: 2,
  ENUM_POPUP_TYPE_BEFORE_LOGIN: 3,
} as const;

/** An announcement as the operators write it; its texts may be there in each language, as `ofLanguage` reads them. */
export interface AnnouncementRow {
  announcement_id?: number;
  /** A value of `AnnouncementType`. */
  announcement_type?: number;
  announcement_title?: string;
  announcement_content?: string;
  /** A picture above the text. */
  announcement_image_url?: string;
  announcement_reward_info?: { reward_item_id: number; reward_item_count: number }[];
  /** `pop_up_type` is a value of `PopUpType`. */
  announcement_pop_up_info?: { pop_up_type: number; pop_up_num?: number };
  /** The lowest stands first. */
  announcement_tab_priority?: number;
  announcement_button_text?: string;
}

/** An announcement as its window shows it. */
export class AnnouncementData {
  readonly announcement_id: number;
  readonly announcement_type: number;
  readonly announcement_title: string;
  readonly announcement_content: string;
  readonly announcement_image_url: string;
  readonly announcement_reward_info: readonly { reward_item_id: number; reward_item_count: number }[];
  readonly announcement_tab_priority: number;
  private readonly announcement_button_text: string;

  /** Until it is known whether the player is to see it, all wait. */
  constructor(
    row: AnnouncementRow,
    public isReadyPop = false,
    public isRealPop = isReadyPop,
  ) {
    this.announcement_id = row.announcement_id ?? 0;
    this.announcement_type = row.announcement_type ?? AnnouncementType.ENUM_ANNOUNCEMENT_TYPE_INVALID;
    this.announcement_title = ofLanguage(row, 'announcement_title') ?? 'title';
    this.announcement_content = ofLanguage(row, 'announcement_content') ?? 'announcement content';
    this.announcement_image_url = row.announcement_image_url ?? '';
    this.announcement_reward_info = row.announcement_reward_info ?? [];
    this.announcement_tab_priority = row.announcement_tab_priority ?? 0;
    this.announcement_button_text = ofLanguage(row, 'announcement_button_text') ?? '';
  }

  get isReward(): boolean {
    const { ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR } = AnnouncementType;
    return (
      this.announcement_reward_info.length > 0 &&
      this.announcement_type !== ENUM_ANNOUNCEMENT_TYPE_GUIDE_AVATAR
    );
  }

  get isBanner(): boolean {
    return this.announcement_image_url !== '';
  }

  get buttonText(): string {
    return this.announcement_button_text || textOf('label_text.Button_Common_Confirm');
  }
}

/** What the login service says in place of letting players in; nothing when it has no text. */
export function loginBeforeAnnouncement(reply: CanLoginReply): AnnouncementData | undefined {
  if (!reply.announcementcontent) return undefined;
  return new AnnouncementData({
    announcement_type: AnnouncementType.ENUM_ANNOUNCEMENT_TYPE_STOP_SERVICE,
    announcement_title: reply.announcementtitle,
    announcement_content: reply.announcementcontent,
    announcement_image_url: reply.announcementimage,
    announcement_button_text: reply.announcementbuttontext,
  });
}
