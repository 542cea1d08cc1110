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
    this.#text += `M${this.#point(x, y)}`;
  }

  lineTo(x: number, y: number): void {
    this.#text += `L${this.#point(x, y)}`;
  }

  cubicTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): void {
    this.#text += `C${this.#point(x1, y1)} ${this.#point(x2, y2)} ${this.#point(x, y)}`;
  }

  close(): void {
    this.#text += 'Z';
  }

  toString(): string {
    return this.#text;
  }

  #point(x: number, y: number): string {
    return `${roundTo(x, this.#decimals)} ${roundTo(y, this.#decimals)}`;
  }
}
