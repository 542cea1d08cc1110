import type { CanvasKit, RuntimeEffect } from 'canvaskit-wasm';
import { pixelGridSource } from '../overlays/rulers/drawPixelGrid';
import { diamondGradientSource } from '../paints/gradientShaders';

/** Small programs for the graphics card, each compiled when first needed. One that doesn't compile on a device is null, and drawing goes on without it. */
export class RuntimeShaders {
  readonly #drawing: CanvasKit;
  readonly #effects = new Map<string, RuntimeEffect | null>();

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
  }

  get diamondGradient(): RuntimeEffect | null {
    return this.#effect('diamond gradient', diamondGradientSource);
  }

  get pixelGrid(): RuntimeEffect | null {
    return this.#effect('pixel grid', pixelGridSource);
  }

  clear(): void {
    for (const effect of this.#effects.values()) effect?.delete();
    this.#effects.clear();
  }

  #effect(name: string, source: string): RuntimeEffect | null {
    let effect = this.#effects.get(name);
    if (effect === undefined) {
      effect = this.#drawing.RuntimeEffect.Make(source, (fault) => {
        console.warn(`Cannot compile ${name}: ${fault}`);
      });
      this.#effects.set(name, effect);
    }
    return effect;
  }
}
