/*
 * Checks what an export hands to the archive that a design came from. `openWithArchive` reads a
 * small file, takes a snapshot of its nodes, then listens for edits and binds a fake archive that
 * collects patches. Each test edits that design or binds something else to it, exports it and
 * looks at the answer, at the patch or at both. The order matters: snapshot and listeners have to
 * come after the pages are loaded and before the first edit.
 */
import { expect, test, vi } from 'vitest';
import { layerNamed, solid } from '#design/scene/testing';
import { applyVariablesWithLayout, loadLayoutEngine } from '#design/text';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer } from '../../testing/createFigRecords';
import type { FigPatch } from '../archive/FigPatch';
import { bindFigImport, type FigImportBaseline } from '../archive/importBindings';
import { bindFigPages } from '../pages/FigPages';
import { exportFigFile } from '../saving/exportFigFile';
import { openFigReaderSession } from '../session/openFigReaderSession';

// The last test lays out its row synchronously, so the engine has to be there before.
await loadLayoutEngine();

/**
 * The second argument is the record's own number and the third its parent's: Back is 11 and lies
 * in Card, 10. The expected patches name records by these numbers, such as guid(5) for Box.
 */
const records = createFigRecords(
  layer('FRAME', 5, 1, { name: 'Box', sectionStatusInfo: { status: 'BUILD' } }),
  layer('SYMBOL', 10, 1, { name: 'Card' }),
  layer('RECTANGLE', 11, 10, { name: 'Back' }),
  layer('INSTANCE', 12, 1, { name: 'Shown', symbolData: { symbolID: guid(10) } }),
);

/** A design whose file is at hand, and the patches that this gets. */
function openWithArchive() {
  const bytes = createFigFile(records);
  const session = openFigReaderSession(bytes);
  // With all pages loaded, the snapshot below covers the whole design and no export has a pending
  // page to fetch.
  for (const { id } of session.pages) session.loadPage(id);
  const { graph } = session;
  // Copies, because a node that is edited in place would otherwise change in the baseline as well
  // and show no difference.
  const before = new Map(Array.from(graph.nodes, ([id, node]) => [id, structuredClone(node)]));
  const touched = new Set<string>();
  const created = new Set<string>();
  // Deletions need no listener here: the plan finds them as recorded nodes that the graph no
  // longer has. `touched.add` returns the set, which is truthy, so a created node gets into both
  // sets.
  graph.onNodeEvents({
    created: ({ id }) => touched.add(id) && created.add(id),
    updated: (id) => touched.add(id),
  });
  const baseline: FigImportBaseline = {
    before,
    created,
    touched,
    loadedAfterEdits: new Set(),
    resourceIds: new Set(),
    variables: new Map(),
    collections: { collections: [], activeMode: [] },
    settings: { colorSpace: graph.documentColorSpace, libraries: [] },
  };
  const patches: FigPatch[] = [];
  bindFigPages(graph, bytes, session.checkpoint());
  bindFigImport(graph, {
    baseline,
    archiveSource: {
      info: async () => session.archiveRecordInfo(),
      componentPages: async () => [],
      patch: async (patch) => {
        patches.push(patch);
        // A single byte in place of a file. An export that gives exactly this has passed on the
        // archive's answer.
        return Uint8Array.of(1);
      },
      close: vi.fn(),
    },
  });
  return { graph, patches, id: (name: string) => layerNamed(graph, graph.rootId, name).id };
}

