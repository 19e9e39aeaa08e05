import { expect, test } from 'vitest';
import { Pursuit } from '@/base/Pursuit';

test('what was given up hears nothing more and holds nothing, with all that served it', () => {
  const told: string[] = [];
  const login = new Pursuit();
  const search = new Pursuit(login);
  const answers: (() => void)[] = [];
  const ask = (pursuit: Pursuit, name: string) => answers.push(pursuit.whileOn(() => told.push(name)));

  login.begin();
  ask(login, 'login');
  search.begin();
  ask(search, 'first search');
  search.holds(() => told.push('seat is free'));
  search.begin();
  ask(search, 'second search');
  search.holds(() => told.push('second seat is free'));
  for (const answer of answers) answer();
  expect(told).toEqual(['seat is free', 'login', 'second search']);

  login.giveUp();
  for (const answer of answers) answer();
  expect(told.slice(3)).toEqual(['second seat is free']);

  search.begin();
  search.holds(() => told.push('a lost seat'));
  search.arrive();
  login.giveUp();
  expect(told).toHaveLength(4);
});
