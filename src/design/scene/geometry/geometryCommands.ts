import type { GeometryBlob } from './GeometryPath';

/** How many points follow a command byte; undefined for a byte that is no command. */
export function geometryCommandArity(command: number): number | undefined {
  return pointsByCommand[command];
}

const pointsByCommand: readonly number[] = [0, 1, 1, 2, 3];

/** Calls `visit` with the place of each point in the bytes, and stops at the first that is no command or cut off. */
export function visitGeometryPoints(blob: GeometryBlob, visit: (offset: number) => void): void {
  let offset = 0;
  while (offset < blob.length) {
    const points = geometryCommandArity(blob[offset]);
    if (points === undefined) return;
    offset++;
    for (let k = 0; k < points; k++, offset += 8) {
      if (offset + 8 > blob.length) return;
      visit(offset);
    }
  }
}

/** Calls `visit` with each command and its coordinates. Answers false when the bytes end in what is no command or cut off. */
export function visitGeometryCommands(
  blob: GeometryBlob,
  visit: (command: number, coordinates: readonly number[]) => void,
): boolean {
  const view = new DataView(blob.buffer, blob.byteOffset, blob.byteLength);
  let offset = 0;
  while (offset < blob.length) {
    const command = blob[offset++];
    const points = geometryCommandArity(command);
    if (points === undefined || offset + 8 * points > blob.length) return false;
    const start = offset;
    visit(
      command,
      Array.from({ length: 2 * points }, (_, k) => view.getFloat32(start + 4 * k, true)),
    );
    offset += 8 * points;
  }
  return true;
}
