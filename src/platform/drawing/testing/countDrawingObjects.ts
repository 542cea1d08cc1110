import type { CanvasKit } from 'canvaskit-wasm';
import type { DrawingObject } from '../releasing';

/** How many objects of each kind are alive that were made since the library is counted. */
export type DrawingObjectCounts = () => Record<string, number>;

/** Counts what anybody makes with the library and doesn't release. It makes each call a little slower. */
export function countDrawingObjects(library: CanvasKit): DrawingObjectCounts {
  const known = counted.get(library);
  if (known) return known;
  const living: Record<string, number> = {};
  const seen = new WeakSet<object>();

  const note = <Result>(result: Result): Result => {
    if (!isDrawingObject(result) || seen.has(result)) return result;
    const name = result.constructor.name;
    // It belongs to its surface or recorder.
    if (name === 'Canvas') return result;
    seen.add(result);
    living[name] = (living[name] ?? 0) + 1;
    const release = result.delete;
    result.delete = () => {
      release.call(result);
      living[name]--;
    };
    return result;
  };

  // Proxies, because the library keeps notes on its functions.
  const noting: ProxyHandler<new () => object> = {
    apply: (make, owner, values) => note(Reflect.apply(make, owner, values)),
    construct: (kind, values) => note(Reflect.construct(kind, values)),
  };
  const watch = (owner: object) => {
    for (const [name, { value: make, writable }] of Object.entries(Object.getOwnPropertyDescriptors(owner))) {
      if (typeof make !== 'function' || !writable || name === 'constructor') continue;
      if (isClass(make)) {
        watch(make);
        watch(make.prototype);
      }
      Object.defineProperty(owner, name, { value: new Proxy(make, noting), writable });
    }
  };
  watch(library);

  const counts = () => Object.fromEntries(Object.entries(living).filter(([, count]) => count));
  counted.set(library, counts);
  return counts;
}

const counted = new WeakMap<CanvasKit, DrawingObjectCounts>();

function isClass(value: unknown): boolean {
  return typeof value === 'function' && typeof value.prototype?.isDeleted === 'function';
}

function isDrawingObject(value: unknown): value is DrawingObject {
  return typeof value === 'object' && value !== null && 'isDeleted' in value && 'delete' in value;
}
