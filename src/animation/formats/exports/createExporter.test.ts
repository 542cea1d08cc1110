/*
 * Drives createExporter with fake services and reads the outcome from its store. The tests that
 * export go through openExporter, which shows a project and waits for its check, since run does
 * nothing before a check allows it. The fakes act in the middle of the work: makeExportFile
 * reports or cancels while a run is on, and checks are kept open so that late answers and reports
 * can be sent.
 */
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import type { CheckWork, FormatCheck } from './checks/FormatCheck';
import { createExporter, type ExporterServices } from './createExporter';
import type { ExportJob } from './ExportJob';

/**
 * The colon and the slash must become underscores in the file name. The two titles differ, so a
 * name shows which project it came from.
 */
const project = createProject('Круг: 1/2');
const sourceProject = createProject('Мультфильм');

async function openExporter(changes: Partial<ExporterServices> = {}) {
  const services = {
    checkFormat: async (): Promise<FormatCheck> => ({ canExport: true }),
    makeExportFile: vi.fn(async () => 'file'),
    saveBlob: vi.fn(async () => 'download' as const),
    notify: vi.fn(),
    ...changes,
  };
  const exporter = createExporter(services);
  exporter.show({ project, sourceProject, time: 1 });
  await vi.waitFor(() => expect(exporter.store.getState().check).not.toBeNull());
  return { exporter, services, state: exporter.store.getState };
}

test.each([
  ['tgs', 'Круг_ 1_2.tgs', 'application/x-tgsticker'],
  ['project', 'Мультфильм.vux.json', 'application/json'],
] as const)('a %s is saved under the title of what it holds', async (format, name, type) => {
  const { exporter, services, state } = await openExporter();
  // choose sets check back to null and looks again, so the wait below is needed before run.
  exporter.choose(format);
  await vi.waitFor(() => expect(state().check).not.toBeNull());
  await exporter.run();
  expect(services.saveBlob).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ type }),
    name,
    expect.any(AbortSignal),
  );
  // This is the text for the outcome 'download'; 'saved' has another.
  expect(services.notify).toHaveBeenCalledWith('Загрузка файла началась');
  expect(state()).toMatchObject({ isDone: true, progress: null, error: '' });
});

test('what will probably be too large is told while the work goes on, and keeps nothing from being saved', async () => {
  const warning = { text: 'GIF, вероятно, превысит 64 МБ.' };
  const told: unknown[] = [];
  const { exporter, state } = await openExporter({
    async makeExportFile(_, { onProgress }: ExportJob) {
      onProgress(0.1, warning);
      // Read in mid-run, because run clears the warning once it ends.
      told.push(state().warning);
      return 'file';
    },
  });
  await exporter.run();
  expect(told).toEqual([warning]);
  expect(state()).toMatchObject({ isDone: true, warning: undefined });
});

test('a cancelled export saves nothing, even if its file was already made', async () => {
  const { exporter, services, state } = await openExporter({
    async makeExportFile(_, { onProgress }: ExportJob) {
      // Aborts the signal, so the report below is ignored and the returned file is dropped before
      // saveBlob gets it.
      exporter.cancel();
      onProgress(0.5);
      return 'file';
    },
  });
  await exporter.run();
  expect(services.saveBlob).not.toHaveBeenCalled();
  expect(state()).toMatchObject({ isDone: false, progress: null, error: 'Экспорт отменён' });
});

test('a file that the device did not keep is no success', async () => {
  const saveBlob = () => Promise.reject(new Error('Сохранение отменено. Файл не сохранён.'));
  const { exporter, services, state } = await openExporter({ saveBlob });
  await exporter.run();
  expect(services.notify).not.toHaveBeenCalled();
  expect(state()).toMatchObject({ isDone: false, error: 'Сохранение отменено. Файл не сохранён.' });
});

test('what is found out about a format counts only for that format and project', async () => {
  const answers: ((check: FormatCheck) => void)[] = [];
  const checkFormat = vi.fn(() => new Promise<FormatCheck>((resolve) => answers.push(resolve)));
  const exporter = createExporter({ checkFormat, makeExportFile: vi.fn(), saveBlob: vi.fn(), notify: vi.fn() });
  exporter.show({ project, sourceProject, time: 0 });
  exporter.choose('gif');
  // Just the time differs, so no new check begins; the copy below is another object and does start
  // one. With the first show and choose that makes three.
  exporter.show({ project, sourceProject, time: 1 });
  exporter.show({ project: { ...project }, sourceProject, time: 1 });
  expect(answers).toHaveLength(3);
  answers[0]({ canExport: true });
  answers[1]({ canExport: true });
  // Lets the two outdated answers reach the exporter before the store is read.
  await Promise.resolve();
  expect(exporter.store.getState().check).toBeNull();
  answers[2]({ canExport: false });
  await vi.waitFor(() => expect(exporter.store.getState().check).toEqual({ canExport: false }));
});

test('outlines show how far they are, but none that are no longer wanted', () => {
  const works: CheckWork[] = [];
  const checkFormat: ExporterServices['checkFormat'] = (_, __, work) => {
    works.push(work);
    return new Promise(() => {});
  };
  const exporter = createExporter({ checkFormat, makeExportFile: vi.fn(), saveBlob: vi.fn(), notify: vi.fn() });
  exporter.show({ project, sourceProject, time: 0 });
  const onChange = vi.fn();
  exporter.store.subscribe(onChange);
  // Shares from 0.0001 to 0.5 are cut down to hundredths, so 5000 reports change the store 50
  // times: at 0.01, 0.02 and so on.
  for (let frame = 1; frame <= 5000; frame++) works[0].onProgress(frame / 10_000);
  expect([exporter.store.getState().checkProgress, onChange.mock.calls.length]).toEqual([0.5, 50]);
  exporter.choose('lottie');
  // choose has aborted the first look's signal, so this report must not reach the new format's
  // progress.
  works[0].onProgress(0.6);
  expect(exporter.store.getState().checkProgress).toBe(0);
});
