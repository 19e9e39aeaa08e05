import { afterEach } from 'vitest';
import { faults } from './faults';

// A fault that stops nothing else of the game fails its test all the same.
afterEach(() => {
  const [fault] = faults.splice(0);
  if (fault) throw fault;
});
