import { expect, onTestFinished, test, vi } from 'vitest';
import { sharedStar } from '#collaboration/document/testing';
import { openTestRoom, operation } from '../testing/openTestRoom';
import { statesThatStay } from './keepEarlier';

const star = sharedStar();
const minuteMs = 60_000;

test('what one member deletes, the owner brings back, however often and whatever follows', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const { anna, boris, path, connect } = await openTestRoom(star);
  const socket = await connect(boris);
  const list = async () => (await anna.ask(`GET ${path}/checkpoints`)).body.checkpoints;
  const empty = { ...star, layers: [] };
  const change = async (id: string, before: typeof star, after: typeof star) => {
    socket.send({ type: 'operation', operation: { ...operation(id, before, after), baseRevision: Number(id) } });
    return socket.next('operation');
  };
  // What is refused isn't what somebody goes on with.
  socket.send({ type: 'operation', operation: {} });
  await socket.next('error');
  await change('0', star, empty);
  await expect.poll(list).toMatchObject([{ revision: 0, author: { displayName: 'Борис' }, isAutomatic: 1 }]);
  await change('1', empty, star);
  await change('2', star, empty);
  vi.advanceTimersByTime(11 * minuteMs);
  await change('3', empty, { ...empty, title: 'Ха' });
  await expect.poll(list).toMatchObject([{ revision: 3 }, { revision: 0 }]);

  const [, { id }] = await list();
  expect((await anna.ask(`POST ${path}/checkpoints/${id}/restore`, { expectedRevision: 4 })).status).toBe(204);
  expect((await anna.ask(`GET ${path}`)).body.room.project.layers).toEqual(star.layers);
});

test('few states are kept, and one can always go back by about an hour, a day and a week', () => {
  const spans = [60, 24 * 60, 7 * 24 * 60];
  let times: number[] = [];
  for (let now = 0; now < 30 * 24 * 60; now += 10) {
    times = [now, ...times];
    const staying = statesThatStay(times.map((time) => (now - time) * minuteMs));
    times = times.filter((_, k) => staying.has(k));
    const missing = spans.filter(
      (span) => now >= span && !times.some((time) => now - time >= span && now - time <= 2 * span),
    );
    if (missing.length || times.length > 7) expect({ now, missing, times }).toBeUndefined();
  }
});
