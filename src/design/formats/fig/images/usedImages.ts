import { bytesToHex, type DesignNode, imagesOf, type SceneGraph } from '#design/scene';
import { keptRawFields } from '../writing/source/keptRawFields';
import { visitImages } from './visitImages';

/**
 * The pictures that a layer, a shared style or something kept of its file shows. An open design has more of them, for whoever takes back that
 * they deleted one; those aren't counted, saved or sent.
 */
export function usedImages({ images, nodes }: SceneGraph): ReadonlyMap<string, Uint8Array> {
  const used = new Set(images.size ? Array.from(nodes.values()).flatMap(hashesOf) : []);
  return new Map(Array.from(images).filter(([hash]) => used.has(hash)));
}

function hashesOf(node: DesignNode): string[] {
  const { symbolOverrides, derivedSymbolData } = node.source.fig;
  const kept = [...Object.values(keptRawFields(node)), symbolOverrides, derivedSymbolData];
  return [...imagesOf(node), ...kept.flatMap(keptHashes)];
}

/** What was read is never changed, only replaced. */
function keptHashes(value: unknown): readonly string[] {
  if (typeof value !== 'object' || value === null) return none;
  let hashes = known.get(value);
  if (!hashes) {
    const found: string[] = [];
    visitImages({ value }, ({ hash }) => found.push(typeof hash === 'string' ? hash : bytesToHex(hash)));
    hashes = found;
    known.set(value, found);
  }
  return hashes;
}

const none: readonly string[] = [];
const known = new WeakMap<object, readonly string[]>();
