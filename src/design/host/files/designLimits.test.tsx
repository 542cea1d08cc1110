/*
 * Checks that a design filled up to one of its limits can still be saved, reopened and animated,
 * and that the next edit is refused with nothing changed. A table holds, for a limit, how to fill
 * a design and how to exceed it, and one test runs through the table. Limits that take long to
 * reach are lowered in the shared limits object itself, so the design code sees the small number,
 * and they are put back after a test. Helpers below build layers, variables and PNG files of a
 * chosen size. Two more tests cover detaching an instance and taking along a design that is
 * already broken.
 */
import { zlibSync } from 'fflate';
import { afterEach, beforeAll, expect, test } from 'vitest';
import { createEditor, type Editor } from '#design/editor';
import { usedImages } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { designLimits } from '#design/scene';
import { solid } from '#design/scene/testing';
import { designToAnimationProject } from '../animate/designToAnimationProject';
import { maxDesignBytes, validateDesignDocument } from '../designs/checkDesign';
import { prepareTexts } from '../shell/prepareTexts';
import { designFile, savedDesignAtOnce } from './designFile';
import { importDesignFiles } from './importDesignFiles';

/**
 * The design has to be valid after fill, and exceed has to be refused from exactly there. Both may
 * work at once or return a promise, as adding files does.
 */
interface LimitCase {
  /** In place of a limit that takes long to reach. */
  readonly limit?: number;
  /** Makes a design that is as large as it may be. */
  fill(editor: Editor, limit: number): unknown;
  /** Would make it a little larger. */
  exceed(editor: Editor, limit: number): unknown;
  /**
   * A part of the message is enough. It may name the usual limit, such as 10 000, although the
   * case ran with 300.
   */
  readonly reason: string;
}

/** Every limit of a design, or why no edit comes up against it. */
const cases: Record<keyof typeof designLimits, LimitCase | string> = {
  layers: {
    limit: 300,
    // The document and the page count as nodes too, so there are fewer than 300 rectangles.
    fill: (editor, limit) => addRectangles(editor, limit),
    // A copy of a single layer is the smallest step over the limit.
    exceed(editor) {
      editor.select([editor.getChildren(editor.state.currentPageId)[0].id]);
      editor.duplicateSelected();
    },
    reason: 'В дизайне больше 10 000 слоёв.',
  },
  depth: {
    // With a limit of 64, depth runs from 2 to 63, which wraps the rectangle in 62 groups.
    fill(editor, limit) {
      addRectangles(editor, 3);
      // It lies in the document and on its page, too.
      for (let depth = 2; depth < limit; depth++) groupAll(editor);
    },
    exceed: groupAll,
    reason: 'Вложенность дизайна превышает 64 уровня.',
  },
  looks: {
    // Effects are set as a whole list, so exceed sets limit + 1 of them and doesn't add one to
    // those there.
    fill: (editor, limit) => addShadows(editor, addRectangle(editor), limit),
    exceed: (editor, limit) => addShadows(editor, editor.getChildren(editor.state.currentPageId)[0].id, limit + 1),
    reason: 'У слоя может быть до 50 заливок, 50 обводок и 50 эффектов.',
  },
  nameLength: 'Longer ones are cut as their file is opened, and nobody can type them.',
  records: {
    limit: 300,
    // With 300 this gives 296 nodes, and then 2 variables, 1 collection and 1 hidden page.
    fill(editor, limit) {
      // Their collection has a record, and so has the hidden page where they lie.
      addRectangles(editor, limit - 4);
      addVariables(editor, 2);
    },
    exceed: (editor) => addRectangle(editor),
    reason: 'В дизайне больше 10 000 слоёв и переменных.',
  },
  pictureSide: {
    // One pixel high, so that the side reaches its limit long before the number of pixels matters.
    fill: (editor, limit) => add(editor, picture(limit, 1)),
    exceed: (editor, limit) => add(editor, picture(limit + 1, 1)),
    reason: 'Исходное изображение слишком большое.',
  },
  picturePixels: 'Larger pictures are made smaller on their way in.',
  allPicturePixels: {
    // Each has half of the pixels: for 32 million that is 4000 × 4000. The one extra byte makes
    // the second another file, since the same picture twice would count once.
    fill: (editor, limit) => add(editor, picture(4000, limit / 8000), picture(4000, limit / 8000, 1)),
    exceed: (editor) => add(editor, picture(1, 1)),
    reason: 'Изображения в дизайне превышают суммарный лимит 32 Мп.',
  },
  pictures: {
    limit: 3,
    // Their sizes differ so that they count as three pictures and not as one.
    fill: (editor) => add(editor, picture(1, 1), picture(1, 2), picture(2, 2)),
    exceed: (editor) => add(editor, picture(3, 3)),
    reason: 'В дизайне больше 2045 разных картинок.',
  },
  fileBytes: {
    // Random bytes don't get smaller by compression, so the two leave a little under 20,000 bytes
    // for the rest of the file. The 50,000 of the next one can't fit there.
    fill: (editor, limit) => add(editor, picture(1, 1, limit / 2 - 10_000), picture(2, 1, limit / 2 - 10_000)),
    exceed: (editor) => add(editor, picture(1, 1, 50_000)),
    reason: 'Дизайн занял бы 17 МБ, а может занимать до 16 МБ.',
  },
  addedFiles: 'More files are refused before any of them is read.',
  addedFileBytes: 'So is a larger SVG.',
  svgCharacters: 'And so is a longer SVG.',
  values: {
    limit: 30_000,
    // 27,000 letters leave a tenth of the room for what else the file holds. Another 3,000 use up
    // that tenth by themselves.
    fill: (editor, limit) => addStyledText(editor, 0.9 * limit),
    exceed: (editor, limit) => addStyledText(editor, 0.1 * limit),
    reason: 'Тексты и контуры дизайна не поместятся в его файл.',
  },
  unpackedBytes: {
    limit: 1_000_000,
    // That is 900,000 / 44, or 20,454 points, and exceed adds a line of 2,272. Array.from drops
    // the fraction.
    fill: (editor, limit) => addLine(editor, (0.9 * limit) / bytesOfPoint),
    exceed: (editor, limit) => addLine(editor, (0.1 * limit) / bytesOfPoint),
    reason: 'Тексты и контуры дизайна не поместятся в его файл.',
  },
  cloudBytes: 'Larger designs are kept on the device, and their list says so.',
  requestBytes: 'It has room for every file that the cloud takes.',
};

