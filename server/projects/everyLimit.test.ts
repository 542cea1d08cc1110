/*
 * Takes the projects of projectsAtLimits, each built exactly at its limit and once more one step
 * beyond, through the ways a project can travel: editing, the clipboard, a file, the account,
 * publishing and a shared session. Copies are compared through contentOf, since ids and field
 * order differ between them. The first test of each pair needs only editors in memory, while the
 * second goes through openStudio, which starts a server with two signed-in users. Two more tests
 * cover a project already over its limit and the number of pictures in a shared one.
 */
import { createHash } from 'node:crypto';
import { describe, expect, test, vi } from 'vitest';
import {
  type AnimationProject,
  animatableProperties,
  evaluateScene,
  type Layer,
  listAllLayers,
  parseProjectFile,
  projectLimits,
} from '#animation/document';
import { clipboardActs, createTestEditor } from '#animation/editor/testing';
import { shareProject } from '#collaboration/session';
import { createChance } from '#platform/testing';
import { answerTo, openSession } from '../collaboration/testing/openSession';
import { signIn } from '../testing/killableServer';
import { openTestServer } from '../testing/openTestServer';
import { projectsAtLimits, projectWithPhotos } from '../testing/projectsAtLimits';

/** What all copies of a project have in common, in short: reading a file gives new ids, and a shared project has its fields in another order. */
function contentOf(project: AnimationProject): string {
  // Going through animatableProperties fixes the order of the tracks, whatever order the project
  // holds them in. Only the values of the keys count, not their times, and a property without a
  // track becomes null in the JSON text.
  const layers = listAllLayers(project).map(({ name, points, tracks, effects, image, svg }) => [
    name,
    points,
    animatableProperties.map((property) => tracks[property]?.map(({ value }) => value)),
    effects?.length,
    image?.source,
    svg?.root,
  ]);
  // The frame rate and the number of layers stay readable in front of the hash, so a failed
  // comparison tells at once whether one of these differs, without printing a huge project.
  return `${project.fps} FPS, ${layers.length} layers, ${createHash('sha256').update(JSON.stringify(layers)).digest('hex')}`;
}

/**
 * Port 0 lets the system pick a free one. The server really listens, because the sessions opened
 * in share connect to its address.
 */
async function openStudio() {
  const { server } = await openTestServer();
  const address = await server.listen({ port: 0 });
  const [askAnna, askBoris] = [await signIn(address, 'Анна'), await signIn(address, 'Борис')];
  // POST unless told otherwise, and always as Anna; Boris's only request of this kind is the one
  // in share that joins the room.
  const send = (path: string, body: object, method = 'POST') =>
    answerTo(askAnna, path, { method, body: JSON.stringify(body) });
  return {
    send,
    // Takes the first project of the account, so it fits only while Anna has stored a single one.
    stored: async (): Promise<AnimationProject> => (await answerTo(askAnna, '/api/projects')).projects[0].project,
    /** Anna shares the project, and Boris opens it in an editor. */
    async share(project: AnimationProject) {
      // The order matters: the invite needs the room's id, Boris needs the invite's token, and his
      // editor is created only once the session is synced, so that it starts from the whole
      // project.
      const room = await shareProject(project, (path, request) => answerTo(askAnna, path, request as RequestInit));
      const { token } = await send(`/api/collaboration/projects/${room.id}/invites`, { role: 'editor' });
      await answerTo(askBoris, '/api/collaboration/join', { method: 'POST', body: JSON.stringify({ token }) });
      const { session, project: shown, status } = await openSession(address, askBoris, room.id);
      await vi.waitFor(() => expect(status()).toBe('synced'), patiently);
      return {
        ...createTestEditor(shown(), { session }),
        isSynced: () => vi.waitFor(() => expect(status()).toBe('synced'), patiently),
        /** The project as Anna gets it when she opens it now. */
        openAgain: async () => (await openSession(address, askAnna, room.id)).project(),
      };
    },
  };
}

/** The machine may be busy. */
const patiently = { timeout: 60_000 };
const testTimeout = 120_000;

