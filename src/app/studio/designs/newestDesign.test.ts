/*
 * Tests how a device and the cloud agree on one design, with IndexedDB faked and the cloud kept in
 * a map. `deviceWithDesign` starts a studio and brings both sides to version 1 of the logo. From
 * there `saveElsewhere` raises the cloud's version, `edit` changes only the device's copy, and
 * `open` asks for the newest. Tests hold or fail single cloud calls and move the clock by hand, so
 * waiting times need no real time. The fake database is imported first so that modules loaded
 * after it find it.
 */
import 'fake-indexeddb/auto';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { DesignDocument } from '#design/host';
import * as designs from '#design/host';
import { anna, createTestStudio } from '../testing/createTestStudio';
import { holdable } from '../testing/holdable';

const bytes = new TextEncoder().encode('fig-kiwi and a rectangle');
const logo = { id: 'logo', title: 'Лого', createdAt: '2030-01-01T00:00:00Z', updatedAt: '2030-01-01T00:00:00Z', bytes };

/** A device that has Anna's design, and the cloud where other devices go on with it. */
async function deviceWithDesign() {
  const saved = new Map<string, { document: DesignDocument; version: number }>();
  const cloud = holdable({
    // A list entry carries the length of the bytes in place of the bytes, so getting the content
    // takes a `downloadDesign`.
    fetchDesignList: async () => ({
      designs: [...saved.values()].map(({ document: { bytes, ...design }, version }) => ({
        ...design,
        byteLength: bytes.length,
        version,
      })),
    }),
    findUnknownDesigns: async () => ({ unknown: [], earlier: [], present: [...saved.keys()] }),
    async downloadDesign(id: string) {
      const found = saved.get(id);
      if (!found) throw new Error('Дизайн не найден.');
      return found;
    },
    async uploadDesign(document: DesignDocument, base = 0) {
      // An upload must name the version it builds on, where 0 stands for a design the cloud lacks.
      // With version 1 saved, base 1 stores version 2, while base 0 is refused with status 409.
      if ((saved.get(document.id)?.version ?? 0) !== base) throw Object.assign(new Error('Другая'), { status: 409 });
      const version = base + 1;
      saved.set(document.id, { document, version });
      return { design: { ...document, byteLength: document.bytes.length, version } };
    },
  });
  // The cloud functions replace their namesakes in the copied module; the others stay real and
  // work on the fake database.
  const test = createTestStudio(anna, {
    rooms: { designLibrary: async () => Object.assign({ ...designs }, { ...cloud }) },
  });
  const { studio } = test;
  onTestFinished(studio.start());
  // The account is read only after this generation is complete, because its scope is used for all
  // that follows.
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  const { account } = studio.state;
  const { scope } = account;
  const stored = () => designs.getDesign(logo.id, scope);
  await designs.saveDesign(logo, scope);
  await studio.library.queueCloudUpload(logo.id, account, true);
  // The common starting point: nothing left to upload, and both sides at version 1.
  expect(await stored()).toMatchObject({ dirty: false, baseVersion: 1 });
  return {
    ...test,
    cloud,
    saved,
    scope,
    stored,
    open: async () => studio.design.libraryCallbacks(account).getNewest(logo.id, await stored()),
    // The default base suits only the first save elsewhere, which makes version 2; the next one
    // must pass 2 to make version 3. The base also sets the second in `updatedAt`, so later
    // versions are newer.
    saveElsewhere: (title: string, base = 1) =>
      cloud.uploadDesign({ ...logo, title, updatedAt: `2031-01-01T00:00:0${base}Z` }, base),
    // Stamped later than what `saveElsewhere` writes, and put straight into the device's storage
    // without an upload.
    edit: (title: string) => designs.saveDesign({ ...logo, title, updatedAt: '2032-01-01T00:00:00Z' }, scope),
  };
}

test('a design opens as another device has just saved it', async () => {
  const { open, stored, saveElsewhere } = await deviceWithDesign();
  await saveElsewhere('Новое');
  await open();
  expect(await stored()).toMatchObject({ document: { title: 'Новое' }, dirty: false, baseVersion: 2 });
});

test('a newer version is waited for, however long it takes, but not the question whether there is one', async () => {
  const { open, stored, saveElsewhere, cloud, clock } = await deviceWithDesign();
  await saveElsewhere('Новое');
  const download = cloud.hold('downloadDesign');
  const opening = vi.fn();
  // Not awaited, since the held download keeps it pending; awaiting it here would block the test
  // before the release.
  open().then(opening);
  await download.reached;
  clock.pass(60_000);
  await Promise.resolve();
  expect(opening).not.toHaveBeenCalled();
  download.release();
  await vi.waitFor(() => expect(opening).toHaveBeenCalled());

  await saveElsewhere('Ещё новее', 2);
  const question = cloud.hold('fetchDesignList');
  const second = open();
  await question.reached;
  // Two seconds are enough to give up on the list, so the design opens with the title stored
  // before. The answer released later still reaches the storage.
  clock.pass(2000);
  await second;
  expect((await stored())?.document.title).toBe('Новое');
  question.release();
  await vi.waitFor(async () => expect((await stored())?.document.title).toBe('Ещё новее'));
});

test('without a network a design opens as it is here, also when the cloud is known to have a newer one', async () => {
  const { studio, open, stored, saveElsewhere, cloud } = await deviceWithDesign();
  await saveElsewhere('Новое');
  // Makes version 2 known to the studio while the device still stores the first title, so the
  // failure below meets a known newer version.
  await studio.library.forceSync(studio.state.account);
  expect(studio.state.cloudDesigns?.items).toMatchObject([{ version: 2 }]);
  vi.spyOn(console, 'warn').mockImplementationOnce(() => {}); // it tells why
  cloud.failNext('fetchDesignList', new TypeError('Failed to fetch'));
  await open();
  expect((await stored())?.document.title).toBe('Лого');
});

test('an open design takes over what another device has saved, after all that was edited here', async () => {
  const { studio, stored, saveElsewhere, edit, clock } = await deviceWithDesign();
  studio.store.setState({ page: 'design', activeDesignId: logo.id });
  await saveElsewhere('Новое');
  clock.pass(25_000);
  await vi.waitFor(async () => expect((await stored())?.document.title).toBe('Новое'));
  await saveElsewhere('Ещё новее', 2);
  // The editor saves what the user has in the hand.
  studio.store.setState({ designFlush: () => edit('Моё') });
  // The edit saved by the flush meets version 3 in the cloud. It has to survive with `conflict`
  // set, not be replaced by the cloud's title.
  clock.pass(25_000);
  await vi.waitFor(async () => expect(await stored()).toMatchObject({ document: { title: 'Моё' }, conflict: true }));
});

test('what the cloud lacks of an open design goes up within 25 seconds, though nobody edits it', async () => {
  const { studio, saved, edit, clock } = await deviceWithDesign();
  studio.store.setState({ page: 'design', activeDesignId: logo.id });
  // Written past the studio, so passing the clock is the only thing here that can bring it up.
  await edit('Моё');
  clock.pass(25_000);
  await vi.waitFor(() => expect(saved.get(logo.id)?.document.title).toBe('Моё'));
});
