/*
 * Commands are kept as number lists in call order and only packed by `toBlob`, once the exact
 * buffer size is known.
 */
import type { GeometryBlob } from './GeometryPath';
import type { PathSink } from './PathSink';

/** Packs an outline as nodes keep it. */
export class GeometryBlobWriter implements PathSink {
  readonly #commands: (readonly number[])[] = [];

  moveTo(x: number, y: number): void {
    this.#commands.push([1, x, y]);
  }

  lineTo(x: number, y: number): void {
    this.#commands.push([2, x, y]);
  }

  cubicTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): void {
    this.#commands.push([4, x1, y1, x2, y2, x, y]);
  }

  close(): void {
    this.#commands.push([0]);
  }

  toBlob(): GeometryBlob {
    // One byte for the command and four per coordinate: a close takes 1 byte, a move 9, a cubic
    // 25.
    const size = this.#commands.reduce((bytes, command) => bytes + 1 + 4 * (command.length - 1), 0);
    const view = new DataView(new ArrayBuffer(size));
    let offset = 0;
    for (const [command, ...values] of this.#commands) {
      view.setUint8(offset++, command);
      for (const value of values) {
        // A `DataView` takes offsets that aren't multiples of 4, as here after each command byte.
        view.setFloat32(offset, value, true);
        offset += 4;
      }
    }
    return new Uint8Array(view.buffer);
  }
}
