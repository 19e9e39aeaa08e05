// Round flags by their two-letter codes: all countries that a player can say he lives in.
import { flag } from '../tools/sources.mjs';

const COUNTRIES = `ar au at be br bg ca co hr cy cz dk ee fi fr de gr hu is in id ie it jp lv li lt lu my mt mx nl nz ng no
  ph pl pt ro ru sa rs sg sk si za es se ch th ae tr gb us vn kr`.split(/\s+/);

export const flags = { scale: 2, pictures: Object.fromEntries(COUNTRIES.map((country) => [country, flag(country, 48)])) };
