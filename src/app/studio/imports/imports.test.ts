/*
 * Tests file imports through a whole studio whose format and design rooms are replaced by small
 * fakes. The fakes put what they were given into titles and warnings, so the resulting state shows
 * which reader ran and with what. Each test makes its own studio with `studioWithRooms`, hands it
 * a file, then looks at the open project, the notice, the overlays or the saved files. `saveUiKit`
 * is the exception: one mock is shared by all tests.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import type { OtherRooms } from '../otherRooms';
import { anna, createTestStudio } from '../testing/createTestStudio';

const star = createProject('Звезда');
const layers = [createLayer('star', star)];

/** Importers that say what they were given. */
const formats: OtherRooms['formats'] = {
  // Only this exact text is refused. Otherwise the title passed in shows up in the project, so
  // `wave.json` must give `Lottie wave`, without its ending.
  importLottie: (source, { title } = {}) =>
    source === '{"layers":[],"fr":30,"v":"broken"}'
      ? { project: null, warnings: [], errors: ['Первая', 'Вторая'] }
      : { project: createProject(`Lottie ${title}`), warnings: ['Одна', 'Две'], errors: [] },
  // Joins with a comma where warnings are joined with line breaks, so the expected `Первая,
  // Вторая` shows that the message came from here.
  refusedFileText: (errors) => errors.join(', '),
  // Blank text gives no layers. That is how `empty.svg`, which holds one space, gets past the
  // check for empty files and reaches the refusal of the SVG reader.
  importSvg: (text) => ({ layers: text.trim() ? layers : [], compositions: [], warnings: [], width: 9, height: 9 }),
  openPicture: async ({ name }) => createProject(`Фото ${name}`),
  openVideo: async ({ name }) => createProject(`Видео ${name}`),
  // The pages read no more of the report.
  optimizeExternalTgs: async () => ({ bytes: new Uint8Array(2048), report: { warnings: ['Меньше кадров'] } as never }),
};

const saveUiKit = vi.fn(async () => {});
const designLibrary = async () =>
  ({ saveUiKit, figmaTransferToProject: () => ({ project: star, warnings: [] }) }) as never;

async function studioWithRooms() {
  const test = createTestStudio(anna, { rooms: { formats: async () => formats, designLibrary } });
  // Done before any import, since importers take the account from the state as their context.
  await test.studio.account.refreshAccount();
  return test;
}

// The columns are file name, content, title of the opened project and notice. An undefined title
// means that nothing may open. `really a project.png` holds project JSON and has to open as such,
// so content counts for more than the ending.
test.each([
  ['Logo.SVG', '<svg/>', 'Logo', ''],
  ['Проект.vux.json', JSON.stringify(star), 'Звезда', ''],
  ['wave.json', '{"layers":[],"fr":30,"v":"5.7"}', 'Lottie wave', 'Одна\nДве'],
  ['wave.json', '{"layers":[],"fr":30,"v":"broken"}', undefined, 'Первая, Вторая'],
  ['wave.json', '{"layers":[],"fr":30}', undefined, 'Выберите проект Frestovane (.vux.json) или SVG.'],
  ['null.json', 'null', undefined, 'Выберите проект Frestovane (.vux.json) или SVG.'],
  ['text.json', 'Привет', undefined, 'Не удалось прочитать JSON проекта.'],
  ['sticker.tgs', 'bytes', 'Lottie sticker', 'Одна\nДве'],
  ['photo.jpg', 'bytes', 'Фото photo.jpg', ''],
  ['clip.mov', 'bytes', 'Видео clip.mov', ''],
  ['really a project.png', JSON.stringify(star), 'Звезда', ''],
  ['note.txt', 'Привет', undefined, 'Выберите проект Frestovane (.vux.json) или SVG.'],
  ['Acme.otf', 'OTTO', undefined, 'Это шрифт. Установите его на устройство и откройте студию заново.'],
  ['photo.heic', '0000ftypheic', undefined, 'Фото HEIC и AVIF здесь не открываются. Сохраните его как JPEG.'],
  [
    'wave.lottie',
    `PK\x03\x04${'0'.repeat(26)}manifest.json`,
    undefined,
    'dotLottie здесь не открывается. Скачайте анимацию как Lottie JSON.',
  ],
  ['nothing.tgs', '', undefined, 'Файл пустой. Скачайте его ещё раз или выберите другой.'],
  ['empty.svg', ' ', undefined, 'SVG не содержит поддерживаемых векторных фигур.'],
  ['big.aep', ' '.repeat(8_000_001), undefined, 'Файл больше 8 МБ.'],
])('the file %s holding %.40s opens as %s', async (name, content, title, notice) => {
  const { studio } = await studioWithRooms();
  await studio.imports.importProjectFile(new File([content], name));
  expect(studio.state.openWork?.project.title).toBe(title);
  expect(studio.state.notice).toBe(notice);
  // A refused `.aep` must not leave its sheet open either.
  expect(studio.state.overlays).toEqual({});
});

