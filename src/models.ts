// Every data model registers itself when its file loads. Models hold data and rules only, so that all of them
// may come with the first scripts; what they show comes with its prefab.
import '@/chat/EmojiModel';
import '@/core/res/PreloadGameResModel';
import '@/match/guide/ClassicGuideModel';
import '@/match/guide/GuidanceModel';
import '@/match/online/PrivateRoomModel';
import '@/match/power/store/GamePropsModel';
import '@/match/rooms/InviteLinkModel';
import '@/match/social/charmModel';
import '@/match/state/GameInfoModel';
import '@/match/state/MiniGameModel';
import '@/match/state/PlayerInfoModel';
import '@/player/GameLocalRecordModel';
import '@/player/MailModel';
import '@/player/PersonalInfoModel';
import '@/player/models';
import '@/player/RankingModel';
import '@/rewards/NewPlayerGiftModel';
import '@/rewards/models';
import '@/rewards/NewFbAwardModel';
import '@/rewards/setUpAds';
import '@/rewards/TaskModel';
import '@/shop/BackpackDataModel';
import '@/shop/GoodsModel';
import '@/social/FriendsInfoModel';
import '@/social/MainChatModel';
import '@/social/models';
