import type { PathSink } from './PathSink';
import { roundTo } from './roundTo';

/** Writes an outline as SVG path data, with its numbers as they are where `decimals` is null. */
export class SvgPathWriter implements PathSink {
  readonly #decimals: number | null;
  #text = '';

  constructor(decimals: number | null = 2) {
    this.#decimals = decimals;
  }

  moveTo(x: number, y: number): void {
    this.#write('M', x, y);
  }

  lineTo(x: number, y: number): void {
    this.#write('L', x, y);
  }

  cubicTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): void {
    this.#write('C', x1, y1, x2, y2, x, y);
  }

  close(): void {
    this.#write('Z');
  }

  toString(): string {
    return this.#text;
  }

  #write(command: string, ...values: number[]): void {
    let text = command;
    for (let k = 0; k < values.length; k++) text += (k ? ' ' : '') + roundTo(values[k], this.#decimals);
    this.#text += text;
  }
}
