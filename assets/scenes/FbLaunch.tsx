import { FbLaunch } from '@/login/scene/FbLaunch';
import { LaunchScene } from '@/login/scene/LaunchScene';
import { Spinner } from '@/ui';

export default (
  <LaunchScene>
    <FbLaunch />
    <Spinner y={-240} />
  </LaunchScene>
);
