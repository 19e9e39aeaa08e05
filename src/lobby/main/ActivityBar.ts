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

/** What the names of icons that open a page begin with. */
const PAGE = 'ActivityEntry';

/** The column of icons at the side of the lobby: activities of the game, and pages of the web. */
export class ActivityBar extends BoundComponent {
  /** The prefab of an icon that opens a page. */
  webIcon!: Prefab;

  /** Where the activities' icons stand. */
  _Right!: GameNode;

  /** The pages and the activities that have icons, as their tables have them. */
  private pages = '';
  private activities = '';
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

  /** Makes the icons; anew when the table is another one. */
  initActivityEntryAll(): void {
    const wanted = ActivityInletModel.getActivity().flatMap((row) => {
      const info = ActivityInletModel.getAticityTypeInfo(row.aticity_type);
      return info ? [{ row, info }] : [];
    });
    const activities = JSON.stringify(wanted);
    if (activities === this.activities) return;
    this.activities = activities;
    for (const node of [
      ...this.icons.map((icon) => icon.node),
      ...this.arrived.splice(0).map(([node]) => node),
    ])
      node.destroy();
    for (const { row, info } of wanted) {
      const path = `prefabs/ActivityInlet/${info.PrefabName}`;
      if (!resources.hasPrefab(path)) continue;
      ResourceLoader.loadRes(path, 'prefab', (_error, prefab) => {
        if (prefab && activities === this.activities) this.arrived.push([instantiate(prefab), row]);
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

  /** Makes the icons of the pages that are shown now. */
  initActivityEntry(): void {
    if (host.isInstantGame()) return;
    const table = CommonCfgModel.getCommonDataByKey<ActivityRecord[]>('NewActivityCfg') ?? [];
    const shown = [...table.entries()].filter(
      ([, page]) => CommonCfgModel.isShowActivity(page) && isFor(page),
    );
    const pages = JSON.stringify(shown);
    if (pages === this.pages) return;
    this.pages = pages;
    for (const icon of [...this.node.children]) if (icon.name.startsWith(PAGE)) icon.destroy();
    for (const [index, page] of shown) this.createrActivity(page, index);
  }

  private createrActivity(page: ActivityRecord, index: number): void {
    const icon = instantiate(this.webIcon);
    icon.name = PAGE + index;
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
