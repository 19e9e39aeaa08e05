import type { QvPlayer } from '../../core/QvPlayer';
import { mirvo } from '../../head/mirvo';
import { platform } from '../../platform';
import type { MiniGameHost } from '../../storage/hosts';
import type { AuthDone, QvAuthManager } from '../QvAuthManager';
import { beginAnew, installHost } from './installHost';

const albumExplanation = 'Please allow the game to save pictures to your album.';

/** The mini-game host of the Pelm messenger. */
export class QvPelmMinaAPI {
  authManager: QvAuthManager | undefined;
  private readonly host = platform.miniGame as MiniGameHost;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    installHost(authManager, {
      __doPlatformLoginGame: (done) => {
        this.playerInfo.takeAccountTypeOfLogin();
        this.doPelmApiLogin(done);
      },
      logoutGame: () => this.logoutReport(() => this.closeWebView()),
      reAuthorize: () => beginAnew(this.playerInfo),
    });
  }

  private doPelmApiLogin(done: AuthDone): void {
    this.login((result) => {
      if (result === 0) this.authManager?.finishPlatformLogin(done);
      else done(-1);
    });
  }

  login(done: (result: number) => void): void {
    const fail = (error: unknown) => {
      mirvo.logger.error(`mini-game host login: ${error}`);
      done(-1);
    };
    const answered = this.playerInfo.login.whileOn(({ code }: { code?: string }) => {
      if (!code) {
        fail('no code');
        return;
      }
      this.playerInfo.platLoginCode = code;
      done(0);
    });
    this.host.login().then(answered, fail);
  }

  logoutReport(done: (result: number) => void): void {
    done(0);
  }

  refresh(): void {}

  openUrl(): void {}

  /** Leaves the mini game. */
  closeWebView(): void {
    this.host.exit();
  }

  /**
   * Gives 0; 1 when the picture was not saved, with a way to ask for the permission and try once more; 2 when the
   * player refuses that, too.
   */
  saveImageToPhotosAlbum(
    filePath: string,
    done: (result: number, retry?: () => void) => void,
    isRetry = false,
  ): void {
    const retry = () => {
      this.host.askForPhotosAlbum(albumExplanation).then(
        () => this.saveImageToPhotosAlbum(filePath, done, true),
        () => done(2),
      );
    };
    this.host.saveImageToPhotosAlbum(filePath).then(
      () => done(0),
      () => done(1, isRetry ? undefined : retry),
    );
  }

  getWritablePath(): string {
    return this.host.files.userDataPath;
  }
}
