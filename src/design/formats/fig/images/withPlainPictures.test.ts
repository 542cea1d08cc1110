/*
 * Runs a design of thirty photos through `withPlainPictures` and reads it again. Pictures and the
 * hashes in the document have to change together, or a fill would name a picture that isn't there.
 */
import { expect, test } from 'vitest';
import { type Paint, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { notePlace, photoStart } from '#platform/testing';
import { readDesign } from '../import/readDesign';
import { serializeDesign } from '../saving/serializeDesign';
import { hashImageBytes } from './imageBytes';
import { withPlainPictures } from './withPlainPictures';

test('a design that goes to others shows all its photos, and none tells where it was taken', async () => {
  // `with` copies the bytes and changes one, so that there are thirty different hashes.
  const pictures = Array.from({ length: 30 }, (_, k) => photoStart.with(10, k + 1));
  // Those at 0, 3 and so on up to 27 stay plain: twenty entries get a new name and ten keep
  // theirs, in one archive.
  const design = await designWith(pictures.map((picture, k) => (k % 3 ? notePlace(picture) : picture)));
  const plain = withPlainPictures(design);
  const { graph } = readDesign(plain);
  const fills = graph.getChildren(graph.getPages()[0].id).flatMap((layer) => layer.fills);
  expect(fills.map(({ imageHash = '' }) => graph.images.get(imageHash))).toEqual(pictures);
  expect([...graph.images.keys()].sort()).toEqual(pictures.map(hashImageBytes).sort());
  // With no notes left, the second run returns the very array it was given.
  expect(withPlainPictures(plain)).toBe(plain);
});

function designWith(pictures: readonly Uint8Array[]): Promise<Uint8Array> {
  const graph = new SceneGraph();
  for (const picture of pictures) {
    const imageHash = hashImageBytes(picture);
    graph.images.set(imageHash, picture);
    const fill: Paint = { ...solid(0, 0, 0), type: 'IMAGE', imageHash };
    graph.createNode('RECTANGLE', graph.getPages()[0].id, { fills: [fill] });
  }
  return serializeDesign(graph);
}
