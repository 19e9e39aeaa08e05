import { LaunchScene } from '@/login/scene/LaunchScene';
import { OfflineLaunch } from '@/login/scene/OfflineLaunch';

export default (
  <LaunchScene>
    <OfflineLaunch />
  </LaunchScene>
);
