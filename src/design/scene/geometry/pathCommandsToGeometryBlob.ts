/*
 * Packs a list of path commands into one blob through a GeometryBlobWriter, dividing each
 * coordinate by `scale` and negating y, so that y points down in the result.
 */
import type { PathCommand } from '../corners/smoothCornerPath';
import { GeometryBlobWriter } from './GeometryBlobWriter';

/** A letter's outline in units of `scale`, with y upwards. */
export function pathCommandsToGeometryBlob(commands: readonly PathCommand[], scale = 1): Uint8Array {
  const writer = new GeometryBlobWriter();
  const across = (x: number) => x / scale;
  // With a scale of 1000, a y of 700 is written as -0.7.
  const up = (y: number) => -y / scale;
  for (const command of commands) {
    if (command.type === 'Z') writer.close();
    else if (command.type === 'C') {
      const { x1, y1, x2, y2, x, y } = command;
      writer.cubicTo(across(x1), up(y1), across(x2), up(y2), across(x), up(y));
    } else writer[command.type === 'M' ? 'moveTo' : 'lineTo'](across(command.x), up(command.y));
  }
  return writer.toBlob();
}
