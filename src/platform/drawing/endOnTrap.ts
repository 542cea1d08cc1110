import type { CanvasKit } from 'canvaskit-wasm';

/**
 * Calls `onTrap` when a call breaks off inside the library. That leaves its memory as it was in the middle of the work, in which later calls fail,
 * answer wrongly or never end. So nothing gets into the library any more: what is deleted is gone with it, and all other calls fail as the first
 * one did.
 */
export function endOnTrap(library: CanvasKit, onTrap: () => void): void {
  let trap: WebAssembly.RuntimeError | undefined;
  const watched = new Set<object>();
  const watch = (owner: object) => {
    if (owner === Object.prototype || watched.has(owner)) return;
    watched.add(owner);
    for (const [name, { value: call, writable }] of Object.entries(Object.getOwnPropertyDescriptors(owner))) {
      // The library's own callers of `_name` are called `name`.
      if (typeof call !== 'function' || !writable || unwatched.has(name) || `_${name}` in owner) continue;
      if (typeof call.prototype?.isDeleted === 'function') {
        watch(call);
        watch(call.prototype);
        watch(Object.getPrototypeOf(call.prototype));
        continue;
      }
      const guarded = function (this: unknown, ...values: unknown[]) {
        if (trap && (name.startsWith('delete') || name === 'dispose')) return undefined;
        if (trap) throw trap;
        try {
          return call.apply(this, values);
        } catch (failure) {
          if (failure instanceof WebAssembly.RuntimeError) {
            trap = failure;
            onTrap();
          }
          throw failure;
        }
      };
      // The library keeps notes on its functions.
      Object.defineProperty(owner, name, { value: Object.assign(guarded, call), writable });
    }
  };
  watch(library);
}

const unwatched: ReadonlySet<string> = new Set(['constructor', 'isDeleted']);
