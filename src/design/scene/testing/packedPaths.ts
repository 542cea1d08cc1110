import type { GeometryBlob } from '../geometry/GeometryPath';
import { geometryCommandArity } from '../geometry/geometryCommands';

/** A path from commands, each its number and its coordinates. */
export function packPath(...commands: readonly (readonly number[])[]): GeometryBlob {
  return Uint8Array.from(
    commands.flatMap(([command, ...values]) => [command, ...new Uint8Array(new Float32Array(values).buffer)]),
  );
}

/** The commands of a path up to the first byte that is none. */
export function readPath(blob: GeometryBlob): number[][] {
  const view = new DataView(blob.buffer, blob.byteOffset, blob.byteLength);
  const commands: number[][] = [];
  for (let offset = 0; offset < blob.length; ) {
    const count = 2 * (geometryCommandArity(blob[offset]) ?? Number.NaN);
    if (!(offset + 4 * count < blob.length)) break;
    commands.push([
      blob[offset],
      ...Array.from({ length: count }, (_, k) => view.getFloat32(offset + 1 + 4 * k, true)),
    ]);
    offset += 1 + 4 * count;
  }
  return commands;
}
