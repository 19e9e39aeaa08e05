import { ClientType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { GetClienType } from '@/core/util/clientType';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { Version } from '@/core/util/Version';
import { BoundComponent, registerComponent, Sprite } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportEvent } from '@/login/reports/reportEvent';
import { durationText } from '@/shop/timeLeft';
import { ofLanguage } from '@/text';
import { ActivityInletModel, type InletRow } from './ActivityInletModel';

/** Ms since 1970 of a local time such as "2023-04-01 00:00:00"; NaN when there is none. */
const timeOf = (text = '') => new Date(text.replace(' ', 'T')).getTime();

/** The icon of an activity. It shows itself for the clients, the versions and the days that its row names. */
export class ActivityInletBase extends BoundComponent {
  private data!: InletRow;
  private begin = Number.NaN;
  private end = Number.NaN;
  private hasBegun = false;
  /** It is for this client and this version, which stay the same. */
  private isMeant?: boolean;

  init(row: InletRow): void {
    this.data = row;
    this.begin = timeOf(row.start_time);
    this.end = timeOf(row.end_time);
    MessageCenter.addListen(this, this.updateUI, MessageIDS.MsgID_ChangeLanguage);
    this.node.on('click', () => this.isNetworkValid() && this.onClick());
  }

  getData(): InletRow {
    return this.data;
  }

  /** Puts text and picture of the player's language on the icon; without them it stays as it was made. */
  updateUI(): void {
    const info = ActivityInletModel.getAticityTypeInfo(this.data.aticity_type);
    const name = ofLanguage(info, 'name');
    const picture = ofLanguage(info, 'icon_url');
    if (name) setText(this.node.child('_Name'), name);
    if (picture) UITool.loadIcon(picture, this.node.findDeep('_Icon')?.getComponent(Sprite));
  }

  isClient(): boolean {
    const client = GetClienType() ?? ClientType.FB;
    const wanted = this.data.client_type?.split(',').map(Number) ?? [];
    return wanted.includes(ClientType.All) || wanted.includes(client);
  }

  isVersion(): boolean {
    const { fb_min_version, fb_max_version, android_min_version, android_max_version } = this.data;
    const [min, max] = host.isInstantGame()
      ? [fb_min_version, fb_max_version]
      : [android_min_version, android_max_version];
    return Boolean(min && max) && Version.isVersion(min ?? '', max ?? '');
  }

  isTime(): boolean {
    const now = DataModelManager.getModel('SessionModel').ServerTime;
    return this.begin <= now && now < this.end;
  }

  private isDue(): boolean {
    this.isMeant ??= this.isClient() && this.isVersion();
    return this.isMeant && this.isTime();
  }

  isShow(): boolean {
    return this.isDue();
  }

  /** The lobby asks in every frame. */
  updateIcon(): void {
    if (!this.hasBegun && this.isDue()) {
      this.hasBegun = true;
      this.onBegin();
    }
    this.node.active = this.isShow();
  }

  /** The activity runs, maybe since this moment: what its icon tells is to be asked for. */
  protected onBegin(): void {}

  /** What a touch opens. */
  protected onClick(): void {}

  protected isNetworkValid(): boolean {
    return NetworkManager.otherNetworkCheck();
  }

  protected eventReport(event: `custom_${string}`): void {
    reportEvent(event);
  }

  /** The time left, as a text and in ms. */
  getLeftTime(left = this.end - DataModelManager.getModel('SessionModel').ServerTime): [string, number] {
    return [durationText(left / 1000), left];
  }
}
registerComponent('ActivityInletBase', ActivityInletBase);
