/*
 * Plays a series of snapshots through followRoom and compares what is told after each one. The
 * steps build on each other, because followRoom compares with the people it saw last.
 */
import { expect, test } from 'vitest';
import { createProject } from '#animation/document';
import type { CollaborationStatus } from '#collaboration/session';
import { anna, openTestPanel } from '../testing/openTestPanel';
import { followRoom } from './followRoom';

const boris = { id: 'boris', displayName: 'Борис', username: 'boris', avatarUrl: null };
const vera = { id: 'vera', displayName: 'Вера', username: 'vera', avatarUrl: null };

test('people are told who comes and goes and when the connection is lost, and of nothing else', () => {
  const { session, change, end } = openTestPanel(createProject('Кот'));
  const said: string[] = [];
  const endReport = followRoom(session, (text) => said.push(text));
  const state = { compositionId: null, timeTick: 0 };
  const show = (status: CollaborationStatus, ...users: (typeof anna)[]) => {
    const participants = users.map((user, k) => ({ connectionId: `${k}`, user, color: '#d33', state }));
    // Emptied before the change, so that a step holds only what this change caused. The index
    // serves as connection id, which makes the doubled Boris one person in two windows.
    said.length = 0;
    change({ status, participants });
    return said.join(' | ');
  };
  const steps = [
    show('synced', anna),
    show('syncing', anna, boris, boris),
    show('synced', anna, boris),
    show('synced', anna, vera),
    show('reconnecting'),
    show('connecting'),
    show('offline'),
    show('synced', anna, vera, boris),
    show('conflict'),
    show('synced', anna, vera, boris),
    show('synced', anna),
  ];
  // After the lost connection Boris is back, too, yet only the return of the connection is told. A
  // conflict keeps the known people, so nothing is told on the way in or out.
  expect(steps).toEqual([
    '',
    'В сети: Борис',
    '',
    'В сети: Вера. Не в сети: Борис',
    'Переподключение',
    '',
    '',
    'Соединение восстановлено',
    '',
    '',
    'Не в сети: Вера, Борис',
  ]);
  endReport();
  end();
});
