import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { Version } from '@/core/util/Version';
import { Component, type GameNode, instantiate, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

interface Permission {
  /** 1 or 0. */
  isOpen: number;
  /** The version that is tested. */
  showVersion: string;
  /** User ids of the testers. */
  GMUins: (number | string)[];
}

/** Brings the testers their tool, and nobody else. */
export class TesterTool extends Component {
  private tool: GameNode | null = null;

  override onLoad(): void {
    this.changeGMToolStatus(isTester());
  }

  /** Shows the tool, or hides it. */
  changeGMToolStatus(isShown: boolean): void {
    if (this.tool?.isValid) this.tool.active = isShown;
    else if (isShown) this.load();
  }

  private load(): void {
    ResourceLoader.loadRes('prefabs/GMToolSwitch', 'prefab', (_error, prefab) => {
      if (!prefab || !this.isValid || this.tool) return;
      this.tool = instantiate(prefab);
      this.node.parent?.addChild(this.tool);
    });
  }
}

/** Whether the player tests this version. */
export function isTester(): boolean {
  const permission = CommonCfgModel.getCommonDataByKey<Permission>('NewGMToolController');
  if (permission?.isOpen !== 1) return false;
  const { showVersion, GMUins } = permission;
  const uin = Number(MirvoFacade.getCore().getSelfInfoData().uin);
  const isTested = new Version(showVersion).VersionCode === Version.Current.VersionCode;
  return isTested && uin > 0 && GMUins.some((id) => Number.parseInt(String(id), 10) === uin);
}

registerComponent('TesterTool', TesterTool);
