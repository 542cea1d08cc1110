import { clamp, isRecord } from '#basics';
import { roundLottieNumbers } from '../lottie/roundLottieNumbers';

const mostDecimals = 3;

/**
 * The Lottie document with the points of its paths rounded to so many decimals of a pixel on the canvas.
 * Paths that are shown larger than they are written keep more, smaller ones fewer.
 */
export function roundPaths<Document extends object>(document: Document, decimals: number): Document {
  return (isRecord(document) ? withRoundPaths(document, decimals) : document) as Document; // the same form, with other numbers
}

function withRoundPaths(document: Record<string, unknown>, decimals: number): Record<string, unknown> {
  const scaleWithin = compositionScales(document);
  const roundLayers = (composition: Record<string, unknown>) => {
    const layers = recordsIn(composition.layers);
    const rounded = layers.map((layer) => {
      const scale = scaleWithin(composition) * layerScale(layer, layers);
      return Array.isArray(layer.shapes) ? { ...layer, shapes: roundItems(layer.shapes, scale, decimals) } : layer;
    });
    return Array.isArray(composition.layers) ? { ...composition, layers: rounded } : composition;
  };
  const assets = Array.isArray(document.assets) && { assets: recordsIn(document.assets).map(roundLayers) };
  return { ...document, ...roundLayers(document), ...assets };
}

/** Tells of the document or a composition in it how much larger it is shown at most. */
function compositionScales(document: Record<string, unknown>): (composition: Record<string, unknown>) => number {
  const known = new Map([[document, 1]]);
  const compositions = [document, ...recordsIn(document.assets)];
  const scaleOf = (composition: Record<string, unknown>): number => {
    const scale = known.get(composition);
    if (scale !== undefined) return scale;
    known.set(composition, 0); // foreign files may have compositions that lie in themselves
    const scales = compositions.flatMap((around) => {
      const layers = recordsIn(around.layers);
      const shown = layers.filter(({ refId }) => refId === composition.id);
      return shown.map((layer) => scaleOf(around) * layerScale(layer, layers));
    });
    const largest = Math.max(0, ...scales);
    known.set(composition, largest);
    return largest;
  };
  return scaleOf;
}

/** With the scales of the layers that it follows. */
function layerScale(layer: Record<string, unknown>, layers: Record<string, unknown>[]): number {
  const followed = new Set<Record<string, unknown>>();
  for (let next: typeof layer | undefined = layer; next && !followed.has(next); next = leaderOf(next, layers))
    followed.add(next);
  return [...followed].reduce((scale, { ks }) => scale * largestScale(ks), 1);
}

function leaderOf({ parent }: Record<string, unknown>, layers: Record<string, unknown>[]) {
  return parent === undefined ? undefined : layers.find(({ ind }) => ind === parent);
}

/** The largest scale of a transform at any of its keys, as a factor. */
function largestScale(transform: unknown): number {
  const property = isRecord(transform) ? transform.s : undefined;
  if (!isRecord(property)) return 1;
  const keys = recordsIn(property.k);
  const values = keys.length ? keys.flatMap(({ s, e }) => [s, e]) : [property.k];
  const sizes = values.flat().flatMap((value) => (typeof value === 'number' ? Math.abs(value) : []));
  return sizes.length ? Math.max(...sizes) / 100 : 1;
}

function roundItems(items: unknown[], scale: number, decimals: number): unknown[] {
  return items.map((item) => {
    if (!isRecord(item)) return item;
    if (Array.isArray(item.it)) {
      const transform = recordsIn(item.it).find(({ ty }) => ty === 'tr');
      return { ...item, it: roundItems(item.it, scale * largestScale(transform), decimals) };
    }
    if (item.ty !== 'sh' || !isRecord(item.ks)) return item;
    const kept = clamp(Math.ceil(decimals + Math.log10(scale)), 0, mostDecimals);
    const round = (value: unknown) => roundLottieNumbers(value, kept);
    // The curves between keys are none of the path's own.
    const roundKey = (key: Record<string, unknown>) => ({
      ...key,
      ...('s' in key && { s: round(key.s) }),
      ...('e' in key && { e: round(key.e) }),
    });
    const { k } = item.ks;
    return { ...item, ks: { ...item.ks, k: Array.isArray(k) ? recordsIn(k).map(roundKey) : round(k) } };
  });
}

function recordsIn(list: unknown): Record<string, unknown>[] {
  return Array.isArray(list) ? list.filter(isRecord) : [];
}
