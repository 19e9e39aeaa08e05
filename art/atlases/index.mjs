// All atlases by their path under assets/.
import { common } from './common.mjs';

export const ATLASES = {
  'image/common': common,
};
