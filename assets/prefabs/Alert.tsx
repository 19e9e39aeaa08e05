import { Alert } from '@/core/ui/Alert';
import { AlertFrame } from '@/ui';

export default (
  <node name="Alert">
    <Alert />
    <AlertFrame close />
  </node>
);
