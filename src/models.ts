// Every data model registers itself when its file loads. Models hold data and rules only, so that all of them
// may come with the first scripts; what they show comes with its prefab.
import '@/core/res/PreloadGameResModel';
import '@/match/state/GameInfoModel';
import '@/match/state/PlayerInfoModel';
import '@/player/GameLocalRecordModel';
import '@/player/PersonalInfoModel';
