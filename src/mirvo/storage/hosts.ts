import { settings } from '../settings';

/** The file utilities of the Android application. They cannot list a directory. */
export interface NativeFiles {
  /** Ends in a separator. */
  getWritablePath(): string;
  /** null when there is no such file. */
  readFile(path: string): string | null;
  /** The others tell whether they succeeded. */
  writeFile(path: string, text: string): boolean;
  removeFile(path: string): boolean;
  createDirectory(path: string): boolean;
}

/** The file manager of the messenger's mini-game host. A failure rejects with the host's message. */
export interface MiniGameFiles {
  userDataPath: string;
  access(path: string): Promise<void>;
  mkdir(path: string): Promise<void>;
  readdir(path: string): Promise<string[]>;
  unlink(path: string): Promise<void>;
  readFile(path: string): Promise<string>;
  writeFile(path: string, text: string): Promise<void>;
}

/** What the messenger tells of the link that has opened the game. */
export interface MiniGameLaunch {
  scene?: number | string;
  query?: Record<string, string>;
  shareTicket?: unknown;
  contextTicket?: unknown;
}

/** The messenger's mini-game host. */
export interface MiniGameHost {
  files: MiniGameFiles;
  onHide(work: () => void): void;
  onError(listener: (error: { message: string; stack: string }) => void): void;
  /** Asks a web service and gives the answer's data. */
  request(request: { method: 'GET' | 'POST'; url: string; body: string; cookie: string }): Promise<unknown>;
  /** Gives a code that proves the messenger's user to the login service. */
  login(): Promise<{ code?: string }>;
  getUserInfo(): Promise<{ nickName: string; gender: number; avatarUrl?: string }>;
  /** Absent in old messengers. A failure rejects with its code. */
  requestPayment?(order: Record<string, string | number>): Promise<void>;
  /** Both ask the user first; they reject when he refuses. */
  saveImageToPhotosAlbum(filePath: string): Promise<void>;
  askForPhotosAlbum(explanation: string): Promise<void>;
  exit(): void;
  /** How the game was opened; absent when nothing is known. */
  getLaunchOptions?(): MiniGameLaunch | undefined;
  /** Shows the messenger's share menu, which asks for the message when it is used. */
  offerShare?(message: () => { title: string; imageUrl: string; query: string }): void;
  /** Posts a file as one form part and gives the server's answer. */
  uploadFile(upload: { url: string; filePath: string; name: string; cookie: string }): Promise<string>;
  /** Both give "wifi", "2g", "3g", "4g", "none" or "unknown". */
  getNetworkType(done: (type: string) => void): void;
  onNetworkStatusChange(listener: (type: string) => void): void;
}

/** The game host inside the Zuli messenger. */
export interface ZuliGameHost {
  device?: { model?: string; version?: string };
  /** The messenger's own version. */
  messengerVersion?: string;
  /** Rejects when nobody is logged in. */
  login(): Promise<{ openid: string; accesstoken: string }>;
  /** Shows a page over the game; `done` gets what the page answers, or nothing. */
  openPage(url: string, options: object, done: (answer?: { code: number; message: string }) => void): void;
  exit(): void;
}

export function zuliGameHost(): ZuliGameHost | undefined {
  return Reflect.get(globalThis, settings.hosts.zuliGame) as ZuliGameHost | undefined;
}
