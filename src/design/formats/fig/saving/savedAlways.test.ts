/*
 * Saves designs with serializeDesign and opens the bytes again with readDesign, for content that
 * could stop a save or get lost in it: pictures, edits made meanwhile, thousands of layers, long
 * texts and U+0000. Each test builds a graph of its own, so their order doesn't matter. The one
 * thing they share and change is designLimits, which the test that lowers it puts back. What comes
 * back is compared by names, texts and bytes, as layers are looked up anew in the opened graph.
 */
import { expect, onTestFinished, test } from 'vitest';
import { hashImageBytes, openFigArchive } from '#design/formats';
import {
  designLimits,
  markInstanceOverrides,
  type NodeChanges,
  type Paint,
  SceneGraph,
  smoothPencilStroke,
} from '#design/scene';
import { createLargeDocument, createRichDocument, layerNamed, solid } from '#design/scene/testing';
import { pngStart } from '#platform/testing';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, layer } from '../../testing/createFigRecords';
import { readDesign } from '../import/readDesign';
import { repairDesign } from '../import/repairDesign';
import { serializeDesign } from './serializeDesign';

test('a deleted picture is neither counted nor saved, and a file that still has it loses it', async () => {
  const { graph, ids } = createRichDocument();
  const addPicture = (bytes: Uint8Array) => {
    const hash = hashImageBytes(bytes);
    graph.images.set(hash, bytes);
    return { ...solid(0, 0, 0), type: 'IMAGE', imageHash: hash } as const satisfies Paint;
  };
  // Each picture has 4000 × 3000 = 12 million pixels. Three make 36, more than the 32 in the
  // expected message, and two make 24, which pass. The last argument differs, so that each has
  // bytes and a hash of its own.
  const photos = [1, 2, 3].map((detail) => addPicture(pngStart(4000, 3000, detail)));
  graph.updateNode(ids.row, { fills: photos });
  await expect(serializeDesign(graph)).rejects.toThrow('32 Мп');
  graph.updateNode(ids.row, { fills: [photos[0]] });
  // One picture is now in a fill and one in a stroke, so both places have to count as use. The
  // third is still in graph.images, but no layer shows it.
  graph.updateNode(ids.star, { strokes: [{ ...photos[1], weight: 1, align: 'INSIDE' }] });
  const file = await serializeDesign(graph);
  expect(openFigArchive(file).images.map(([hash]) => hash)).toEqual(
    [photos[0], photos[1]].map((each) => each.imageHash),
  );
  // The file holds both pictures here. Once the star is gone and the row has no fills, nothing
  // refers to them, and repairDesign has to drop them from images.
  const opened = readDesign(file).graph;
  opened.deleteNode(layerNamed(opened, opened.rootId, 'Star').id);
  opened.updateNode(layerNamed(opened, opened.rootId, 'Row').id, { fills: [] });
  repairDesign(opened);
  expect(opened.images.size).toBe(0);
});

test('a picture that the studio can’t show opens with a warning and goes back to its file', async () => {
  const { graph, ids } = createRichDocument();
  // The first has the signature of a GIF and the second is fifty equal bytes. The callback turns
  // each letter of the string into the byte with its code.
  const files = [Uint8Array.from('GIF89a\x10\0\x20\0', (letter) => letter.charCodeAt(0)), new Uint8Array(50).fill(7)];
  const fills = files.map((bytes, k): Paint => {
    // The key is one digit repeated forty times, not a hash of the bytes. That is why only the
    // values of images are compared at the end.
    graph.images.set(`${k}`.repeat(40), bytes);
    return { ...solid(0, 0, 0), type: 'IMAGE', imageHash: `${k}`.repeat(40) };
  });
  graph.updateNode(ids.row, { fills });
  const opened = readDesign(await serializeDesign(graph));
  // There is one warning for both files, not one for each.
  expect(opened.warnings).toEqual([expect.stringContaining('ресурсы Figma')]);
  const again = readDesign(await serializeDesign(opened.graph)).graph;
  expect([...again.images.values()]).toEqual(files);
});

test('who goes on working while a large design is saved finds there what it was before, whole', async () => {
  const { graph, pageId } = createLargeDocument(2_000);
  const last = graph.createNode('RECTANGLE', pageId, { name: 'Last' });
  // It isn't awaited here, so that the edit below falls between the start of the save and its end.
  const saving = serializeDesign(graph);
  // The page has its turn before the file is written to its end.
  await new Promise((resolve) => void setTimeout(resolve));
  // The file must hold the name from when the save began, so 'Last' has to be found though the
  // layer has another name by then.
  graph.updateNode(last.id, { name: 'Renamed' });
  const names = Array.from(readDesign(await saving).graph.getAllNodes(), ({ name }) => name);
  expect(names).toContain('Last');
});

