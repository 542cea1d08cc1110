/*
 * Checks how often the edits of an open project go up to the account, depending on how large its
 * uploads are, and what sends waiting edits at once. openStar opens the project in a test studio
 * and hands out helpers that share one edit counter and the test clock. Each save is titled with
 * its number, so the title in the cloud tells which edit has arrived.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { fire } from '#platform';
import { anna, createTestStudio } from '../testing/createTestStudio';

const star = createProject('Звезда');

/** Anna's star is open, and each upload of it takes so many bytes. */
async function openStar(bytes: number) {
  const opened = createTestStudio(anna);
  const { studio, server, clock } = opened;
  const upload = server.uploadCloudProject;
  server.uploadCloudProject = (...work) => {
    // Counted before the upload runs, so one that fails counts too.
    server.sent += bytes;
    return upload(...work);
  };
  studio.start();
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  await studio.projects.openProject(star);
  let edits = 0;
  const save = () => {
    const project = { ...star, title: `${++edits}` };
    studio.editor.snapshotRef.current = project;
    return studio.editor.onSave(project);
  };
  const titleInCloud = () => server.projects.anna?.[0].project.title;
  const sends = (title: string) => vi.waitFor(() => expect(titleInCloud()).toBe(title));
  /** An edit every two seconds; the result is how many uploads they took. */
  async function work(seconds: number): Promise<number> {
    const before = server.sent;
    for (let passed = 0; passed < seconds; passed += 2) {
      save();
      // Real time, in which promises and storage can settle before the test clock jumps on.
      await new Promise((resolve) => setTimeout(resolve, 30));
      clock.pass(2000);
    }
    return (server.sent - before) / bytes;
  }
  return { ...opened, save, sends, titleInCloud, work };
}

test('small works go up with each save', async () => {
  const { save, sends, clock } = await openStar(10_000);
  for (const title of ['1', '2', '3', '4', '5']) {
    save();
    await sends(title);
    clock.pass(2000);
  }
});

test('a work whose uploads are all large rests after them, and goes up with all edits', async () => {
  const { work, clock, sends } = await openStar(600_000);
  const uploads = await work(120);
  // 120 seconds make 60 edits, and 5 to 8 uploads for them are one in 15 to 24 seconds.
  expect(uploads).toBeGreaterThan(4);
  expect(uploads).toBeLessThan(9);
  clock.pass(20_000);
  await sends('60');
});

test.each([
  ['saves by hand', (events: EventTarget) => fire(events, 'frestovane-save-by-hand')],
  ['turns to another window', (events: EventTarget) => events.dispatchEvent(new Event('blur'))],
  ['closes the page', (events: EventTarget) => events.dispatchEvent(new Event('beforeunload'))],
])('what rests goes up at once when somebody %s, with what they save then', async (_, leave) => {
  const { work, save, sends, titleInCloud, events } = await openStar(600_000);
  await work(10);
  // Five edits were made. Were the fifth in the cloud already, nothing would be waiting and the
  // rest would prove nothing.
  expect(titleInCloud()).not.toBe('5');
  leave(events);
  // Saved after the event, and the clock stands still from here, so the sixth edit must go up
  // without any rest.
  save();
  await sends('6');
});

test.each<[string, (studio: Awaited<ReturnType<typeof openStar>>['studio']) => Promise<unknown>]>([
  ['closes the work', (studio) => studio.projects.closeProject()],
  ['signs out', (studio) => studio.account.logOut()],
])('what rests is in the cloud once somebody %s right after an edit', async (_, leave) => {
  const { studio, work, save, sends, titleInCloud } = await openStar(600_000);
  await work(10);
  expect(titleInCloud()).not.toBe('5');
  save();
  await leave(studio);
  await sends('6');
});
