/*
 * Opens files the way the page does, through the worker, and compares the result with what
 * `readDesign` gives directly. The tests share one small file with a square and an instance whose
 * component is absent, so that each opening also has a warning to carry along. Reading ahead
 * leaves a design in the module for the next opening, whichever test that is in, so whoever reads
 * ahead has to open it too.
 */
import { expect, test, vi } from 'vitest';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { createVectorFromNetwork } from '../../svg/vectors/createVectorFromNetwork';
import { pathDataToVectorNetwork } from '../../svg/vectors/pathDataToVectorNetwork';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer } from '../../testing/createFigRecords';
import { serializeDesign } from '../saving/serializeDesign';
import {
  getDesignImportWarnings,
  importDesignFile,
  parseDesignBytes,
  readDesignAhead,
  validateDesignBytes,
} from './importDesignFile';
import { readDesign } from './readDesign';

const outline = Uint8Array.of(1, 0, 0, 0, 0, 0, 0, 0, 0);
/**
 * `commandsBlob: 0` names the first blob of the file, which is `outline`.
 */
const square = layer('RECTANGLE', 5, 1, { name: 'Square', fillGeometry: [{ commandsBlob: 0 }] });
/**
 * No record has the id 9, and that gives the one warning expected below.
 */
const lost = layer('INSTANCE', 6, 1, { name: 'Lost', symbolData: { symbolID: guid(9) } });
const bytes = createFigFile(createFigRecords(square, lost), {}, [outline]);

const fileOf = (bytes: Uint8Array, name = 'Home.FIG') => new File([bytes.slice()], name);

test('a chosen file becomes the very design that reading it on the spot gives', async () => {
  const graph = await importDesignFile(fileOf(bytes));
  const expected = readDesign(bytes);
  // Spread into arrays, as the order of nodes counts too; two maps would be equal in any order.
  expect([...graph.nodes]).toEqual([...expected.graph.nodes]);
  expect(graph).toMatchObject({ rootId: expected.graph.rootId, figKiwiVersion: 101, documentColorSpace: 'srgb' });
  expect(graph.instanceIndex).toEqual(expected.graph.instanceIndex);
  expect(getDesignImportWarnings(graph)).toEqual(['В .fig отсутствуют исходники некоторых компонентов.']);
  const [node] = [...graph.getAllNodes()].filter(({ name }) => name === 'Square');
  expect(node.fillGeometry[0].commandsBlob).toEqual(outline);
  // A view of the whole file’s bytes would take them all along into each copy.
  expect(node.fillGeometry[0].commandsBlob.buffer.byteLength).toBe(outline.length);
});

test('what is no design is refused with its reason', async () => {
  // The bytes are those of a good design: the name alone is enough to refuse it, before anything
  // is read.
  await expect(importDesignFile(fileOf(bytes, 'Home.fig.zip'))).rejects.toThrow('Выберите локальный .fig');
  await expect(validateDesignBytes(Uint8Array.of(1, 2))).rejects.toThrow('Выберите локальный файл .fig');
});

test('what somebody has drawn in the studio opens again, also where it would be too much of another’s file', async () => {
  const graph = new SceneGraph();
  const network = pathDataToVectorNetwork('M0 0h900v900h-900z');
  // Each square covers 900 by 900, so 400 of them on one spot make 324,000,000 square units to
  // paint, from a network of four lines.
  for (let k = 0; k < 400; k++)
    createVectorFromNetwork(graph, graph.getPages()[0].id, network, { fills: [solid(0, 0, 0)] });
  const drawn = await serializeDesign(graph);
  // Validating treats the file as somebody else's and checks its vectors. `parseDesignBytes` marks
  // it as kept, which skips that check and nothing else.
  await expect(validateDesignBytes(drawn)).rejects.toThrow('Рисунок такой сложный');
  expect((await parseDesignBytes(drawn)).nodes.size).toBe(graph.nodes.size);
});

test('a design that was read ahead is not read again when the device hands it out to open; the next opening has one of its own', async () => {
  const file = bytes.slice();
  await readDesignAhead(file);
  // Watched only from here on, since reading ahead has itself asked the worker.
  const asked = vi.spyOn(Worker.prototype, 'postMessage');
  // Another copy of the bytes, because the design is found by what they contain and not by which
  // array they are in.
  const opened = await parseDesignBytes(bytes.slice());
  expect(asked).not.toHaveBeenCalled();
  asked.mockRestore();
  expect(getDesignImportWarnings(opened)).toHaveLength(1);
  // The first opening took the design that was ready, so this one is read anew and changes to one
  // don't show in the other.
  expect(await parseDesignBytes(file)).not.toBe(opened);
});
