import { signAs } from '../server/signAs';

/** What the script of the Instant Games host puts into its page: this player is there, and may buy one thing. */
export function instantKit(secret: string, id: string, productID: string): string {
  const now = Math.floor(Date.now() / 1000);
  const player = signAs(secret, { player_id: id, issued_at: now, request_payload: 'facebook' });
  const paid = signAs(secret, { payment_id: `${id}-${now}`, product_id: productID, issued_at: now });
  return `
    const purchases = [];
    const nothing = async () => {};
    window.FBInstant = {
      initializeAsync: nothing,
      setLoadingProgress: () => {},
      startGameAsync: nothing,
      getSupportedAPIs: () => ['payments.getCatalogAsync'],
      getPlatform: () => 'WEB',
      getEntryPointData: () => null,
      logEvent: () => null,
      canCreateShortcutAsync: async () => false,
      context: { getType: () => 'SOLO', getID: () => null },
      player: {
        getID: () => '${id}',
        getName: () => 'Anna Berg',
        getPhoto: () => '',
        getSignedPlayerInfoAsync: async () => ({ getPlayerID: () => '${id}', getSignature: () => '${player}' }),
        getASIDAsync: async () => '${id}',
        getConnectedPlayersAsync: async () => [],
        getDataAsync: async () => ({}),
        setDataAsync: nothing,
        canSubscribeBotAsync: async () => false,
      },
      payments: {
        onReady: (done) => done(),
        getCatalogAsync: async () => [{ productID: '${productID}', price: '$0.99' }],
        purchaseAsync: async () => {
          purchases.push({ productID: '${productID}', purchaseToken: '1', signedRequest: '${paid}' });
          return purchases[0];
        },
        getPurchasesAsync: async () => purchases,
        consumePurchaseAsync: async () => void purchases.pop(),
      },
    };`;
}
