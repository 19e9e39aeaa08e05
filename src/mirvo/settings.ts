/** What an operator of the game may change. Hosts below `.example` answer nobody until they are set. */
export const settings = {
  /** Where the addresses of the servers and services are published. */
  jsonConfigUrl: 'https://web.tarvo.example/unity/cgi/TarvoUrlCfg.json',
  /**
   * Lets start-up parameters choose the game server and room, and switches the debug login aids on.
   * Never in a release: anybody could send a player a link with such parameters.
   */
  developmentAids: false,
};
