import { boundsOfPoints, boundsToRect } from './boxes';
import type { GeometryPath } from './GeometryPath';
import { visitGeometryPoints } from './geometryCommands';
import type { Point } from './Point';
import type { Rect } from './Rect';

/** The box around every point of the paths, the handles of their curves included; null without any. */
export function geometryBounds(paths: readonly GeometryPath[]): Rect | null {
  const bounds = boundsOfPoints(geometryPoints(paths));
  return bounds && boundsToRect(bounds);
}

function geometryPoints(paths: readonly GeometryPath[]): Point[] {
  const points: Point[] = [];
  for (const { commandsBlob } of paths) {
    const view = new DataView(commandsBlob.buffer, commandsBlob.byteOffset, commandsBlob.byteLength);
    visitGeometryPoints(commandsBlob, (offset) => {
      points.push({ x: view.getFloat32(offset, true), y: view.getFloat32(offset + 4, true) });
    });
  }
  return points;
}