test('a browser that can’t read the device’s fonts is no place for another one', async () => {
  // An empty `window` offers no way to read fonts, which changes the advice for the same file as
  // in the table above.
  vi.stubGlobal('window', {});
  const { studio } = await studioWithRooms();
  await studio.imports.importProjectFile(new File(['OTTO'], 'Acme.otf'));
  // Restored before the expectation, so a failure there can't leave the stub to later tests.
  vi.unstubAllGlobals();
  expect(studio.state.notice).toContain('откройте студию в Chrome или Edge');
});

test('an SVG joins the project that is open', async () => {
  const { studio, events } = await studioWithRooms();
  await studio.projects.openProject(star);
  const joined = vi.fn();
  events.addEventListener('brindlarc-import-svg', (event) => joined((event as CustomEvent).detail));
  await studio.imports.importProjectFile(new File(['<svg/>'], 'logo.svg'));
  expect(joined).toHaveBeenCalledWith({ text: '<svg/>' });
  // Compared by identity: the project must be the very object opened before, not a copy or a
  // replacement.
  expect(studio.state.openWork?.project).toBe(star);
});

// No work is open here, so both ways end on the community page; with a project open, `keepUiKit`
// would send an event instead.
test.each(['importProjectFile', 'importFigmaFile'] as const)('%s keeps UI kits on the device', async (importFile) => {
  const { studio } = await studioWithRooms();
  const kit = '{"format":"frestovane-kit"}';
  await studio.imports[importFile](new File([kit], 'kit.json'));
  // Looks at the last call only, because both runs of this test share the mock.
  expect(saveUiKit).toHaveBeenLastCalledWith(kit);
  expect(studio.state).toMatchObject({ page: 'community', communitySection: 'kits', communityTab: 'yours' });
});

test('a design from Figma becomes a project once the user agreed', async () => {
  const { studio } = await studioWithRooms();
  await studio.imports.importFigmaFile(new File(['{}'], 'frame.vuxfigma.json'));
  expect(studio.state).toMatchObject({ openWork: null, overlays: { figmaReview: { project: star, isSaving: false } } });
  // The second call comes while the first is still saving. The first marks the review with
  // `isSaving` before it waits, so the second returns without opening the project again.
  await Promise.all([studio.imports.createFromFigmaReview(), studio.imports.createFromFigmaReview()]);
  expect(studio.state).toMatchObject({ openWork: { project: star }, overlays: {} });
});

test('an optimised sticker is saved beside its original', async () => {
  const { studio, savedFiles } = await studioWithRooms();
  await studio.imports.optimizeTgsFile(new File(['x'], 'Cat.TGS'));
  // The ending is cut off whatever its case, so `Cat.TGS` doesn't become `Cat.TGS-optimized.tgs`.
  expect(savedFiles).toMatchObject([{ name: 'Cat-optimized.tgs', blob: { type: 'application/x-tgsticker' } }]);
  // The fake returns 2048 bytes, and 2048 / 1024 is shown as 2.0.
  expect(studio.state).toMatchObject({ notice: 'Оптимизировано: 2.0 КБ. Меньше кадров', isOptimizingSticker: false });
});
