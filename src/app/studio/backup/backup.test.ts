/*
 * Runs whole backups against a test studio signed in as Anna, with a fake IndexedDB for what the
 * device holds and a map for the designs in the cloud. Each test fills these stores, calls
 * `exportBackup`, and then checks the files handed to the host and the notice. Failures are staged
 * by failing or holding server calls, emptying the map, or replacing a method of the host or
 * device.
 */
import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { createProject } from '#animation/document';
import type { DesignDocument } from '#design/host';
import * as designHost from '#design/host';
import { DamagedRecord } from '../../device/readProjects';
import { anna, createTestStudio } from '../testing/createTestStudio';

/** Anna's studio, whose cloud has some designs. */
async function studioWithCloud() {
  const inCloud = new Map<string, { document: DesignDocument; version: number }>();
  // Only the two calls that reach the cloud are replaced; saving and merging designs on the device
  // stay real.
  const designLibrary = async () => ({
    ...designHost,
    // Both calls read the map when they are made, so a design can be listed and then be gone when
    // its download starts.
    fetchDesignList: async () => ({
      designs: [...inCloud.values()].map(({ document: { bytes, ...design }, version }) => ({
        ...design,
        byteLength: bytes.length,
        version,
      })),
    }),
    async downloadDesign(id: string) {
      const design = inCloud.get(id);
      if (!design) throw new TypeError('Failed to fetch');
      return design;
    },
  });
  const made = createTestStudio(anna, { rooms: { designLibrary } });
  // The scope below is taken from the state, so Anna's account has to be there first.
  await made.studio.account.refreshAccount();
  const { scope } = made.studio.state.account;
  const names = () => made.savedFiles.map(({ name }) => name).sort();
  return { ...made, inCloud, scope, names };
}

/**
 * The title is also written into the bytes, so a saved file shows which design's content it holds.
 */
const design = (title: string) =>
  designHost.designFromFile(`${title}.fig`, new TextEncoder().encode(`fig-kiwi ${title}`));

test('every work is backed up under a name of its own that any system takes', async () => {
  const { studio, device, scope, names } = await studioWithCloud();
  await studio.projects.exportBackup();
  expect(studio.state.notice).toBe('Нет проектов для резервного копирования');
  // Four characters of the first title become underscores, giving `a_b_c__`, and the empty title
  // becomes `animation`. The last two differ only in case, so one of them gets a 2.
  for (const title of ['a/b:c?\n', '', 'Кот', 'кот']) await device.saveLocalProject(createProject(title), scope);
  // The design needs no number despite its title, since its ending differs from that of the
  // projects.
  await designHost.saveDesign(design('Кот'), scope);
  await studio.projects.exportBackup();
  // Which of two that were made in the same moment comes first is open.
  expect(
    names()
      .map((name) => name.toLowerCase())
      .sort(),
  ).toEqual(['a_b_c__.vux.json', 'animation.vux.json', 'кот 2.vux.json', 'кот.fig', 'кот.vux.json']);
  expect(studio.state).toMatchObject({ notice: 'Экспорт проектов завершён', backup: null, backupGaps: '' });
});

test('what only the cloud has, or has newer, comes from there, and what went apart comes from both', async () => {
  const { studio, server, device, scope, inCloud, savedFiles } = await studioWithCloud();
  const [same, older, apart] = ['Та же', 'Старая', 'Своя'].map(createProject);
  // All three start out equal on both sides at version 1; the lines below then move some of them
  // apart.
  for (const project of [same, older, apart]) {
    await server.uploadCloudProject(project, undefined, anna.id);
    await device.storeRemoteProject({ id: project.id, project, version: 1 }, scope);
  }
  // Only the cloud moves on, to version 2, so its title alone is expected.
  await server.uploadCloudProject({ ...older, title: 'Новая' }, 1, anna.id);
  // Changed here and, in the next line, in the cloud as well: neither side may be dropped, so two
  // files are expected.
  await device.saveLocalProject({ ...apart, title: 'Своя здесь' }, scope);
  await server.uploadCloudProject({ ...apart, title: 'Своя там' }, 1, anna.id);
  await server.uploadCloudProject(createProject('Далёкая'), undefined, anna.id);

  const [logo, menu] = ['Лого', 'Меню'].map(design);
  await designHost.mergeRemoteDesign(logo, scope, 1);
  await designHost.mergeRemoteDesign(menu, scope, 1);
  // The bytes stay the same and only the title and time change, which is why the expected file has
  // the new name with the old content.
  const newLogo = { ...logo, title: 'Новое лого', updatedAt: new Date(Date.now() + 1000).toISOString() };
  for (const [document, version] of [
    [newLogo, 2],
    [menu, 1],
    [design('Экран'), 1],
  ] as const)
    inCloud.set(document.id, { document, version });

  await studio.projects.exportBackup();
  const contents = savedFiles.map(async ({ name, blob }) =>
    name.endsWith('.fig') ? `${name}: ${await blob.text()}` : JSON.parse(await blob.text()).title,
  );
  expect((await Promise.all(contents)).sort()).toEqual([
    'Далёкая',
    'Меню.fig: fig-kiwi Меню',
    'Новая',
    'Новое лого.fig: fig-kiwi Лого',
    'Своя здесь',
    'Своя там',
    'Та же',
    'Экран.fig: fig-kiwi Экран',
  ]);
});

