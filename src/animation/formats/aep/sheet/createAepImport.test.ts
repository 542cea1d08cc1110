/*
 * Tests the import sheet's logic without a worker or a user interface. A fake client inspects a
 * model project with the real inspection but holds back each conversion until the test answers it
 * by composition id. That lets the tests put answers in an awkward order: after a newer choice, or
 * after the sheet was closed.
 */
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import type { AepConversion } from '../conversion/convertAepComposition';
import { inspectAep } from '../conversion/inspectAep';
import { aepComposition, aepLayer, aepProject } from '../testing/aepModel';
import type { AepImportClient } from '../worker/createAepImportClient';
import { createAepImport } from './createAepImport';

/**
 * The layer's source 9 is the red solid that aepProject puts into the footage.
 */
const shown = (id: number) => aepComposition([aepLayer({ type: 'solid', sourceId: 9 })], { id });
const textOnly = aepComposition([aepLayer({ type: 'text' })], { id: 7 });
/**
 * Two bytes and an extension in capitals, which the report test checks as sourceBytes and in the
 * file name.
 */
const file = new File(['12'], 'Clip.AEP');

/**
 * Composition 7 comes first but has just a text layer, so the default project shows that the sheet
 * passes over it.
 */
function openSheet(source = aepProject(textOnly, shown(1), shown(2))) {
  const answers = new Map<number, (conversion: AepConversion) => void>();
  const client: AepImportClient = {
    inspect: async () => inspectAep(source),
    // The promise stays open, and its resolver is kept under the id for answer to call. The map's
    // size also tells how many compositions were asked for.
    convert: (id) => new Promise((resolve) => answers.set(id, resolve)),
    close: vi.fn(),
  };
  const saveBlob = vi.fn(async (_file: Blob, _name: string) => {});
  const sheet = createAepImport({ startClient: () => client, saveBlob });
  const close = sheet.open(file);
  const answer = async (id: number) => {
    answers.get(id)?.({ project: createProject(`Composition ${id}`), issues: [] });
    // Gives the sheet's own await a turn to take the answer before the test looks at the store.
    await Promise.resolve();
  };
  return { sheet, client, close, answer, saveBlob, answers };
}

test('the sheet begins with the first composition that can come over, and only the newest choice counts', async () => {
  const { sheet, answer } = openSheet();
  await vi.waitFor(() => expect(sheet.store.getState().selectedId).toBe(1));
  sheet.select(2);
  // The answer for composition 1 arrives after 2 was chosen, so it must neither show a project nor
  // end the reading.
  await answer(1);
  expect(sheet.store.getState()).toMatchObject({ selectedId: 2, project: null, isReading: true });
  await answer(2);
  expect(sheet.store.getState()).toMatchObject({ project: { title: 'Composition 2' }, isReading: false });
});

test('nothing is converted where nothing can come over', async () => {
  const { sheet, answers } = openSheet(aepProject(textOnly));
  await vi.waitFor(() => expect(sheet.store.getState().selectedId).toBe(7));
  // Composition 7 is still selected, so that its issues can be shown, but no conversion is begun.
  expect(sheet.store.getState()).toMatchObject({ isReading: false, project: null });
  expect(answers.size).toBe(0);
  const onImport = vi.fn();
  await sheet.importProject(onImport);
  expect(onImport).not.toHaveBeenCalled();
});

test('a closed sheet ends the work and hears no late answer', async () => {
  const { sheet, client, close, answer } = openSheet();
  await vi.waitFor(() => expect(sheet.store.getState().selectedId).toBe(1));
  close();
  // The conversion was under way when the sheet closed; its answer finds no open file and is
  // dropped.
  await answer(1);
  expect(client.close).toHaveBeenCalled();
  expect(sheet.store.getState().project).toBeNull();
});

test('the report tells why an import failed', async () => {
  const { sheet, answer, saveBlob } = openSheet();
  await vi.waitFor(() => expect(sheet.store.getState().selectedId).toBe(1));
  await answer(1);
  // importProject resolves even though the callback rejects: the reason goes into the store, from
  // which the report takes it.
  await sheet.importProject(() => Promise.reject(new Error('The disk is full.')));
  await sheet.saveReport();
  const [report, name] = saveBlob.mock.calls[0];
  expect(name).toBe('Clip-import-report.json');
  expect(JSON.parse(await report.text())).toMatchObject({
    filename: 'Clip.AEP',
    sourceBytes: 2,
    selectedCompositionId: 1,
    failure: 'The disk is full.',
    summary: { compositions: [{ id: 7 }, { id: 1 }, { id: 2 }] },
  });
});
