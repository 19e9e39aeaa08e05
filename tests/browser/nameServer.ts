/** Runs in a page before the game, which was built for a server that is not here. */
export function nameServer([server, loginPublicKey]: readonly [string, string]): void {
  const jsonConfigUrl = `http://${server}/unity/cgi/TarvoUrlCfg.json`;
  const servers = {
    jsonConfigUrl,
    gatewayHost: server,
    loginHost: server,
    scriptErrorUrl: `http://${server}/grelm/grelm`,
  };
  const nobody = { logLinkUrl: '', speedUrl: '', attributeUrl: '' };
  Object.assign(window, {
    'mirvo-boot-settings': { loginPublicKey, forceHttps: false, ...servers, ...nobody },
  });
}
