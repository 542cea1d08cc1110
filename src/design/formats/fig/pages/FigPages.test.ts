/*
 * Checks how the pages of a design come from its file one by one. The tests start from a graph
 * with only the first page read, bound to the bytes and a checkpoint, and then ask for the others.
 * They cover edits and deletions made in between, completing a copy, and what is let go at the
 * end.
 */
import { expect, test, vi } from 'vitest';
import { layerNamed } from '#design/scene/testing';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import { bindFigImport } from '../archive/importBindings';
import { openFigReaderSession } from '../session/openFigReaderSession';
import {
  bindFigPages,
  getReaderCheckpoint,
  getReaderDiagnostics,
  hasPendingFigPages,
  isFigPagePending,
  loadFigPage,
  populateAllFigPages,
  populateFigPage,
  populateInternalFigPages,
  releaseFigImportState,
} from './FigPages';
import { bindFigPageWorker, getFigPageWorker } from './pageWorkers';

/**
 * No layer in the file has the number 99, so the override leads nowhere. The first test expects
 * one diagnostic for it.
 */
const button = (id: number, page: number, name: string) =>
  layer('INSTANCE', id, page, {
    name,
    symbolData: { symbolID: guid(30), symbolOverrides: [{ guidPath: path(99), visible: false }] },
  });

/**
 * Both buttons are instances of the component on the internal page. "Note" has no instance, so it
 * shows whether that page comes as a whole.
 */
const bytes = createFigFile(
  createFigRecords(
    layer('CANVAS', 2, 0, { name: 'Second' }),
    layer('CANVAS', 3, 0, { name: 'Components', internalOnly: true }),
    button(10, 1, 'First button'),
    button(20, 2, 'Second button'),
    layer('SYMBOL', 30, 3, { name: 'Button' }),
    layer('TEXT', 31, 30, { name: 'Label', textData: { characters: 'Press' } }),
    layer('FRAME', 40, 3, { name: 'Note' }),
  ),
);

/** A design of which only the first page was read. */
function openFirstPage() {
  // Reading the first page brings the component of its button along: the tests find "Button"
  // before any other page is asked for.
  const session = openFigReaderSession(bytes, { onUnresolvedProperty: vi.fn() });
  session.loadPage('1:1');
  const { graph } = session;
  // The clone keeps the bound checkpoint apart from the session's own.
  bindFigPages(graph, bytes, structuredClone(session.checkpoint()));
  const [first, second] = graph.getPages();
  return { graph, first, second, named: (name: string) => layerNamed(graph, graph.rootId, name) };
}

test('a page comes when it is needed, with what was changed in components since', () => {
  const { graph, first, second, named } = openFirstPage();
  expect([first, second].map(({ id }) => isFigPagePending(graph, id))).toEqual([false, true]);
  graph.updateNode(layerNamed(graph, named('Button').id, 'Label').id, { text: 'Send' });
  graph.deleteNode(named('First button').id);
  // The second call answers false, as the page is there already.
  expect([populateFigPage(graph, second.id), populateFigPage(graph, second.id)]).toEqual([true, false]);
  const instance = named('Second button');
  expect(instance).toMatchObject({ parentId: second.id, componentId: named('Button').id });
  // The new instance follows the component as edited in the design, not the "Press" of the file.
  expect(layerNamed(graph, instance.id, 'Label').text).toBe('Send');
  // A button deleted earlier must not return when another page is filled.
  expect(first.childIds).toEqual([]);
  expect(getReaderDiagnostics(graph)).toHaveLength(1);
});

test('a deleted component comes back with a page that shows it', () => {
  const { graph, second, named } = openFirstPage();
  graph.deleteNode(named('Components').id);
  expect(populateFigPage(graph, second.id)).toBe(true);
  const instance = named('Second button');
  // With the edited design's component gone, the text is the file's again.
  expect(layerNamed(graph, instance.id, 'Label').text).toBe('Press');
  expect(graph.getNode(instance.componentId ?? '')).toMatchObject({ name: 'Button' });
});

test('a copy can be completed for saving while the design keeps its empty pages', () => {
  const { graph, second } = openFirstPage();
  const session = openFigReaderSession(bytes, { onUnresolvedProperty: vi.fn() });
  session.loadPage('1:1');
  expect(populateAllFigPages(graph, session.graph)).toBe(true);
  // The internal page counts two, "Button" and "Note"; the label lies within the button.
  expect(session.graph.getPages(true).map(({ childIds }) => childIds.length)).toEqual([1, 1, 2]);
  expect([second.childIds, hasPendingFigPages(graph)]).toEqual([[], true]);
});

test('after the last page nothing is kept of the file but how it became the design', () => {
  const { graph, second } = openFirstPage();
  expect([populateInternalFigPages(graph), populateFigPage(graph, second.id)]).toEqual([true, true]);
  // With no page left to read, asking again for internal ones changes nothing.
  expect([hasPendingFigPages(graph), populateInternalFigPages(graph)]).toEqual([false, false]);
  expect(loadFigPage(graph, second.id)).toBe(false);
  // The order is that of loading, so the internal page 1:3 stands before 1:2. The checkpoint
  // outlives the last page and goes only with the release below.
  expect(getReaderCheckpoint(graph)?.loadedPageIds).toEqual(['1:1', '1:3', '1:2']);
  const worker = { populate: vi.fn(), terminate: vi.fn() };
  const archiveSource = { info: vi.fn(), componentPages: vi.fn(), patch: vi.fn(), close: vi.fn() };
  bindFigPageWorker(graph, worker);
  bindFigImport(graph, { archiveSource });
  releaseFigImportState(graph);
  // Releasing ends the worker and closes the archive, once each.
  expect([worker.terminate, archiveSource.close].map((each) => each.mock.calls.length)).toEqual([1, 1]);
  expect([getFigPageWorker(graph), getReaderCheckpoint(graph)]).toEqual([null, undefined]);
});