beforeAll(() => prepareTexts());

/**
 * The same object under a type that can be written to, so a changed number holds for the code
 * under test as well.
 */
const limits: Record<string, number> = designLimits;
/**
 * A copy, taken before any test changes a number.
 */
const usual = { ...designLimits };
// Runs after a failed test too, so a lowered limit doesn't reach the next one.
afterEach(() => Object.assign(limits, usual));

// Limits that have only a sentence are skipped here. The type of the table still demands an entry
// for each of them, so a new limit can't be forgotten.
test.each(Object.entries(cases).flatMap(([name, each]) => (typeof each === 'string' ? [] : [[name, each] as const])))(
  'a design at its limit of %s is saved, opened and animated, and one step more is refused at once',
  async (name, { limit = limits[name], fill, exceed, reason }) => {
    const editor = createEditor();
    // A case without a number of its own writes the usual one back.
    limits[name] = limit;
    await fill(editor, limit);
    const before = sizeOf(editor.graph);
    // The async function turns an error thrown at once into a rejection, so edits and file imports
    // are checked alike.
    await expect((async () => exceed(editor, limit))()).rejects.toThrow(reason);
    // A refused step must not leave half of itself behind.
    expect(sizeOf(editor.graph)).toEqual(before);

    // The full design now goes the way of a real one: saved without waiting, checked as a
    // document, and read again with the same counts.
    const bytes = savedDesignAtOnce(editor);
    const now = new Date().toISOString();
    validateDesignDocument({ id: 'id', title: 'Title', createdAt: now, updatedAt: now, bytes }, maxDesignBytes);
    expect(sizeOf(readDesign(bytes).graph)).toEqual(before);
    editor.select([editor.getChildren(editor.state.currentPageId)[0].id]);
    expect((await designToAnimationProject(editor, '')).project.layers.length).toBeGreaterThan(0);
  },
);

// At 42 nodes the component and its instance still fit under 50. Detached, the instance would
// bring its own rectangles into the count, about 40 more.
test('an instance isn’t detached where its layers have no room of their own, and layers can still be deleted', () => {
  const editor = createEditor();
  limits.records = 50;
  addRectangles(editor, 42);
  editor.selectAll();
  editor.createComponentFromSelection();
  const component = editor.getChildren(editor.state.currentPageId)[0].id;
  const instance = editor.createInstanceFromComponent(component, 500, 0) ?? '';
  editor.select([instance]);
  expect(() => editor.detachInstance()).toThrow('В дизайне больше 10 000 слоёв и переменных.');
  expect(editor.graph.getNode(instance)?.type).toBe('INSTANCE');
  // Now the design is over its limit, and stays so after the deletion. Edits that make it smaller
  // have to pass all the same, or nobody could get back under it.
  limits.records = 40;
  editor.deleteSelected();
  expect(editor.graph.getNode(instance)).toBeUndefined();
});

// Written straight into the graph, past the editor's own steps. The width can't be saved, so
// designFile has to give the file together with the reason.
test('a design that has become too large all the same can be taken along', async () => {
  const editor = createEditor();
  const { id } = editor.graph.createNode('RECTANGLE', editor.state.currentPageId);
  editor.graph.updateNode(id, { width: Number.POSITIVE_INFINITY });
  const { file, fault } = await designFile(editor);
  expect([fault, file.size > 1000]).toEqual(['В дизайне есть некорректные координаты.', true]);
});

/**
 * Hidden internal nodes are left out, so that the counts of a design and of its reopened file can
 * be compared.
 */
function sizeOf(graph: Editor['graph']) {
  const layers = [...graph.getAllNodes()].filter(({ internalOnly }) => !internalOnly);
  return [layers.length, graph.variables.size, usedImages(graph).size];
}