// Each row holds a title, an edit and the part of the patch that matters. `toMatchObject` passes
// over properties that a row leaves out, such as blobs, but arrays must agree in length, so an
// expected empty list must really be empty.
test.each<[string, (design: ReturnType<typeof openWithArchive>) => void, object]>([
  [
    'a new name alone',
    ({ graph, id }) => graph.updateNode(id('Box'), { name: 'Crate' }),
    { records: [], fields: [{ guid: guid(5), set: { name: 'Crate' }, unset: [] }], removed: [] },
  ],
  [
    'a deleted layer by its name in the file',
    ({ graph, id }) => graph.deleteNode(id('Box')),
    { records: [], fields: [], removed: [guid(5)] },
  ],
  [
    'new layers whole, the outer one first',
    ({ graph, id }) => {
      // Both nodes are created after the snapshot and have no record in the file, which is why
      // they are expected whole and not as fields.
      const { id: frame } = graph.createNode('FRAME', id('Page'), { name: 'New' });
      graph.createNode('ELLIPSE', frame, { name: 'Dot', fills: [solid(1, 0, 0)] });
    },
    { records: [{ name: 'New' }, { name: 'Dot' }], fields: [] },
  ],
  [
    'what was changed in an instance in the instance’s own record',
    ({ graph, id }) => {
      // Back inside the instance has no record of its own. Its change has to arrive as an override
      // in record 12.
      const back = layerNamed(graph, id('Shown'), 'Back');
      graph.updateNode(back.id, { opacity: 0.5 });
      const instance = graph.getNode(id('Shown'));
      const descendants = new Map([[back.id, new Map([['opacity', 0.5]])]]);
      // The override is entered by hand beside the layer's own change; what the instance already
      // overrides on itself is kept.
      graph.updateNode(id('Shown'), {
        instanceOverrides: { self: new Map(instance?.instanceOverrides.self), descendants },
      });
    },
    {
      records: [],
      fields: [{ guid: guid(12), symbolOverrides: { entries: [{ set: { opacity: 0.5 } }], removed: [] } }],
    },
  ],
])('the file gets %s', async (_, edit, expected) => {
  const design = openWithArchive();
  edit(design);
  expect(await exportFigFile(design.graph)).toEqual(Uint8Array.of(1));
  expect(design.patches).toMatchObject([expected]);
});

test('a file that nobody changed is saved as it was opened', async () => {
  const { graph } = openWithArchive();
  const bytes = Uint8Array.of(7);
  const binding = { valid: true, request: async () => bytes, unbind: vi.fn() };
  bindFigImport(graph, { originalArchive: binding });
  expect(await exportFigFile(graph)).toEqual(bytes);
  // This binding turns invalid while its request is running. The bytes that it still delivers must
  // not be taken for the saved file.
  const leaving = { ...binding, request: async () => Object.assign(leaving, { valid: false }) && bytes };
  bindFigImport(graph, { originalArchive: leaving });
  expect(await exportFigFile(graph)).not.toEqual(bytes);
});

test('a design that shows another mode of its variables is written as it looks in the default one', async () => {
  const { graph, patches, id } = openWithArchive();
  const { id: theme, defaultModeId } = graph.createCollection('Theme');
  const wide = graph.createMode(theme, 'Wide') ?? '';
  const gap = graph.createVariable('Gap', 'FLOAT', theme, 4);
  // The gap is 4 in the default mode and 90 in the other one.
  graph.addVariable({ ...gap, valuesByMode: { [defaultModeId]: 4, [wide]: 90 } });
  const { id: row } = graph.createNode('FRAME', id('Page'), { layoutMode: 'HORIZONTAL', itemSpacing: 4 });
  // The second dot starts at 14, which is the width of 10 and the default gap of 4.
  const dots = [0, 14].map((x) => graph.createNode('ELLIPSE', row, { x, width: 10, height: 10 }));
  graph.bindVariable(row, 'itemSpacing', gap.id);
  graph.setActiveMode(theme, wide);
  applyVariablesWithLayout(graph, { variables: [gap.id] });
  // In the wide mode it moves to 10 + 90 = 100.
  expect(dots[1].x).toBe(100);
  await exportFigFile(graph);
  // The written places are those of the default mode, while the design that is on show keeps its
  // dot at 100.
  const places = patches[0].records.filter(({ type }) => type === 'ELLIPSE').map(({ transform }) => transform?.m02);
  expect([places, dots[1].x]).toEqual([[0, 14], 100]);
});
