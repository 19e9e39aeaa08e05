// Runs every check of the project, and ends with one line that counts them all.
import { spawnSync } from 'node:child_process';
import { BaseSequencer, startVitest, type TestSpecification } from 'vitest/node';
import { findChromium } from './chromium';

/**
 * Has the walks begin first. They take longest, and where nobody has measured that yet they would be the last: alone, on one
 * core.
 */
class WalksFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const isWalk = ({ moduleId }: TestSpecification) => moduleId.includes('/tests/walks/');
    const sorted = await super.sort(files);
    return [...sorted.filter(isWalk), ...sorted.filter((file) => !isWalk(file))];
  }
}

const count = { passed: 0, failed: 0 };

for (const check of ['types', 'lint']) {
  console.log(`\n> ${check}`);
  const { status } = spawnSync(`npm run --silent ${check}`, {
    shell: true,
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  count[status === 0 ? 'passed' : 'failed']++;
}

let missing = '';
try {
  findChromium();
} catch (error) {
  missing = `\nThe browser tests were left out. ${(error as Error).message}`;
  count.failed++;
}
const project = missing ? ['headless'] : undefined;
const vitest = await startVitest('test', [], { watch: false, project, sequence: { sequencer: WalksFirst } });
for (const file of vitest.state.getTestModules()) {
  for (const test of file.children.allTests()) {
    const { state } = test.result();
    if (state === 'passed' || state === 'failed') count[state]++;
  }
  count.failed += file.errors().length; // such as a file that cannot be read
}
count.failed += vitest.state.getUnhandledErrors().length;
if (process.exitCode && count.failed === 0) count.failed++; // nothing ran: the game could not be built
await vitest.close();

if (missing) console.error(missing);
console.log(`\n${count.passed} passed, ${count.failed} failed`);
process.exitCode = count.failed === 0 ? 0 : 1;
