/*
 * Writes an instance of a composition as a chain of null layers that ends in the layer drawing it.
 * The first null has rotation and position, and later ones a single scale or offset each. Indices
 * run on from `firstIndex`, so that each layer can name the one before it as its parent.
 */
import { type AnimatableProperty, type Composition, type Layer, restValue } from '#animation/document';
import { encodeLottieProperty } from '../keys/encodeLottieProperty';
import type { LottieLayer } from '../LottieDocument';
import type { LottieSource, WrittenFrame } from '../LottieSource';
import { still } from '../shapes/shapeItems';
import { instanceStart } from './instanceStart';
import { layerFrames } from './layerFrames';
import { layerPosition, layerTransform } from './layerTransform';

/**
 * A layer that shows a composition, with the null layers that place it, each the parent of the next.
 * One Lottie layer can't hold a turn about a separate anchor, two scales with keys of their own and a changing size.
 */
export function instanceLayers(
  layer: Layer,
  composition: Composition,
  frame: WrittenFrame,
  source: LottieSource,
  firstIndex: number,
): LottieLayer[] {
  const { fps } = frame;
  const { width, height } = composition;
  // `frame` goes into `st` and the lateness into the asset id. With 2 starts per frame, a moving
  // composition that begins at 10.6 gets 21 half frames: frame 10, lateness 0.5.
  const start = instanceStart(layer, composition, frame, source);
  const shownFrames = layerFrames(layer, frame);
  const place = { r: encodeLottieProperty(layer, 'rotation', fps), p: layerPosition(layer, fps) };
  // A property with keys keeps its step even if it rests at the neutral value, since the keys may
  // lead away from it.
  const steps = instanceSteps(width, height)
    .filter(({ property, rest }) => restValue(layer, property) !== rest || layer.tracks[property]?.length)
    .map(({ property, field, convert }) => ({ [field]: encodeLottieProperty(layer, property, fps, convert) }));
  const nulls = [place, ...steps].map((transform, index): LottieLayer => {
    const ind = firstIndex + index;
    return {
      ddd: 0,
      ind,
      ty: 3,
      nm: `${layer.name} · transform`,
      ...(index > 0 && { parent: ind - 1 }),
      sr: 1,
      ks: layerTransform(transform),
      ...shownFrames,
      st: 0,
      bm: 0,
    };
  });
  // `place` is there in any case, so at least one null exists. With `firstIndex` 4 and two steps,
  // the nulls take 4 to 6 and the shown layer 7.
  const parent = firstIndex + nulls.length - 1;
  // Anchored at its middle, so that the nulls turn and scale it about that point. Opacity stands
  // here because a Lottie parent hands on its transform but not its opacity.
  const shown: LottieLayer = {
    ddd: 0,
    ind: parent + 1,
    ty: 0,
    nm: layer.name,
    parent,
    refId: compositionAssetId(composition, start.lateness),
    w: width,
    h: height,
    sr: 1,
    ks: layerTransform({ o: encodeLottieProperty(layer, 'opacity', fps), a: still([width / 2, height / 2, 0]) }),
    ao: 0,
    ...shownFrames,
    st: start.frame,
    bm: 0,
  };
  return [...nulls, shown];
}

export function compositionAssetId({ id }: Composition, lateness = 0): string {
  return lateness ? `late:${lateness}:${id}` : `comp:${id}`;
}

interface InstanceStep {
  property: AnimatableProperty;
  /** The value that changes nothing. */
  rest: number;
  field: 'p' | 's';
  convert(value: number): number[];
}

/**
 * Outermost first: the picture is brought to its size, then moved by the anchor, then scaled. In
 * another order the size would stretch the anchor's offset too. A width of 300 for a composition
 * of 200 gives 150 percent.
 */
function instanceSteps(width: number, height: number): InstanceStep[] {
  return [
    { property: 'scaleX', rest: 1, field: 's', convert: (x) => [x * 100, 100, 100] },
    { property: 'scaleY', rest: 1, field: 's', convert: (y) => [100, y * 100, 100] },
    { property: 'anchorX', rest: 0, field: 'p', convert: (x) => [-x, 0, 0] },
    { property: 'anchorY', rest: 0, field: 'p', convert: (y) => [0, -y, 0] },
    { property: 'width', rest: width, field: 's', convert: (shown) => [(shown / width) * 100, 100, 100] },
    { property: 'height', rest: height, field: 's', convert: (shown) => [100, (shown / height) * 100, 100] },
  ];
}