test('what a file can’t hold of a layer in an instance is named by whoever writes it', async () => {
  const { graph, ids } = createRichDocument();
  const label = layerNamed(graph, ids.button, 'Label');
  // Changes the label and marks the same fields as the instance's own, so that the save has to
  // write them as overrides.
  const change = (changes: NodeChanges) => {
    graph.updateNode(label.id, changes);
    markInstanceOverrides(graph, label.id, Object.keys(changes));
  };
  const lostFields: string[] = [];
  const onLost = (field: string) => void lostFields.push(field);
  change({ opacity: 0.5, text: 'Own' });
  await serializeDesign(graph, { onLost });
  // Both saves report to the same list. It has to be empty here for the entry checked below to
  // come from the second save alone.
  expect(lostFields).toEqual([]);
  change({ boundVariables: { opacity: 'a variable that is gone' } });
  await serializeDesign(graph, { onLost });
  // The entry names the instance, the layer in it, the field and the key within that field.
  expect(lostFields).toEqual(['Style=Plain/Label: boundVariables/opacity']);
});

test('thousands of pencil strokes are saved and opened again', async () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  // The points are (0, 0), (5, 1) and (10, 0), and all the layers share the one network made from
  // them.
  const vectorNetwork = smoothPencilStroke([0, 5, 10].map((x) => ({ x, y: x % 2 })));
  for (let k = 0; k < 5_100; k++) graph.createNode('VECTOR', page.id, { width: 10, height: 1, vectorNetwork });
  // The nodes include the page as well, so the count is above that of the strokes.
  expect(readDesign(await serializeDesign(graph)).graph.nodes.size).toBeGreaterThan(5_100);
});

test('a design of instances opens again when each of its layers has a text of its own', async () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const row = graph.createNode('COMPONENT', page.id, { name: 'Row', width: 900, height: 20 });
  for (let k = 0; k < 30; k++) graph.createNode('TEXT', row.id, { x: 30 * k, width: 30, height: 20, text: 'Cell' });
  // A round adds 31 layers, the instance and its 30 texts, so the loop ends before the limit would
  // be passed.
  while (graph.nodes.size + 31 <= designLimits.layers) {
    const instance = graph.createInstance(row.id, page.id);
    for (const { id } of graph.getChildren(instance?.id ?? '')) {
      // The id serves as a text that differs in every layer. The width goes from 30 to 40 without
      // being marked, and both are compared.
      graph.updateNode(id, { text: id, width: 40 });
      markInstanceOverrides(graph, id, ['text']);
    }
  }
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const textsOf = (design: SceneGraph) =>
    [...design.getAllNodes()].flatMap(({ type, text, width }) => (type === 'TEXT' ? `${text} ${width}` : []));
  expect(textsOf(opened)).toEqual(textsOf(graph));
});

test('a long text is saved without the places of its letters where there is no room for them', async () => {
  const characters = 'a'.repeat(2000);
  const glyphs = Array.from(characters, (_, firstCharacter) => ({
    commandsBlob: 0,
    position: { x: firstCharacter, y: 9 },
    fontSize: 9,
    firstCharacter,
  }));
  const text = { size: { x: 99, y: 20 }, textData: { characters }, derivedTextData: { glyphs } };
  const { graph } = readDesign(createFigFile(createFigRecords(layer('TEXT', 2, 1, text)), {}, [new Uint8Array(1)]));
  const { values } = designLimits;
  // The limits are one object for the whole module. The old value is put back even when an
  // expectation fails, because this is registered before the change.
  onTestFinished(() => {
    Object.assign(designLimits, { values });
  });
  // It is lowered only after the first file was opened, so that it bears on the save and on the
  // second reading.
  Object.assign(designLimits, { values: 5000 });
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const [page] = opened.getPages();
  expect(opened.getChildren(page.id)).toMatchObject([{ text: characters, width: 99, height: 20 }]);
});

test('a text of 300,000 letters is saved with one styled word', async () => {
  const graph = new SceneGraph();
  // The run covers letters 299,990 to 299,998, near the end, where a wrong count of the letters
  // before it would show.
  const styleRuns = [{ start: 299_990, length: 9, style: { fontWeight: 700 } }];
  graph.createNode('TEXT', graph.getPages()[0].id, { text: 'ab '.repeat(100_000), styleRuns });
  const { graph: opened } = readDesign(await serializeDesign(graph));
  expect(opened.getChildren(opened.getPages()[0].id)[0]).toMatchObject({
    styleRuns: [{ start: 299_990, length: 9, style: expect.objectContaining({ fontWeight: 700 }) }],
  });
});

test('U+0000 doesn’t keep a design from being saved', async () => {
  const { graph, ids } = createRichDocument();
  const styleRuns = [{ start: 3, length: 2, style: { fontWeight: 700 } }];
  // The character is replaced by U+200B, one for one. The run therefore still starts at 3 and
  // covers "cd"; if it were removed, the run would be one letter off.
  graph.createNode('TEXT', ids.pageId, { text: 'a\0bcd', name: 'a\0b', styleRuns });
  graph.updateNode(ids.row, { pluginData: [{ pluginId: 'p', key: 'k', value: 'a\0b' }] });
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const title = layerNamed(opened, opened.rootId, 'a\u200bb');
  expect(title).toMatchObject({ text: 'a\u200bbcd', styleRuns: [expect.objectContaining({ start: 3, length: 2 })] });
});
