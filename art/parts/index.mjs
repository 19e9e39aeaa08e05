// The interface parts that windows are put together from.
import './windows.mjs';
import './buttons.mjs';
import './fields.mjs';
import './badges.mjs';
import './players.mjs';
import './speech.mjs';
import './screens.mjs';

export { PARTS } from './part.mjs';
