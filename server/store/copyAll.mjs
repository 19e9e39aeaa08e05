// Copies all that a store holds, as it stands at one moment, into an empty folder. A program of its own can be ended meanwhile.
import { open } from 'lmdb';

const [, , folder, copy] = process.argv;
const database = open({ path: folder, encoding: 'binary', readOnly: true });
await database.backup(copy, true);
await database.close();
