import type { CanvasKit, TypefaceFontProvider } from 'canvaskit-wasm';
import type { FontFile } from './FontFile';

/** The places from which the drawing library takes its fonts. Each gets every font. */
export class TypefaceProviders {
  /** Grows with all that a provider learns, so that texts can tell that they were set with other fonts. */
  generation = 0;
  readonly #libraries = new Map<TypefaceFontProvider, CanvasKit>();
  readonly #files = new WeakMap<TypefaceFontProvider, Map<string, Set<FontFile>>>();

  attach(library: CanvasKit, provider: TypefaceFontProvider): void {
    this.#libraries.delete(provider);
    this.#libraries.set(provider, library);
    this.#files.set(provider, new Map());
    this.generation++;
  }

  detach(provider?: TypefaceFontProvider | null): void {
    if (provider) this.#libraries.delete(provider);
    else this.#libraries.clear();
  }

  /** The one that came last, of this library where one is given. */
  current(library?: CanvasKit): TypefaceFontProvider | null {
    const providers = [...this.#libraries].filter(([, owner]) => !library || owner === library);
    return providers.at(-1)?.[0] ?? null;
  }

  /** That one with its library, for whoever sets texts without drawing them. */
  context(): { readonly drawing: CanvasKit; readonly fontProvider: TypefaceFontProvider } | null {
    const [fontProvider, drawing] = [...this.#libraries].at(-1) ?? [];
    return fontProvider && drawing ? { drawing, fontProvider } : null;
  }

  registerEverywhere(family: string, file: FontFile): void {
    for (const provider of this.#libraries.keys()) this.register(provider, family, file);
  }

  register(provider: TypefaceFontProvider, family: string, file: FontFile): void {
    const families = this.#files.get(provider);
    if (!families || file.length < 4) return;
    const files = families.get(family) ?? new Set();
    families.set(family, files);
    if (files.has(file)) return;
    // It answers null for what it can't read, which its types don't say.
    const answer: unknown = provider.registerFont(file, family);
    if (answer === null) return;
    files.add(file);
    this.generation++;
  }
}
