/*
 * Checks transforms of packed paths and of vector networks against small results worked out by
 * hand, including bytes that can't be read as commands.
 */
import { expect, test } from 'vitest';
import { packPath, readPath } from '../testing/packedPaths';
import { transformGeometryBlob } from './transformGeometry';
import { transformVectorNetwork } from './vectorNetworks';

test('a packed path is moved and stretched in a copy, up to the first byte that is no command', () => {
  const path = packPath([1, 1, 1], [2, 2, 1], [0], [9], [1, 5, 5]);
  const moved = transformGeometryBlob(path, 2, 0, 0, 3, 10, 0);
  expect(readPath(moved)).toEqual([[1, 12, 3], [2, 14, 3], [0]]);
  // The commands before the unknown 9 take 9 + 9 + 1 bytes, so 9 is byte 19, and the fives after
  // it must stay unmoved.
  expect(moved.slice(20)).toEqual(path.slice(20));
  expect(readPath(path)).toEqual([[1, 1, 1], [2, 2, 1], [0]]);
  // Fourteen bytes end inside the second command, which is dropped whole.
  expect(readPath(transformGeometryBlob(path.slice(0, 14), 2, 0, 0, 2))).toEqual([[1, 2, 2]]);
});

test('tangents turn with a network and stay when it only moves', () => {
  const network = {
    vertices: [{ x: 1, y: 0, cornerRadius: 2 }],
    segments: [{ start: 0, end: 0, tangentStart: { x: 1, y: 0 }, tangentEnd: { x: 0, y: 0 } }],
    regions: [],
  };
  // A quarter turn: the vertex (1, 0) goes to (0 + 10, 1 + 20), its tangent only to (0, 1).
  expect(transformVectorNetwork([0, -1, 10, 1, 0, 20, 0, 0, 1], network)).toEqual({
    vertices: [{ x: 10, y: 21, cornerRadius: 2 }],
    segments: [{ start: 0, end: 0, tangentStart: { x: 0, y: 1 }, tangentEnd: { x: 0, y: 0 } }],
    regions: [],
  });
});
