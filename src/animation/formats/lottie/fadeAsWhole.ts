import type { LottieAsset, LottieDocument, LottieLayer, ShapeItem } from './LottieDocument';
import { layerTransform } from './layers/layerTransform';
import { still } from './shapes/shapeItems';

/**
 * The same animation, in which a layer that is partly transparent fades as one picture.
 * Some players make a stroke and its fill transparent one by one, so that the fill shines through the stroke.
 * Only a composition of two or more layers is drawn first and faded afterwards.
 */
export function fadeAsWhole(document: LottieDocument): LottieDocument {
  const wrapped: LottieAsset[] = [];
  const wrapFading = (layers: LottieLayer[], { w, h, op }: Pick<LottieAsset, 'w' | 'h' | 'op'>) =>
    layers.map((layer) => {
      if (!isFading(layer) || countPaints(layer.shapes ?? []) < 2) return layer;
      const asset = {
        id: `fade:${wrapped.length}`,
        w,
        h,
        op,
        layers: [{ ...layer, ks: { ...layer.ks, o: still(100) } }],
      };
      wrapped.push(asset);
      return showAsset(layer, asset);
    });
  const layers = wrapFading(document.layers, document);
  const assets = document.assets.map((asset) => ({ ...asset, layers: wrapFading(asset.layers, asset) }));
  const all = [...assets, ...wrapped];
  const fading = new Set(
    [layers, ...all.map((asset) => asset.layers)]
      .flat()
      .filter(isFading)
      .map(({ refId }) => refId),
  );
  return {
    ...document,
    assets: all.map((asset) => (fading.has(asset.id) ? { ...asset, layers: withCompany(asset.layers) } : asset)),
    layers,
  };
}

function isFading({ ks: { o } }: LottieLayer): boolean {
  return o.a === 1 || o.k !== 100;
}

function countPaints(items: ShapeItem[]): number {
  return items.reduce((count, item) => {
    if (item.ty === 'gr') return count + countPaints(item.it);
    return item.ty === 'sh' || item.ty === 'tr' ? count : count + 1;
  }, 0);
}

/** A layer in the place of another, which the asset holds now. */
function showAsset({ ind, nm, ks: { o }, ip, op }: LottieLayer, { id: refId, w, h }: LottieAsset): LottieLayer {
  return {
    ddd: 0,
    ind,
    ty: 0,
    nm,
    refId,
    w,
    h,
    sr: 1,
    ks: layerTransform({ o }),
    ao: 0,
    ip,
    op,
    st: 0,
    bm: 0,
  };
}

/** A single layer gets an empty one beside it. */
function withCompany(layers: LottieLayer[]): LottieLayer[] {
  if (layers.length !== 1) return layers;
  const [{ ind, nm, ip, op, st }] = layers;
  return [...layers, { ddd: 0, ind: ind + 1, ty: 3, nm, sr: 1, ks: layerTransform({}), ip, op, st, bm: 0 }];
}
