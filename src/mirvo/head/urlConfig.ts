/** The addresses of one environment: the gateways' hosts, the login service, and the game's services by name. */
export interface UrlSet {
  HallServer?: string;
  MainServer?: string;
  safeLogin?: string;
  pubkeyUrl?: string;
  [service: string]: string | undefined;
}

/** The published addresses. */
export interface CgiConfig {
  /** The environment in use. */
  cur_use?: string;
  hk_url?: UrlSet;
  sg_test_url?: UrlSet;
  sg_publish_url?: UrlSet;
}

/** What is known of the published server addresses. */
export const urlConfig = {
  /** The addresses; absent until the download succeeded. */
  cgiconfigdata: undefined as CgiConfig | undefined,
  /** The published configuration selects the test addresses. */
  curIsUseInnerConfig: false,
  /** They have been asked for. */
  isComing: false,
  /** Called when they are there, by whom a login waits. */
  arrived: (): void => {},
};
