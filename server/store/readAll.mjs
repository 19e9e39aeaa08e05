// Reads all that a store holds, for `checkStore`: a damaged one may end the program that does.
import { open } from 'lmdb';

const database = open({ path: process.argv[2], encoding: 'binary', readOnly: true });
const { entryCount } = database.getStats();
let found = 0;
for (const { value } of database.getRange()) if (value) found++;
// The game may be running, and write meanwhile.
const isMissing = found !== entryCount && database.getStats().entryCount === entryCount;
process.exit(isMissing ? 1 : 0);
