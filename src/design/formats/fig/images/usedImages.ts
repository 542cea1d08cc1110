import { bytesToHex, type DesignNode, imagesOf, type SceneGraph } from '#design/scene';
import { staleFields } from '../writing/source/staleFields';
import { visitImages } from './visitImages';

/**
 * The pictures that a layer, a shared style or something kept of its file shows. An open design has more of them, for whoever takes back that
 * they deleted one; those aren't counted, saved or sent.
 */
export function usedImages(graph: SceneGraph): ReadonlyMap<string, Uint8Array> {
  const { images, nodes } = graph;
  const used = new Set(images.size ? Array.from(nodes.values()).flatMap((node) => hashesOf(graph, node)) : []);
  return new Map(Array.from(images).filter(([hash]) => used.has(hash)));
}

function hashesOf(graph: SceneGraph, node: DesignNode): string[] {
  const { rawNodeFields, symbolOverrides, derivedSymbolData } = node.source.fig;
  const named = Object.entries(rawNodeFields).filter(([, value]) => keptHashes(value).length);
  const stale = named.length ? staleFields(graph, node) : undefined;
  const held = named.flatMap(([field, value]) => (stale?.has(field) ? [] : [value]));
  return [...imagesOf(node), ...[...held, symbolOverrides, derivedSymbolData].flatMap(keptHashes)];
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