test('a backup that lacks something names it, and has all else', async () => {
  const { studio, server, device, scope, inCloud, names } = await studioWithCloud();
  await device.saveLocalProject(createProject('Кот'), scope);
  const screen = design('Экран');
  inCloud.set(screen.id, { document: screen, version: 1 });
  // This failure waits for the first download of a project, which is the one of «Далёкая» during
  // the backup.
  server.failNext('getCloudProject', new TypeError('Failed to fetch'));
  await server.uploadCloudProject(createProject('Далёкая'), undefined, anna.id);
  // The network goes once the lists are there.
  const held = server.hold('listOwnSharedProjects');
  const saving = studio.projects.exportBackup();
  await held.reached;
  // Gives the other lists time to arrive while this one is held; the design must be listed before
  // the map is emptied.
  await new Promise((resolve) => setTimeout(resolve, 100));
  inCloud.clear();
  held.release();
  await saving;
  expect(names()).toEqual(['Кот.vux.json']);
  // One file is saved and two are missing, hence 1 of 3. Only the design's title is known from its
  // list, so the project is merely counted.
  expect(studio.state.notice).toMatch(/Сохранено 1 из 3\. В копии нет: «Экран», ещё 1\.$/);
  expect(studio.state.backupGaps).toBe(studio.state.notice);

  // With the list itself failing, nobody knows what is missing, so the notice has no count.
  server.failNext('listCloudProjects', new TypeError('Failed to fetch'));
  await studio.projects.exportBackup();
  expect(studio.state.notice).toBe('Облако недоступно. В копии только работы с этого устройства.');
});

test('who presses twice gets one backup, and who closes a dialog of the host shell isn’t shown the others', async () => {
  const { studio, device, scope, savedFiles, events } = await studioWithCloud();
  for (const title of ['Кот', 'Лис', 'Ёж']) await device.saveLocalProject(createProject(title), scope);
  const saving = Promise.all([studio.projects.exportBackup(), studio.projects.exportBackup()]);
  // The first call has set its state and its listener before it first waits, so the warning is
  // already active here. `dispatchEvent` returns false because the listener prevents the default.
  expect(events.dispatchEvent(new Event('beforeunload', { cancelable: true }))).toBe(false);
  await saving;
  expect(savedFiles).toHaveLength(3);
  expect(events.dispatchEvent(new Event('beforeunload', { cancelable: true }))).toBe(true);

  // A host that answers "download" can't tell whether the files arrived, so the success notice
  // asks the user to check all 3.
  studio.services.host.saveBlob = async () => 'download';
  await studio.projects.exportBackup();
  expect(studio.state.notice).toBe('Экспорт проектов завершён. Проверьте, все ли файлы скачались: 3.');

  let dialogs = 0;
  studio.services.host.saveBlob = async () => {
    // The second dialog fails, which ends the loop: one file is saved, and the second and third
    // count as missing without a third dialog.
    if (++dialogs === 2) throw new DOMException('Сохранение отменено. Файл не сохранён.', 'AbortError');
  };
  await studio.projects.exportBackup();
  expect(dialogs).toBe(2);
  expect(studio.state.notice).toMatch(
    /^Сохранение отменено\. Файл не сохранён\. Сохранено 1 из 3\. В копии нет: «.+», «.+»\.$/,
  );
});

test('a backup says that it lacks a project which the device can’t read now', async () => {
  const { studio, device, scope } = await studioWithCloud();
  await device.saveLocalProject(createProject('Кот'), scope);
  device.damagedProjects = () => [{ id: 'unreadable', isLost: false }];
  const { readLocalProject } = device;
  // Only the damaged id fails; «Кот» is still read by the real method, which makes 1 of 2.
  device.readLocalProject = async (id, from) => {
    if (id === 'unreadable') throw new DamagedRecord();
    return readLocalProject(id, from);
  };
  await studio.projects.exportBackup();
  expect(studio.state.backupGaps).toMatch(/сейчас не читается.* Сохранено 1 из 2\./);
});