describe.each(Object.entries(projectsAtLimits))(
  'as much as there may be: %s',
  (_, { most, build, refusal, opensBeyond }) => {
    // Built once while the tests are collected, and used by both of them.
    const project = build(most);

    test('is edited, copied and read from a file, and one more is refused', () => {
      const { editor, notices } = createTestEditor(project);
      // Gives back what the document's edit gives: false when the change was refused.
      const edit = (change: (view: AnimationProject) => AnimationProject) =>
        editor.document.edit({ label: 'x', change });
      edit((view) => ({ ...view, background: '#123456' }));
      editor.store.setState({ selectedLayerIds: project.layers.map(({ id }) => id) });
      const walker = { editor, chance: createChance(1), clipboard: '', letGo: null };
      clipboardActs.copy(walker);
      // The target keeps the other settings, such as the frame rate that contentOf compares, but
      // has no layers or compositions. Whatever it has after the paste came through the clipboard.
      const other = createTestEditor({ ...project, title: '', layers: [], compositions: [] });
      clipboardActs.paste({ ...walker, editor: other.editor });
      expect([notices, other.notices]).toEqual([[], []]);
      expect(contentOf(other.editor.state.project)).toBe(contentOf(project));
      expect(contentOf(parseProjectFile(JSON.stringify(editor.state.project)))).toBe(contentOf(project));

      // One more than the limit is refused as an edit, with exactly one notice. The file of the
      // same project is judged apart: where opensBeyond is set it opens with all its content,
      // elsewhere reading it throws.
      const over = build(most + 1);
      expect(edit(() => over)).toBe(false);
      expect(notices).toEqual([expect.stringContaining(refusal)]);
      const open = () => parseProjectFile(JSON.stringify(over));
      if (opensBeyond) expect(contentOf(open())).toBe(contentOf(over));
      else expect(open).toThrow();
    });

    test('is kept in the account, published and shared, where all of it can change at once', {
      timeout: testTimeout,
    }, async () => {
      const { send, stored, share } = await openStudio();
      await send(`/api/projects/${project.id}`, { project }, 'PUT');
      expect(contentOf(await stored())).toBe(contentOf(project));
      await send('/api/community/terms', { version: '2026-10-12' });
      // Publishing may end in two ways, and both are fine: the work comes back with the same
      // content, or the refusal says that the project is too heavy. The catch turns that refusal
      // into its message, so any other error fails the comparison below.
      const publishing = send('/api/community', { projectId: project.id, title: 'Предел', description: '' });
      const published = await publishing.then(({ work }) => contentOf(work.project)).catch(({ message }) => message);
      expect([contentOf(project), tooHeavyForOthers]).toContain(published);

      const { editor, notices, isSynced, openAgain } = await share(project);
      expect(contentOf(editor.state.project)).toBe(contentOf(project));
      // Another frame rate changes every key, a group every layer; where there is no room for one, that is said and nothing else happens.
      editor.document.edit({ label: 'x', change: (view) => ({ ...view, fps: 50 }) });
      expect([editor.state.project.fps, notices]).toEqual([50, []]);
      editor.store.setState({ selectedLayerIds: project.layers.map(({ id }) => id) });
      // Left out at the limit of keys. Elsewhere the group may be added or refused, which is why
      // the last comparison is with the editor's present state and not with the project as built.
      if (most !== projectLimits.keys) editor.layers.groupSelectedLayers();
      await isSynced();
      expect(contentOf(await openAgain())).toBe(contentOf(editor.state.project));
    });
  },
);

test('a project from before there was a limit of drawn points is shown, edited and made smaller', () => {
  // The project is over the limit from the start, so what counts is the direction of a change.
  // Moving layers adds no points and passes, removing one passes, and adding one is refused. The
  // single notice at the end shows that the first two went through silently.
  const project = projectsAtLimits.drawnPoints.build(600_000);
  expect(evaluateScene(project).at(0)).toHaveLength(project.layers.length);
  const { editor, notices } = createTestEditor(project);
  const edit = (change: (layers: readonly Layer[]) => readonly Layer[]) =>
    editor.document.edit({ label: 'x', change: (view) => ({ ...view, layers: change(view.layers) }) });
  expect(edit((layers) => layers.map((layer) => ({ ...layer, x: layer.x + 1 })))).toBe(true);
  expect(edit((layers) => layers.slice(1))).toBe(true);
  expect(edit((layers) => [...layers, ...layers.slice(-1)])).toBe(false);
  expect(notices).toEqual([expect.stringContaining('рисуют слишком много точек')]);
});

const tooHeavyForOthers = 'Проект слишком тяжёлый для показа другим. Уберите часть копий вложенных композиций.';

test('a shared project has up to 512 different pictures, and whoever wants to add one more reads so', {
  timeout: testTimeout,
}, async () => {
  const { share } = await openStudio();
  // With 513 pictures the project can't even become a shared one.
  await expect(share(projectWithPhotos(513))).rejects.toThrow('до 512 разных изображений');
  const project = projectWithPhotos(512);
  const { editor, notices, isSynced, openAgain } = await share(project);
  // The last layer of the larger project brings the picture that is one too many: 512 + 1 is
  // refused, but once the first layer is gone, 511 + 1 fits again.
  const { layers } = projectWithPhotos(513);
  const add = (count: number) =>
    editor.document.edit({
      label: 'x',
      change: (view) => ({ ...view, layers: [...view.layers, ...layers.slice(-count)] }),
    });
  expect(add(1)).toBe(false);
  expect(notices).toEqual([expect.stringContaining('до 512 разных изображений')]);
  editor.document.edit({ label: 'x', change: (view) => ({ ...view, layers: view.layers.slice(1) }) });
  expect(add(1)).toBe(true);
  await isSynced();
  expect(contentOf(await openAgain())).toBe(contentOf(editor.state.project));
});
