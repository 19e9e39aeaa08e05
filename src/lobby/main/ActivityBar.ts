import { type ActivityRecord, CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { isWebPage } from '@/core/util/pages';
import { UITool } from '@/core/util/UITool';
import { Version } from '@/core/util/Version';
import {
  BoundComponent,
  type GameNode,
  instantiate,
  type Prefab,
  registerComponent,
  resources,
  Sprite,
} from '@/engine';
import { OvraManager } from '@/hosts/android/OvraManager';
import { reportEvent } from '@/login/reports/reportEvent';
import { ActivityInletBase } from '@/rewards/inlets/ActivityInletBase';
import { ActivityInletModel, type InletRow } from '@/rewards/inlets/ActivityInletModel';

/** The column of icons at the side of the lobby: activities of the game, and pages of the web. */
export class ActivityBar extends BoundComponent {
  /** The prefab of an icon that opens a page. */
  webIcon!: Prefab;

  /** Where the activities' icons stand. */
  _Right!: GameNode;

  private hasPages = false;
  private hasActivities = false;
  /** Icons that have come. They are set up while the lobby is on screen: another window may stand in its place. */
  private readonly arrived: [node: GameNode, row: InletRow][] = [];

  private get icons(): ActivityInletBase[] {
    return this._Right.children.flatMap((node) => node.getComponent(ActivityInletBase) ?? []);
  }

  /** Every icon knows by itself when it is its time. */
  override update(): void {
    for (const [node, row] of this.arrived.splice(0)) this.addIcon(node, row);
    for (const icon of this.icons) icon.updateIcon();
  }

  // Activities

  initActivityEntryAll(): void {
    if (this.hasActivities) return;
    this.hasActivities = true;
    for (const row of ActivityInletModel.getActivity()) {
      const info = ActivityInletModel.getAticityTypeInfo(row.aticity_type);
      const path = `prefabs/ActivityInlet/${info?.PrefabName}`;
      if (!info || !resources.hasPrefab(path)) continue;
      ResourceLoader.loadRes(path, 'prefab', (_error, prefab) => {
        if (prefab) this.arrived.push([instantiate(prefab), row]);
      });
    }
  }

  /** Icons come in any order. */
  private addIcon(node: GameNode, row: InletRow): void {
    const place = this.icons.filter((icon) => icon.getData().index < row.index).length;
    this._Right.addChild(node);
    node.siblingIndex = place;
    const icon = node.getComponent(ActivityInletBase);
    icon?.init(row);
    icon?.updateUI();
    icon?.updateIcon();
  }

  // Pages

  initActivityEntry(): void {
    if (host.isInstantGame() || this.hasPages) return;
    this.hasPages = true;
    const pages = CommonCfgModel.getCommonDataByKey<ActivityRecord[]>('NewActivityCfg') ?? [];
    for (const [index, page] of pages.entries()) {
      if (CommonCfgModel.isShowActivity(page) && isFor(page)) this.createrActivity(page, index);
    }
  }

  private createrActivity(page: ActivityRecord, index: number): void {
    const icon = instantiate(this.webIcon);
    icon.name = `ActivityEntry${index}`;
    this.node.addChild(icon);
    UITool.LoadSprite(icon.findDeep('_Icon')?.getComponent(Sprite) ?? null, page.icon);
    icon.on('click', () => this.onActivityEvent(page));
  }

  private onActivityEvent({ url, toolBarOffset }: ActivityRecord): void {
    reportEvent('custom_promotion_event_click');
    if (isWebPage(url)) OvraManager.getInstance().showWebView(url, true, toolBarOffset);
  }
}

/** Whom a page is for: named players, else named versions, else all but some versions. */
function isFor({ uinShowList, versionShowList, filterVersionList }: ActivityRecord): boolean {
  const isNamed = (versions: string[]) =>
    versions.some((version) => Version.Current.VersionName.includes(version));
  if (uinShowList?.length) return uinShowList.map(String).includes(String(LocalManager.getUin()));
  if (versionShowList?.length) return isNamed(versionShowList);
  return !filterVersionList?.length || !isNamed(filterVersionList);
}

registerComponent('ActivityBar', ActivityBar);
