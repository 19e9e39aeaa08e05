import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { host } from '@/core/util/host';
import { followLostAnswers } from '@/shop/lostAnswers';
import { fetchGiftPacks } from '@/shop/offerGiftPacks';
import { askForRewards } from './askForRewards';
import { StoreCfgModel } from './StoreCfgModel';

/** Asks, after a login, what is sold for money and what is given for videos. Unfinished purchases are delivered then. */
export function prepareShop(): void {
  followLostAnswers();
  MessageCenter.addListen(askForRewards, askForRewards, MessageIDS.MsgID_AskAnew);
  MessageCenter.addListen(askForPrices, onTablesInUse, 'TablesInUse');
  StoreCfgModel.vantryUnInit();
  askForPrices();
  StoreCfgModel.initADData();
}

function onTablesInUse(): void {
  askForPrices();
  StoreCfgModel.renewVideos();
}

/** Asks for what the tables do not say. */
function askForPrices(): void {
  StoreCfgModel.loadStoreCashCfgInfo();
  StoreCfgModel.checkVantryInit(() => {
    if (host.isInstantGame()) MessageCenter.sendMessage(MessageIDS.MsgID_UpdateStarterPack);
  });
  fetchGiftPacks();
}
