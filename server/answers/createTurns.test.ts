import { expect, test } from 'vitest';
import { createTurns } from './createTurns';

test('a crowd holds nobody else up, neither at another address nor with another account, and a failure ends its turn', async () => {
  const takeTurn = createTurns(2);
  const done: string[] = [];
  let running = 0;
  const come = (place: string) => {
    const [address, account = ''] = place.split('/');
    return takeTurn({ address, account }, async () => {
      expect(++running).toBeLessThanOrEqual(2);
      await new Promise(setImmediate);
      running--;
      done.push(place);
      if (account === 'pupil') throw new Error('wrong');
    }).catch(() => {});
  };
  const crowd = Array(10).fill('school/pupil');
  await Promise.all([...crowd, 'school/teacher', 'home', 'home'].map(come));
  expect(done).toHaveLength(13);
  expect(done.indexOf('home')).toBeLessThan(4);
  expect(done.lastIndexOf('home')).toBeLessThan(6);
  expect(done.indexOf('school/teacher')).toBeLessThan(6);
});

test('an address that may not start is passed over until it may', async () => {
  let mayStart = false;
  const takeTurn = createTurns(1, (address) => mayStart || address !== 'busy');
  const done: string[] = [];
  const come = (address: string) => takeTurn({ address, account: '' }, async () => void done.push(address));
  const waiting = come('busy');
  await come('free');
  expect(done).toEqual(['free']);
  mayStart = true;
  await waiting;
  expect(done).toEqual(['free', 'busy']);
});
