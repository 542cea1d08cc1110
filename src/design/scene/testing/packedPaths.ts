import type { GeometryBlob } from '../geometry/GeometryPath';
import { visitGeometryCommands } from '../geometry/geometryCommands';

/** A path from commands, each its number and its coordinates. */
export function packPath(...commands: readonly (readonly number[])[]): GeometryBlob {
  return Uint8Array.from(
    commands.flatMap(([command, ...values]) => [command, ...new Uint8Array(new Float32Array(values).buffer)]),
  );
}

/** The commands of a path up to the first byte that is none. */
export function readPath(blob: GeometryBlob): number[][] {
  const commands: number[][] = [];
  visitGeometryCommands(blob, (command, coordinates) => commands.push([command, ...coordinates]));
  return commands;
}