function addRectangle(editor: Editor, x = 0): string {
  const id = editor.createShape('RECTANGLE', x, 0, 10, 10);
  editor.updateNodeWithUndo(id, { fills: [solid(1, 0, 0)] });
  return id;
}

function addShadows(editor: Editor, id: string, count: number): void {
  const { color } = solid(0, 0, 0);
  const shadow = { type: 'DROP_SHADOW', color, offset: { x: 1, y: 1 }, radius: 1, spread: 0, visible: true } as const;
  editor.updateNodeWithUndo(id, { effects: Array.from({ length: count }, () => shadow) });
}

/**
 * One bold letter at the start makes it a text with styles.
 */
function addStyledText({ graph, state, recordStep }: Editor, length: number): void {
  const styleRuns = [{ start: 0, length: 1, style: { fontWeight: 700 } }];
  const text = { text: 'a'.repeat(length), width: 100, height: 20, styleRuns };
  recordStep('Text', () => graph.createNode('TEXT', state.currentPageId, text));
}

/**
 * Points wrap around at 900 and 7 to stay inside the box of the line. Segment k joins points k and
 * k + 1, so there is one segment fewer than points.
 */
function addLine({ graph, state, recordStep }: Editor, points: number): void {
  const vertices = Array.from({ length: points }, (_, k) => ({ x: k % 900, y: k % 7 }));
  const none = { x: 0, y: 0 };
  const segments = vertices.slice(1).map((_, k) => ({ start: k, end: k + 1, tangentStart: none, tangentEnd: none }));
  const line = { width: 900, height: 7, vectorNetwork: { vertices, segments, regions: [] }, strokes: [stroke] };
  recordStep('Line', () => graph.createNode('VECTOR', state.currentPageId, line));
}

const stroke = { ...solid(0, 0, 0), weight: 1, align: 'CENTER' } as const;

/** Of a vertex and the segment that leads to it. */
const bytesOfPoint = 44;

/** Until the design has as many layers. */
function addRectangles(editor: Editor, count: number): void {
  // Counts what the graph holds and not what was added, so it does nothing when there are already
  // enough nodes.
  while (editor.graph.nodes.size < count) addRectangle(editor, editor.graph.nodes.size);
}

/**
 * The page then has the new group as its one child, and a further call wraps that in turn.
 */
function groupAll(editor: Editor): void {
  editor.select(editor.getChildren(editor.state.currentPageId).map(({ id }) => id));
  editor.groupSelected();
}

/**
 * Adds one record more than count, for the collection.
 */
function addVariables({ graph }: Editor, count: number): void {
  const { id } = graph.createCollection('All');
  for (let k = 0; k < count; k++) graph.createVariable(`Size ${k}`, 'FLOAT', id);
}

const add = (editor: Editor, ...files: File[]) => importDesignFiles(editor, files, () => true, { x: 0, y: 0 });

/** A black picture with random bytes behind its pixels, which nobody reads and every file keeps. */
function picture(width: number, height: number, length = 0): File {
  // The bytes not set stay 0, which in a PNG header means grey without interlacing. Grey 0 is
  // black, so the pixels can all be zeros.
  const header = new DataView(new ArrayBuffer(13));
  header.setUint32(0, width);
  header.setUint32(4, height);
  header.setUint8(8, 1); // a bit for each pixel
  const tail = new Uint8Array(length);
  // The browser gives at most 65,536 random bytes a call. The last piece may be shorter, as
  // subarray stops at the end.
  for (let k = 0; k < length; k += 65_536) crypto.getRandomValues(tail.subarray(k, k + 65_536));
  // A row is one filter byte and its bits: 501 bytes for a width of 4000.
  const parts = [
    Uint8Array.of(0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a),
    pngChunk('IHDR', new Uint8Array(header.buffer)),
    pngChunk('IDAT', zlibSync(new Uint8Array(height * (1 + Math.ceil(width / 8))))),
    pngChunk('IDAT', tail),
    pngChunk('IEND', new Uint8Array()),
  ];
  return new File(parts, 'Photo.png', { type: 'image/png' });
}

function pngChunk(name: string, data: Uint8Array): Uint8Array<ArrayBuffer> {
  // Four bytes each for the length, the name and the checksum.
  const chunk = new Uint8Array(data.length + 12);
  chunk.set(new TextEncoder().encode(name), 4);
  chunk.set(data, 8);
  const view = new DataView(chunk.buffer);
  view.setUint32(0, data.length);
  // The checksum covers the name and the data, but not the length.
  view.setUint32(data.length + 8, crc32(chunk.subarray(4, -4)));
  return chunk;
}

function crc32(bytes: Uint8Array): number {
  let rest = -1;
  for (const byte of bytes) {
    rest ^= byte;
    // The lowest bit decides between the polynomial and 0, as & binds tighter than &&.
    for (let bit = 0; bit < 8; bit++) rest = (rest >>> 1) ^ (rest & 1 && 0xedb88320);
  }
  // The shift makes the number unsigned.
  return ~rest >>> 0;
}
